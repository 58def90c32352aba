namespace Hollowmarch.Engine;

/// <summary>A shape that <see cref="Overlap"/> can find while it is enabled. Nothing collides by itself.</summary>
public abstract class Collider : Behaviour
{
    internal static readonly List<Collider> Active = [];

    /// <summary>True if the circle touches the shape; a radius of 0 asks for a point.</summary>
    public abstract bool Touches(Vector2 point, float radius = 0);

    protected override void OnEnabled() => Active.Add(this);

    protected override void OnDisabled() => Active.Remove(this);

    /// <summary>True if a circle touches the polygon with these corners in world coordinates.</summary>
    protected static bool Touches(ReadOnlySpan<Vector2> corners, Vector2 point, float radius)
    {
        var inside = false;
        var previous = corners[^1];
        foreach (var corner in corners)
        {
            if (DistanceToLine(point, previous, corner) <= radius)
                return true;
            if (corner.y > point.y != previous.y > point.y
                && point.x < (previous.x - corner.x) * (point.y - corner.y) / (previous.y - corner.y) + corner.x)
                inside = !inside;
            previous = corner;
        }
        return inside;
    }

    private static float DistanceToLine(Vector2 point, Vector2 from, Vector2 to)
    {
        var line = to - from;
        var length = line.LengthSquared();
        var t = length > 0 ? Math.Clamp(Vector2.Dot(point - from, line) / length, 0, 1) : 0;
        return Vector2.Distance(point, from + line * t);
    }
}

public sealed class BoxCollider : Collider
{
    /// <summary>The box's middle, seen from the object's place.</summary>
    public Vector2 Offset { get; set; }

    public Vector2 Size { get; set; } = Vector2.One;

    public override bool Touches(Vector2 point, float radius = 0)
    {
        var half = Size / 2;
        return Touches(
        [
            Transform.LocalToRoot(Offset - half), Transform.LocalToRoot(Offset + new Vector2(half.x, -half.y)),
            Transform.LocalToRoot(Offset + half), Transform.LocalToRoot(Offset + new Vector2(-half.x, half.y)),
        ], point, radius);
    }
}

public sealed class CircleCollider : Collider
{
    public Vector2 Offset { get; set; }

    public float Radius { get; set; } = 0.5f;

    public override bool Touches(Vector2 point, float radius = 0)
    {
        var middle = Transform.LocalToRoot(Offset);
        var edge = Vector2.Distance(middle, Transform.LocalToRoot(Offset + new Vector2(Radius, 0)));
        return Vector2.Distance(middle, point) <= edge + radius;
    }
}

public sealed class PolygonCollider : Collider
{
    /// <summary>The corners in order, seen from the object's place.</summary>
    public Vector2[] Points { get; set; } = [];

    public override bool Touches(Vector2 point, float radius = 0)
    {
        if (Points.Length < 3)
            return false;
        Span<Vector2> corners = stackalloc Vector2[Points.Length];
        for (var i = 0; i < corners.Length; i++)
            corners[i] = Transform.LocalToRoot(Points[i]);
        return Touches(corners, point, radius);
    }
}
