namespace Hollowmarch.Engine;

/// <summary>One sound on its way through a voice: turns the clip's samples into the device's rate, pitch and loudness.</summary>
internal sealed class Track(SoundClip clip, bool isMain, float volume) : IDisposable
{
    private const int BufferedPairs = 512;
    private const double SameMoment = 0.03;

    private readonly double begin = Time.UnscaledNow;

    private ISampleSource? source;
    private readonly float[] buffer = new float[BufferedPairs * 2];
    private int available;
    private int place;
    private double fraction;
    private float gain = -1;
    private float elapsed;

    public bool IsMain => isMain;

    /// <summary>Fades out within one stretch of samples, because a hard cut clicks.</summary>
    public bool IsStopping { get; set; }

    public bool HasJustBegun(SoundClip other) => !isMain && other == clip && Time.UnscaledNow - begin < SameMoment;

    /// <summary>Adds this sound to the sum. False when it has ended.</summary>
    public bool Mix(Span<float> pairs, float voiceGain, float pitch, bool loop, bool paused)
    {
        if (!clip.IsReady)
            return !IsStopping;
        var target = IsStopping ? 0 : voiceGain * volume;
        // What loops begins with the last note's echo, which would click out of silence.
        if (gain < 0)
            gain = isMain ? 0 : target;
        if (paused && gain == 0)
            return !IsStopping;
        if (source == null && !Refill(loop))
            return false;

        var step = Math.Clamp(pitch, 0.01, 8) * source!.Rate / Mixer.Rate;
        var change = (target - gain) / (pairs.Length / 2);
        for (var i = 0; i < pairs.Length; i += 2)
        {
            var between = (float)fraction;
            var at = place * 2;
            pairs[i] += gain * (buffer[at] + (buffer[at + 2] - buffer[at]) * between);
            pairs[i + 1] += gain * (buffer[at + 1] + (buffer[at + 3] - buffer[at + 1]) * between);
            gain += change;
            for (fraction += step; fraction >= 1; fraction--)
            {
                if (++place + 1 >= available && !Refill(loop))
                    return false;
            }
        }
        gain = target;
        return !IsStopping;
    }

    /// <summary>Lets time pass unheard. False when the sound has ended.</summary>
    public bool Skip(float seconds, bool loop)
    {
        elapsed += seconds;
        return !IsStopping && (loop && isMain || elapsed < clip.Length);
    }

    public void Dispose() => source?.Dispose();

    /// <summary>False at the end of the sound. A file may turn out damaged only here, and an error on the device's thread would end the program.</summary>
    private bool Refill(bool loop)
    {
        try
        {
            return Read(loop);
        }
        catch (Exception exception)
        {
            Log.Error($"Sound \"{clip.Name}\" breaks off: {exception.Message}");
            return false;
        }
    }

    /// <summary>Keeps the last pair, which the next samples start from, and reads on behind it.</summary>
    private bool Read(bool loop)
    {
        source ??= clip.Open();
        var kept = Math.Min(available, 1);
        if (kept > 0)
            buffer.AsSpan(available * 2 - 2, 2).CopyTo(buffer);
        var read = source.Read(buffer.AsSpan(kept * 2));
        if (read == 0 && loop && isMain)
        {
            source.Rewind();
            read = source.Read(buffer.AsSpan(kept * 2));
        }
        place = 0;
        available = kept + read;
        return read > 0 && available > 1;
    }
}
