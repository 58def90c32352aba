using System.Security.Cryptography;
using System.Text;

namespace Quorvel.Framework;

/// <summary>
/// Reads and writes an old text format. It protects nothing: equal texts look equal and changes go unnoticed. New code
/// takes authenticated encryption with a random nonce. Nothing uses it yet.
/// </summary>
public sealed class QVCrypt
{
    private const int Rounds = 1000;
    private const int KeySize = 32;
    private const int BlockSize = 16;
    private const int ShortestSalt = 8;

    private readonly Aes aes = Aes.Create();
    private readonly byte[] vector;

    /// <param name="key">A pass phrase.</param>
    /// <param name="iv">The salt, at least 8 bytes.</param>
    public QVCrypt(string key, byte[] iv)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(iv.Length, ShortestSalt);
        var derived = Rfc2898DeriveBytes.Pbkdf2(key, iv, Rounds, HashAlgorithmName.SHA1, KeySize + BlockSize);
        aes.Key = derived[..KeySize];
        vector = derived[KeySize..];
    }

    public string Encrypt(string text) => Convert.ToBase64String(aes.EncryptCbc(Encoding.Unicode.GetBytes(text), vector));

    /// <summary>Takes also texts whose plus signs have become blanks in an address.</summary>
    public string Decrypt(string text) =>
        Encoding.Unicode.GetString(aes.DecryptCbc(Convert.FromBase64String(text.Replace(' ', '+')), vector));
}
