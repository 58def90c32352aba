namespace Hollowmarch.Engine;

/// <summary>A value over time, given by a few keys: smooth through them, flat before the first and after the last.</summary>
public sealed class Curve
{
    private readonly Key[] keys;

    /// <param name="points">In order of time.</param>
    public Curve(params ReadOnlySpan<(float Time, float Value)> points)
    {
        if (points.Length == 0)
            throw new ArgumentException("A curve needs at least one key");
        keys = new Key[points.Length];
        for (var i = 0; i < points.Length; i++)
            keys[i] = new Key(points[i].Time, points[i].Value, Slope(points, i));
    }

    /// <summary>The time of the last key.</summary>
    public float Duration => keys[^1].Time;

    public float At(float time)
    {
        if (time <= keys[0].Time)
            return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            if (time < keys[i].Time)
                return Between(keys[i - 1], keys[i], time);
        }
        return keys[^1].Value;
    }

    /// <summary>The mean of the slopes to both neighbours, but level at the ends and at every peak, so that no key is overshot.</summary>
    private static float Slope(ReadOnlySpan<(float Time, float Value)> points, int i)
    {
        if (i == 0 || i == points.Length - 1)
            return 0;
        var before = Slope(points[i - 1], points[i]);
        var after = Slope(points[i], points[i + 1]);
        return before * after <= 0 ? 0 : (before + after) / 2;
    }

    private static float Slope((float Time, float Value) from, (float Time, float Value) to) =>
        to.Time > from.Time ? (to.Value - from.Value) / (to.Time - from.Time) : 0;

    private static float Between(Key from, Key to, float time)
    {
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        var t2 = t * t;
        var t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * span * from.Slope
            + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * span * to.Slope;
    }

    private readonly record struct Key(float Time, float Value, float Slope);
}
