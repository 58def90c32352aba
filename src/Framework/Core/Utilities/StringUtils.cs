using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace Quorvel.Framework;

public static class StringUtils
{
    private const int HeaderSize = sizeof(int);
    private const int LongestText = 64 << 20;

    public static bool IsAlpha(string text) => text != "" && text.All(char.IsAsciiLetter);

    public static bool IsAlphaNumeric(string text) => text != "" && text.All(char.IsAsciiLetterOrDigit);

    public static bool IsAlphaNumericWithUnderscore(string text) =>
        text != "" && text.All(static c => char.IsAsciiLetterOrDigit(c) || c == '_');

    /// <summary>Packs a text: Base64 of its <see cref="Pack"/>ed UTF-8 bytes.</summary>
    public static string CompressGZIP(string text) => Convert.ToBase64String(Pack(Encoding.UTF8.GetBytes(text)));

    /// <summary>The number of bytes (little-endian) and a gzip stream of them.</summary>
    public static byte[] Pack(byte[] bytes)
    {
        using var block = new MemoryStream();
        block.SetLength(HeaderSize);
        block.Position = HeaderSize;
        using (var gzip = new GZipStream(block, CompressionMode.Compress, leaveOpen: true))
            gzip.Write(bytes);
        BinaryPrimitives.WriteInt32LittleEndian(block.GetBuffer(), bytes.Length);
        return block.ToArray();
    }

    /// <summary>The text that <see cref="CompressGZIP"/> packed; anything that does not unpack to the length it names is an error.</summary>
    public static string DecompressGZIP(string packed)
    {
        var block = Convert.FromBase64String(packed);
        var length = BinaryPrimitives.ReadInt32LittleEndian(block);
        if (length is < 0 or > LongestText)
            throw new InvalidDataException($"A packed text cannot have {length} bytes");
        using var gzip = new GZipStream(new MemoryStream(block, HeaderSize, block.Length - HeaderSize), CompressionMode.Decompress);
        // The stated length is believed only as far as the stream really delivers it.
        using var bytes = new MemoryStream();
        var part = new byte[8192];
        for (int read; (read = gzip.Read(part)) > 0 && bytes.Length <= length;)
            bytes.Write(part, 0, read);
        if (bytes.Length != length)
            throw new InvalidDataException($"A packed text of {length} bytes unpacks to another length");
        return Encoding.UTF8.GetString(bytes.GetBuffer(), 0, length);
    }
}
