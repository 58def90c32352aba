/*
 * Describes rectangles by corner and size and derives edges, centre and combinations from these
 * four numbers. Nothing checks for a negative size, so the corners given to FromMinMax have to be
 * in order.
 */
namespace Hollowmarch.Engine;

/// <summary>An upright rectangle; x and y are its lower left corner, y grows upwards.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float XMax => X + Width;

    public float YMax => Y + Height;

    public Vector2 Min => new(X, Y);

    public Vector2 Max => new(XMax, YMax);

    public Vector2 Size => new(Width, Height);

    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public static Rect FromCenter(Vector2 center, Vector2 size) =>
        new(center.x - size.x / 2, center.y - size.y / 2, size.x, size.y);

    public static Rect FromMinMax(Vector2 min, Vector2 max) => new(min.x, min.y, max.x - min.x, max.y - min.y);

    /// <summary>
    /// The left and lower edges belong to the rectangle, the right and upper do not, so a point on
    /// a shared edge lies in just one of two neighbours.
    /// </summary>
    public bool Contains(Vector2 point) => point.x >= X && point.x < XMax && point.y >= Y && point.y < YMax;

    /// <summary>
    /// Rectangles that only touch do not overlap.
    /// </summary>
    public bool Overlaps(Rect other) => other.X < XMax && other.XMax > X && other.Y < YMax && other.YMax > Y;

    /// <summary>The smallest rectangle around both.</summary>
    public Rect Union(Rect other) => FromMinMax(
        new Vector2(MathF.Min(X, other.X), MathF.Min(Y, other.Y)), new Vector2(MathF.Max(XMax, other.XMax), MathF.Max(YMax, other.YMax)));

    /// <summary>
    /// A negative margin shrinks: width 10 with margin -2 becomes 6.
    /// </summary>
    public Rect Grow(float margin) => new(X - margin, Y - margin, Width + 2 * margin, Height + 2 * margin);
}
