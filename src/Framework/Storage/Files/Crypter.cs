using System.Security.Cryptography;
using System.Text;

namespace Quorvel.Framework;

/// <summary>
/// Turns texts into lines of the analytics files and back: AES in CBC mode, every line from the same vector. It shows which lines
/// are equal in their beginnings and not whether one was changed, so it is no way to keep a secret.
/// </summary>
/// <param name="i_key">32, 48 or 64 hexadecimal digits.</param>
/// <param name="i_iv">16 bytes.</param>
public sealed class Crypter
{
    private readonly Aes _aes = Aes.Create();

    public Crypter(string i_key, byte[] i_iv)
    {
        _aes.Key = fromHexString(i_key);
        _aes.IV = i_iv;
    }

    public static byte[] fromHexString(string? i_hexString) =>
        string.IsNullOrWhiteSpace(i_hexString) ? [] : Convert.FromHexString(i_hexString);

    /// <summary>Nothing and blanks become the empty text.</summary>
    public string encrypt(string? i_value) => string.IsNullOrWhiteSpace(i_value)
        ? ""
        : Convert.ToBase64String(_aes.EncryptCbc(Encoding.UTF8.GetBytes(i_value), _aes.IV, PaddingMode.ISO10126));

    public string decrypt(string? i_value) => string.IsNullOrWhiteSpace(i_value)
        ? ""
        : Encoding.UTF8.GetString(_aes.DecryptCbc(Convert.FromBase64String(i_value), _aes.IV, PaddingMode.ISO10126));
}
