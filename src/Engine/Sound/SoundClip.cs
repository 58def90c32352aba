namespace Hollowmarch.Engine;

/// <summary>
/// A sound, loaded on another thread. WAV files are kept in memory, which suits short sounds; of Ogg Vorbis files only the
/// beginning is read, and the rest while they play: the system has it ready long before.
/// </summary>
public sealed class SoundClip
{
    private readonly Lazy<Task<Content>> content;

    /// <param name="open">Gives the file; runs on other threads.</param>
    public SoundClip(string name, Func<Stream> open)
    {
        Name = name;
        content = new Lazy<Task<Content>>(() => Task.Run(() => Read(name, open)));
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

    private static Content Read(string name, Func<Stream> open)
    {
        try
        {
            using var file = open();
            if (WaveFile.TryRead(file) is { } wave)
                return new Content(wave.Length, wave.Open);
            file.Position = 0;
            using var source = new VorbisSource(file);
            return new Content((float)source.Length / source.Rate, () => new VorbisSource(open()));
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
internal interface ISampleSource : IDisposable
{
    int Rate { get; }

    /// <summary>Fills the buffer as far as there is sound left, and tells how many pairs came.</summary>
    int Read(Span<float> pairs);

    void Rewind();
}
