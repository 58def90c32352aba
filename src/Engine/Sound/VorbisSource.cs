using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using NVorbis;

namespace Hollowmarch.Engine;

/// <summary>Decodes a sound while it plays.</summary>
internal sealed class VorbisSource : ISampleSource
{
    private readonly Stream file;
    private VorbisReader reader;
    private long left;
    private float[] interleaved = [];

    public VorbisSource(Stream file)
    {
        this.file = file;
        Length = FindLength();
        Open();
    }

    /// <summary>Samples of each channel.</summary>
    public long Length { get; }

    public int Rate => reader.SampleRate;

    public int Read(Span<float> pairs)
    {
        var channels = reader.Channels;
        pairs = pairs[..(int)Math.Min(pairs.Length, left * 2)];
        var count = channels == 2 ? reader.ReadSamples(pairs) / 2 : ReadMixed(pairs, channels);
        left -= count;
        return count;
    }

    /// <summary>A new reader begins at the first sample; one that is sent back may begin some milliseconds late.</summary>
    public void Rewind()
    {
        reader.Dispose();
        Open();
    }

    public void Dispose()
    {
        reader.Dispose();
        file.Dispose();
    }

    /// <summary>The decoder may give a little more than the file's length, which would be heard where a piece begins again.</summary>
    [MemberNotNull(nameof(reader))]
    private void Open()
    {
        file.Position = 0;
        reader = new VorbisReader(file, closeOnDispose: false);
        left = Length;
        if (left <= 0)
            throw new InvalidDataException("there is no sound in it");
    }

    /// <summary>The last page tells it. The decoder would look through all pages.</summary>
    private long FindLength()
    {
        const int longestPage = 65307, placeOfPosition = 6;
        var end = new byte[Math.Min(longestPage, file.Length)];
        file.Position = file.Length - end.Length;
        file.ReadExactly(end);
        var lastPage = end.AsSpan().LastIndexOf("OggS"u8);
        return lastPage < 0 ? 0 : BinaryPrimitives.ReadInt64LittleEndian(end.AsSpan(lastPage + placeOfPosition));
    }

    private int ReadMixed(Span<float> pairs, int channels)
    {
        var wanted = pairs.Length / 2 * channels;
        if (interleaved.Length < wanted)
            interleaved = new float[wanted];
        var count = reader.ReadSamples(interleaved.AsSpan(0, wanted)) / channels;
        var second = channels > 1 ? 1 : 0;
        for (var i = 0; i < count; i++)
        {
            pairs[2 * i] = interleaved[i * channels];
            pairs[2 * i + 1] = interleaved[i * channels + second];
        }
        return count;
    }
}
