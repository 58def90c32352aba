namespace Hollowmarch.Engine;

/// <summary>
/// Makes the mix as loud as players expect of a game, and turns it down for a moment where many sounds at once would
/// crackle. It hears a little ahead, so that it is quiet before the peak arrives.
/// </summary>
internal sealed class Limiter
{
    /// <summary>Samples that are heard ahead, of both sides together: three thousandths of a second.</summary>
    public const int Ahead = 256;

    /// <summary>Leaves room for the waves between the samples, which rise a little higher.</summary>
    public const float Ceiling = 0.84f;

    private const float Loudness = 2.2f;

    /// <summary>The part of the lost loudness that comes back with each stretch: most of it within a fifth of a second.</summary>
    private const float Recovery = 0.03f;

    private readonly float[] waiting = new float[Ahead];
    private float gain = Loudness;
    private float allowed = Loudness;

    /// <param name="pairs">Whole stretches of <see cref="Ahead"/> samples.</param>
    public void Run(Span<float> pairs)
    {
        Span<float> next = stackalloc float[Ahead];
        for (; pairs.Length > 0; pairs = pairs[Ahead..])
        {
            var stretch = pairs[..Ahead];
            stretch.CopyTo(next);
            var allowedNext = Allow(next);
            // Both ends are low enough for what plays now, and the far one for what follows as well.
            var end = MathF.Min(MathF.Min(allowed, allowedNext), gain + (Loudness - gain) * Recovery);
            for (var i = 0; i < Ahead; i++)
                stretch[i] = waiting[i] * (gain + (end - gain) * i / Ahead);
            next.CopyTo(waiting);
            gain = end;
            allowed = allowedNext;
        }
    }

    private static float Allow(ReadOnlySpan<float> samples)
    {
        var peak = 0f;
        foreach (var sample in samples)
            peak = MathF.Max(peak, MathF.Abs(sample));
        return MathF.Min(Loudness, Ceiling / MathF.Max(peak, 0.001f));
    }
}
