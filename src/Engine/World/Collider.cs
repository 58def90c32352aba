namespace Hollowmarch.Engine;

/// <summary>A box that <see cref="Overlap"/> can find while it is enabled. Nothing collides by itself.</summary>
public sealed class Collider : Behaviour
{
    internal static readonly List<Collider> Active = [];

    /// <summary>The box's middle, seen from the object's place.</summary>
    public Vector2 Offset { get; set; }

    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>True if the circle touches the box; a radius of 0 asks for a point.</summary>
    public bool Touches(Vector2 point, float radius = 0) => Touches(point, point, radius);

    /// <summary>True if a circle touches the box anywhere on its way from one point to another.</summary>
    public bool Touches(Vector2 start, Vector2 end, float radius)
    {
        var half = Size / 2;
        ReadOnlySpan<Vector2> corners =
        [
            Transform.LocalToRoot(Offset - half), Transform.LocalToRoot(Offset + new Vector2(half.x, -half.y)),
            Transform.LocalToRoot(Offset + half), Transform.LocalToRoot(Offset + new Vector2(-half.x, half.y)),
        ];
        var inside = false;
        var previous = corners[^1];
        foreach (var corner in corners)
        {
            if (Distance(start, end, previous, corner) <= radius)
                return true;
            if (corner.y > start.y != previous.y > start.y
                && start.x < (previous.x - corner.x) * (start.y - corner.y) / (previous.y - corner.y) + corner.x)
                inside = !inside;
            previous = corner;
        }
        return inside;
    }

    protected override void OnEnabled() => Active.Add(this);

    protected override void OnDisabled() => Active.Remove(this);

    /// <summary>Between two lines; nothing when they cross.</summary>
    private static float Distance(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        if (a != b && Side(a, b, c) * Side(a, b, d) < 0 && Side(c, d, a) * Side(c, d, b) < 0)
            return 0;
        var distance = DistanceToLine(a, c, d);
        return a == b ? distance : MathF.Min(MathF.Min(distance, DistanceToLine(b, c, d)), MathF.Min(DistanceToLine(c, a, b), DistanceToLine(d, a, b)));
    }

    private static float Side(Vector2 from, Vector2 to, Vector2 point) =>
        (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);

    private static float DistanceToLine(Vector2 point, Vector2 from, Vector2 to)
    {
        var line = to - from;
        var length = line.LengthSquared();
        var t = length > 0 ? Math.Clamp(Vector2.Dot(point - from, line) / length, 0, 1) : 0;
        return Vector2.Distance(point, from + line * t);
    }
}
