using NVorbis;

namespace Hollowmarch.Engine;

/// <summary>
/// A sound from an Ogg Vorbis or WAV file. Short ones are decoded once, on another thread when they are first played;
/// long ones stay packed and are decoded while they play.
/// </summary>
public sealed class SoundClip
{
    private const int LongestDecoded = 200_000;

    private readonly Lazy<Task<Content>> content;

    /// <param name="read">Gives the file; runs on another thread.</param>
    internal SoundClip(string name, Func<byte[]> read)
    {
        Name = name;
        content = new Lazy<Task<Content>>(() => Task.Run(() => Decode(name, read)));
    }

    public string Name { get; }

    /// <summary>Seconds at normal pitch.</summary>
    public float Length => content.Value.Result.Length;

    /// <summary>The first question starts the decoding.</summary>
    internal bool IsReady => content.Value.IsCompleted;

    /// <summary>A new reader from the beginning.</summary>
    internal ISampleSource Open() => content.Value.Result.Open();

    private static Content Decode(string name, Func<byte[]> read)
    {
        try
        {
            var file = read();
            if (file.AsSpan().StartsWith("RIFF"u8))
            {
                var wave = WaveFile.Read(file);
                return new Content(wave.Length, wave.Open);
            }
            if (file.Length > LongestDecoded)
            {
                using var reader = new VorbisReader(new MemoryStream(file));
                return new Content((float)reader.TotalTime.TotalSeconds, () => new VorbisSource(file));
            }
            var samples = VorbisSource.DecodeAll(file);
            return new Content(samples.Length, samples.Open);
        }
        catch (Exception exception)
        {
            Log.Error($"Sound \"{name}\" cannot be read and stays silent: {exception.Message}");
            return new Content(0, static () => new DecodedSound([], 2, Mixer.Rate).Open());
        }
    }

    private sealed record Content(float Length, Func<ISampleSource> Open);
}

/// <summary>Gives the samples of a sound in order, as pairs for left and right.</summary>
internal interface ISampleSource
{
    int Rate { get; }

    /// <summary>Fills the buffer as far as there is sound left, and tells how many pairs came.</summary>
    int Read(Span<float> pairs);

    void Rewind();
}
