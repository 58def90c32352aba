/*
 * Maps progress, usually from 0 to 1, to eased progress and moves points along lines and curves
 * with it. Content names a function by number; Interpolate looks that number up in a table of
 * delegates, and the tweens go through Interpolate. The nested classes hold the formulas, one
 * family each, and can also be called directly. Nothing here keeps state, so the caller tracks the
 * elapsed time.
 */
namespace Hollowmarch.Engine;

/// <summary>
/// Turns even progress into progress with character. "In" starts slowly, "Out" ends slowly, "InOut" does both.
/// </summary>
public static class Easing
{
    /// <summary>The numbers are stored in content, so the order stays.</summary>
    public enum Functions
    {
        Linear = 0,
        /// <summary>
        /// Numbering runs on from Linear, three to a family: CubicEaseIn is 4, CubicEaseOut 5,
        /// CubicEaseInOut 6.
        /// </summary>
        QuadraticEaseIn, QuadraticEaseOut, QuadraticEaseInOut,
        CubicEaseIn, CubicEaseOut, CubicEaseInOut,
        QuarticEaseIn, QuarticEaseOut, QuarticEaseInOut,
        QuinticEaseIn, QuinticEaseOut, QuinticEaseInOut,
        SineEaseIn, SineEaseOut, SineEaseInOut,
        CircularEaseIn, CircularEaseOut, CircularEaseInOut,
        ExponentialEaseIn, ExponentialEaseOut, ExponentialEaseInOut,
        ElasticEaseIn, ElasticEaseOut, ElasticEaseInOut,
        BackEaseIn, BackEaseOut, BackEaseInOut,
        BounceEaseIn, BounceEaseOut, BounceEaseInOut,
    }

    /// <summary>
    /// Indexed by the enum's number, so both lists have to keep the same order. A new function goes
    /// at the end of both; a row put in between would change what stored numbers play.
    /// </summary>
    private static readonly Func<float, float>[] Curves =
    [
        Linear,
        Quadratic.In, Quadratic.Out, Quadratic.InOut,
        Cubic.In, Cubic.Out, Cubic.InOut,
        Quartic.In, Quartic.Out, Quartic.InOut,
        Quintic.In, Quintic.Out, Quintic.InOut,
        Sinusoidal.In, Sinusoidal.Out, Sinusoidal.InOut,
        Circular.In, Circular.Out, Circular.InOut,
        Exponential.In, Exponential.Out, Exponential.InOut,
        Elastic.In, Elastic.Out, Elastic.InOut,
        Back.In, Back.Out, Back.InOut,
        Bounce.In, Bounce.Out, Bounce.InOut,
    ];

    /// <summary>The eased value of progress <paramref name="p"/>, which is not cut to 0..1. Unknown functions are linear.</summary>
    public static float Interpolate(float p, Functions function) =>
        (uint)function < (uint)Curves.Length ? Curves[(int)function](p) : p;

    public static float Linear(float k) => k;

    /// <summary>A hop: up to 1 in the first quarter, then back to 0 with bounces.</summary>
    public static float QuadInBounceOut(float k) =>
        k < 0.25f ? 4 * k * (2 - 4 * k) : 1 - Bounce.Out((k - 0.25f) / 0.75f);

    /// <summary>The point on the line from start to target; exactly the target once the time is up.</summary>
    public static Vector3 Vector3Tween(Vector3 start, Vector3 target, float elapsed, float duration, Functions function)
    {
        var k = elapsed / duration;
        // The eased value is not cut, so Back and Elastic can carry the point past the target and
        // back.
        return k >= 1 ? target : start + (target - start) * Interpolate(k, function);
    }

    /// <summary>The point on the curve that leaves path[2], is drawn towards path[1] and ends at path[0].</summary>
    public static Vector3 BezierTween(IReadOnlyList<Vector3> path, float t, Functions function)
    {
        // Returns the end itself, free of rounding. Below 1 the path needs three points; further
        // ones are ignored.
        if (t >= 1)
            return path[0];
        var e = Interpolate(t, function);
        // Blends the two legs and then the results: at e = 0.5 the point is a quarter path[2],
        // half path[1] and a quarter path[0]. Lerp cuts e to 0..1, so functions that overshoot
        // stop at the ends here.
        return Vector3.Lerp(Vector3.Lerp(path[2], path[1], e), Vector3.Lerp(path[1], path[0], e), e);
    }

    public static Vector3 BezierTween(IReadOnlyList<Vector3> path, float elapsed, float duration, Functions function) =>
        BezierTween(path, elapsed / duration, function);

    /// <summary>
    /// Squeezes the power curve into the first half and its mirror image into the second; both meet
    /// at 0.5. With exponent 2, 0.25 gives 0.125 and 0.75 gives 0.875.
    /// </summary>
    private static float PowerInOut(float k, int exponent) =>
        k < 0.5f ? 0.5f * MathF.Pow(2 * k, exponent) : 1 - 0.5f * MathF.Pow(2 - 2 * k, exponent);

    public static class Quadratic
    {
        public static float In(float k) => k * k;

        /// <summary>
        /// Runs In backwards and upside down, so that the slow part comes last: 0.25 gives 1 -
        /// 0.75² = 0.4375.
        /// </summary>
        public static float Out(float k) => 1 - In(1 - k);

        public static float InOut(float k) => PowerInOut(k, 2);
    }

    public static class Cubic
    {
        public static float In(float k) => k * k * k;

        public static float Out(float k) => 1 - In(1 - k);

