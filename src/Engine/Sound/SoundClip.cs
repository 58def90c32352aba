namespace Hollowmarch.Engine;

/// <summary>
/// A sound, read on another thread. WAV files play as they are, which suits short sounds; Ogg Vorbis files stay packed in
/// memory and are decoded while they play.
/// </summary>
public sealed class SoundClip
{
    private readonly Lazy<Task<Content>> content;

    /// <param name="read">Gives the file; runs on another thread.</param>
    public SoundClip(string name, Func<byte[]> read)
    {
        Name = name;
        content = new Lazy<Task<Content>>(() => Task.Run(() => Read(name, read)));
    }

    public string Name { get; }

    /// <summary>Seconds at normal pitch.</summary>
    public float Length => content.Value.Result.Length;

    /// <summary>Has it read, if nobody has yet. A sound that is played before waits for that.</summary>
    public Task Load() => content.Value;

    /// <summary>The first question starts the reading.</summary>
    internal bool IsReady => content.Value.IsCompleted;

    /// <summary>A new reader from the beginning.</summary>
    internal ISampleSource Open() => content.Value.Result.Open();

    private static Content Read(string name, Func<byte[]> read)
    {
        try
        {
            var file = read();
            if (file.AsSpan().StartsWith("RIFF"u8))
            {
                var wave = WaveFile.Read(file);
                return new Content(wave.Length, wave.Open);
            }
            var source = new VorbisSource(file);
            return new Content((float)source.Length / source.Rate, () => new VorbisSource(file));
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
