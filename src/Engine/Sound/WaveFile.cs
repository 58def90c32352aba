using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Hollowmarch.Engine;

/// <summary>Reads WAV files with 8 or 16 bits a sample, or floats.</summary>
internal static class WaveFile
{
    /// <summary>Nothing when it is another kind of file.</summary>
    public static DecodedSound? TryRead(Stream stream)
    {
        var sign = "RIFF"u8;
        Span<byte> start = stackalloc byte[sign.Length];
        if (stream.ReadAtLeast(start, sign.Length, throwOnEndOfStream: false) < sign.Length || !start.SequenceEqual(sign))
            return null;
        var file = new byte[stream.Length];
        stream.ReadExactly(file.AsSpan(sign.Length));
        return Read(file);
    }

    private static DecodedSound Read(ReadOnlySpan<byte> file)
    {
        ReadOnlySpan<byte> format = default;
        for (var rest = file[Math.Min(12, file.Length)..]; rest.Length >= 8;)
        {
            var length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]), (uint)rest.Length - 8);
            var body = rest.Slice(8, length);
            if (rest.StartsWith("fmt "u8))
                format = body;
            else if (rest.StartsWith("data"u8))
                return Decode(format, body);
            rest = rest[Math.Min(8 + length + (length & 1), rest.Length)..];
        }
        throw new InvalidDataException("no samples");
    }

    private static DecodedSound Decode(ReadOnlySpan<byte> format, ReadOnlySpan<byte> data)
    {
        if (format.Length < 16)
            throw new InvalidDataException("no format");
        int channels = BinaryPrimitives.ReadInt16LittleEndian(format[2..]);
        var rate = BinaryPrimitives.ReadInt32LittleEndian(format[4..]);
        if (channels < 1 || rate < 1)
            throw new InvalidDataException("no channels");
        var samples = BinaryPrimitives.ReadInt16LittleEndian(format[14..]) switch
        {
            8 => Convert(data, static value => (short)(value - 128 << 8)),
            16 => MemoryMarshal.Cast<byte, short>(data).ToArray(),
            32 => Convert(MemoryMarshal.Cast<byte, float>(data), static value => (short)(Math.Clamp(value, -1, 1) * short.MaxValue)),
            var bits => throw new InvalidDataException($"{bits} bits a sample"),
        };
        return new DecodedSound(samples, channels, rate);
    }

    private static short[] Convert<T>(ReadOnlySpan<T> data, Func<T, short> pack)
    {
        var samples = new short[data.Length];
        for (var i = 0; i < data.Length; i++)
            samples[i] = pack(data[i]);
        return samples;
    }
}
