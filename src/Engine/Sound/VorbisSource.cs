using NVorbis;

namespace Hollowmarch.Engine;

/// <summary>Decodes a sound while it plays.</summary>
internal sealed class VorbisSource(byte[] file) : ISampleSource
{
    private readonly VorbisReader reader = new(new MemoryStream(file));
    private float[] interleaved = [];

    public int Rate => reader.SampleRate;

    public int Read(Span<float> pairs)
    {
        var channels = reader.Channels;
        if (channels == 2)
            return reader.ReadSamples(pairs) / 2;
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

    public void Rewind() => reader.SeekTo(0);

    public static DecodedSound DecodeAll(byte[] file)
    {
        using var reader = new VorbisReader(new MemoryStream(file));
        var samples = new List<short>((int)reader.TotalSamples * reader.Channels);
        var buffer = new float[4096 * reader.Channels];
        while (reader.ReadSamples(buffer) is > 0 and var count)
        {
            foreach (var sample in buffer.AsSpan(0, count))
                samples.Add(DecodedSound.Pack(sample));
        }
        return new DecodedSound([.. samples], reader.Channels, reader.SampleRate);
    }
}
