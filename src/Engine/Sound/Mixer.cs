namespace Hollowmarch.Engine;

/// <summary>Adds up what all voices play. A sound device asks for the sum; without one the voices only keep time.</summary>
internal static class Mixer
{
    public const int Rate = 44100;

    /// <summary>Guards all that the device's thread and the main thread share.</summary>
    public static readonly Lock Gate = new();

    private static readonly List<SoundVoice> Voices = [];

    /// <summary>True when a device asks for samples by itself.</summary>
    public static bool HasDevice { get; set; }

    public static void Join(SoundVoice voice)
    {
        if (!Voices.Contains(voice))
            Voices.Add(voice);
    }

    public static void Mix(Span<float> pairs)
    {
        pairs.Clear();
        lock (Gate)
        {
            for (var i = Voices.Count - 1; i >= 0; i--)
            {
                if (!Voices[i].Mix(pairs))
                    Voices.RemoveAt(i);
            }
        }
        foreach (ref var sample in pairs)
            sample = Soften(sample);
    }

    /// <summary>A frame has passed.</summary>
    public static void Step(float seconds)
    {
        if (HasDevice)
            return;
        lock (Gate)
        {
            for (var i = Voices.Count - 1; i >= 0; i--)
            {
                if (!Voices[i].Skip(seconds))
                    Voices.RemoveAt(i);
            }
        }
    }

    public static void Reset()
    {
        lock (Gate)
            Voices.Clear();
    }

    /// <summary>Leaves normal loudness alone and bends peaks towards 1, where many sounds at once would crackle.</summary>
    private static float Soften(float sample)
    {
        const float knee = 0.8f;
        var size = MathF.Abs(sample);
        return size <= knee ? sample : MathF.CopySign(knee + (1 - knee) * MathF.Tanh((size - knee) / (1 - knee)), sample);
    }
}