        public static float InOut(float k) => PowerInOut(k, 3);
    }

    public static class Quartic
    {
        public static float In(float k) => k * k * k * k;

        public static float Out(float k) => 1 - In(1 - k);

        public static float InOut(float k) => PowerInOut(k, 4);
    }

    public static class Quintic
    {
        public static float In(float k) => k * k * k * k * k;

        public static float Out(float k) => 1 - In(1 - k);

        public static float InOut(float k) => PowerInOut(k, 5);
    }

    public static class Sinusoidal
    {
        /// <summary>
        /// A quarter of a cosine wave, turned over so that it climbs from 0 to 1.
        /// </summary>
        public static float In(float k) => 1 - MathF.Cos(k * MathF.PI / 2);

        public static float Out(float k) => MathF.Sin(k * MathF.PI / 2);

        public static float InOut(float k) => 0.5f * (1 - MathF.Cos(MathF.PI * k));
    }

    public static class Circular
    {
        /// <summary>
        /// Follows a quarter circle. Progress has to stay within 0..1, as beyond 1 the root of a
        /// negative number gives NaN.
        /// </summary>
        public static float In(float k) => 1 - MathF.Sqrt(1 - k * k);

        public static float Out(float k) => MathF.Sqrt(1 - (k - 1) * (k - 1));

        public static float InOut(float k) =>
            k < 0.5f ? 0.5f * In(2 * k) : 0.5f * (Out(2 * k - 1) + 1);
    }

    public static class Exponential
    {
        /// <summary>
        /// The power never reaches 0, it would give 1/1024 at the start, so that end is set by
        /// hand. Out does the same for its last step.
        /// </summary>
        public static float In(float k) => k == 0 ? 0 : MathF.Pow(1024, k - 1);

        public static float Out(float k) => k == 1 ? 1 : 1 - MathF.Pow(2, -10 * k);

        /// <summary>
        /// The exact ends come first, because the formulas below would miss them by 1/2048.
        /// </summary>
        public static float InOut(float k) => k switch
        {
            0 => 0,
            1 => 1,
            < 0.5f => 0.5f * MathF.Pow(1024, 2 * k - 1),
            _ => 0.5f * (2 - MathF.Pow(2, -10 * (2 * k - 1))),
        };
    }

    public static class Elastic
    {
        /// <summary>
        /// Makes one full swing take 0.4 of the progress.
        /// </summary>
        private const float Wave = 2 * MathF.PI / 0.4f;

        /// <summary>
        /// The power lets the swings grow towards the end, and the shift by 1.1 puts a crest at 1.
        /// Without the fixed ends, 0 would give about -0.001.
        /// </summary>
        public static float In(float k) =>
            k is 0 or 1 ? k : -MathF.Pow(2, 10 * (k - 1)) * MathF.Sin((k - 1.1f) * Wave);

        public static float Out(float k) =>
            k is 0 or 1 ? k : MathF.Pow(2, -10 * k) * MathF.Sin((k - 0.1f) * Wave) + 1;

        public static float InOut(float k)
        {
            // Runs from -1 to 1. The swings grow up to the middle and die away after it, and both
            // branches give 0.5 at k = 0.5.
            var shifted = 2 * k - 1;
            var swing = 0.5f * MathF.Sin((shifted - 0.1f) * Wave);
            return k < 0.5f ? -swing * MathF.Pow(2, 10 * shifted) : swing * MathF.Pow(2, -10 * shifted) + 1;
        }
    }

    public static class Back
    {
        /// <summary>
        /// Lets the curve dip to about -0.1 before it sets off.
        /// </summary>
        private const float Overshoot = 1.70158f;
        /// <summary>
        /// Larger, because InOut halves the swing; the dip comes out at about 0.1 again.
        /// </summary>
        private const float InOutOvershoot = 2.5949095f;

        public static float In(float k) => Swing(k, Overshoot);

        public static float Out(float k) => 1 - Swing(1 - k, Overshoot);

        public static float InOut(float k) =>
            k < 0.5f ? 0.5f * Swing(2 * k, InOutOvershoot) : 1 - 0.5f * Swing(2 - 2 * k, InOutOvershoot);

        /// <summary>
        /// Below zero until k passes overshoot / (overshoot + 1), about 0.63 for In, and exactly
        /// where it should be at 0 and 1 but for rounding.
        /// </summary>
        private static float Swing(float k, float overshoot) => k * k * ((overshoot + 1) * k - overshoot);
    }

    public static class Bounce
    {
        public static float In(float k) => 1 - Out(1 - k);

        /// <summary>
        /// Falls to 1 at k = 1/2.75, then bounces three times, back to 0.75, 0.9375 and 0.984375.
        /// Since 7.5625 is 2.75², each piece meets the next at 1.
        /// </summary>
        public static float Out(float k) => k switch
        {
            < 1 / 2.75f => 7.5625f * k * k,
            < 2 / 2.75f => Arc(k - 1.5f / 2.75f, 0.75f),
            < 2.5f / 2.75f => Arc(k - 2.25f / 2.75f, 0.9375f),
            _ => Arc(k - 2.625f / 2.75f, 0.984375f),
        };

        public static float InOut(float k) => k < 0.5f ? 0.5f * In(2 * k) : 0.5f * Out(2 * k - 1) + 0.5f;

        /// <summary>
        /// Here k is the distance from the arc's lowest point, where the value is height; it rises
        /// the same way to both sides.
        /// </summary>
        private static float Arc(float k, float height) => 7.5625f * k * k + height;
    }
}
