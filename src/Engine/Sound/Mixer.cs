namespace Hollowmarch.Engine;

/// <summary>Adds up what all voices play. A sound device asks for the sum; without one the voices only keep time.</summary>
internal static class Mixer
{
    public const int Rate = 44100;

    /// <summary>Guards all that the device's thread and the main thread share.</summary>
    public static readonly Lock Gate = new();

    /// <summary>From full loudness to silence in fifteen thousandths of a second.</summary>
    private const float FadeStep = 1 / (0.015f * Rate);

    private static readonly List<SoundVoice> Voices = [];
    private static volatile bool isQuiet;
    private static volatile float level = 1;

    /// <summary>True when a device asks for samples by itself.</summary>
    public static bool HasDevice { get; set; }

    /// <summary>Fades everything out, and later in again. In between the voices wait.</summary>
    public static bool IsQuiet { set => isQuiet = value; }

    /// <summary>Everything has faded out.</summary>
    public static bool IsSilent => isQuiet && level == 0;

    public static void Join(SoundVoice voice)
    {
        if (!Voices.Contains(voice))
            Voices.Add(voice);
    }

    public static void Mix(Span<float> pairs)
    {
        pairs.Clear();
        if (IsSilent)
            return;
        lock (Gate)
        {
            for (var i = Voices.Count - 1; i >= 0; i--)
            {
                if (!Voices[i].Mix(pairs))
                    Voices.RemoveAt(i);
            }
        }
        Fade(pairs);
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
        isQuiet = false;
        level = 1;
    }

    /// <summary>Leads the whole sum towards silence or back; a hard cut through the music clicks.</summary>
    private static void Fade(Span<float> pairs)
    {
        var target = isQuiet ? 0f : 1f;
        for (var i = 0; i < pairs.Length && level != target; i += 2)
        {
            level = isQuiet ? MathF.Max(level - FadeStep, 0) : MathF.Min(level + FadeStep, 1);
            pairs[i] *= level;
            pairs[i + 1] *= level;
            if (level == 0)
                pairs[i..].Clear();
        }
    }
}
