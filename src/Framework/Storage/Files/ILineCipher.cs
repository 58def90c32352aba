using System.Security.Cryptography;
using System.Text;

namespace Quorvel.Framework;

/// <summary>Turns a text into one line of a file, and back.</summary>
public interface ILineCipher
{
    string encrypt(string? i_value);

    string decrypt(string? i_value);
}

/// <summary>
/// The format of the analytics files: AES in CBC mode, every line from the same vector. It shows which lines are equal in
/// their beginnings and not whether a line was changed, so what must stay secret takes <see cref="SealedLines"/>.
/// </summary>
/// <param name="i_key">32, 48 or 64 hexadecimal digits.</param>
/// <param name="i_iv">16 bytes.</param>
public sealed class Crypter : ILineCipher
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

/// <summary>Lines that nobody can read, compare or change without the key: AES in GCM mode, each line with a nonce of its own before it.</summary>
/// <param name="key">32, 48 or 64 hexadecimal digits.</param>
public sealed class SealedLines(string key) : ILineCipher
{
    private const int NonceSize = 12;
    private const int TagSize = 16;

    private readonly byte[] key = Crypter.fromHexString(key);

    public string encrypt(string? i_value)
    {
        var text = Encoding.UTF8.GetBytes(i_value ?? "");
        var line = new byte[NonceSize + TagSize + text.Length];
        var nonce = line.AsSpan(0, NonceSize);
        RandomNumberGenerator.Fill(nonce);
        using var aes = new AesGcm(key, TagSize);
        aes.Encrypt(nonce, text, line.AsSpan(NonceSize + TagSize), line.AsSpan(NonceSize, TagSize));
        return Convert.ToBase64String(line);
    }

    public string decrypt(string? i_value)
    {
        var line = Convert.FromBase64String(i_value ?? "");
        if (line.Length < NonceSize + TagSize)
            throw new CryptographicException("The line is too short to be whole");
        var text = new byte[line.Length - NonceSize - TagSize];
        using var aes = new AesGcm(key, TagSize);
        aes.Decrypt(line.AsSpan(0, NonceSize), line.AsSpan(NonceSize + TagSize), line.AsSpan(NonceSize, TagSize), text);
        return Encoding.UTF8.GetString(text);
    }
}
