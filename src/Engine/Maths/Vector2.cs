/*
 * Does the arithmetic of points and directions in the plane. Each operator returns a new value and
 * leaves its operands alone, while the fields themselves can be written. Implicit conversions let
 * a value pass where a Vector3 or the platform's own vector is wanted, and back again.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Hollowmarch.Engine;

/// <summary>A point or direction in the plane. Public fields, because saved records carry them by these names.</summary>
public struct Vector2(float x, float y) : IEquatable<Vector2>
{
    public float x = x;
    public float y = y;

    public static readonly Vector2 Zero = new(0, 0);
    public static readonly Vector2 One = new(1, 1);
    public static readonly Vector2 Up = new(0, 1);

    public readonly float Length() => MathF.Sqrt(x * x + y * y);

    /// <summary>
    /// Spares the square root, which is enough for comparing lengths; compare with the squared
    /// limit then.
    /// </summary>
    public readonly float LengthSquared() => x * x + y * y;

    /// <summary>The same direction with length 1; zero stays zero.</summary>
    public readonly Vector2 Normalized()
    {
        var length = Length();
        // Anything this short counts as zero, which avoids dividing by nothing and blowing up
        // rounding noise into a direction.
        return length > 1e-5f ? this / length : Zero;
    }

    public static float Distance(Vector2 a, Vector2 b) => (a - b).Length();

    public static float Dot(Vector2 a, Vector2 b) => a.x * b.x + a.y * b.y;

    public static Vector2 Min(Vector2 a, Vector2 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y));

    public static Vector2 Max(Vector2 a, Vector2 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y));

    public static Vector2 operator +(Vector2 a, Vector2 b) => new(a.x + b.x, a.y + b.y);

    public static Vector2 operator -(Vector2 a, Vector2 b) => new(a.x - b.x, a.y - b.y);

    public static Vector2 operator -(Vector2 a) => new(-a.x, -a.y);

    public static Vector2 operator *(Vector2 a, float k) => new(a.x * k, a.y * k);

    public static Vector2 operator *(float k, Vector2 a) => new(a.x * k, a.y * k);

    /// <summary>
    /// Multiplies x with x and y with y, as for scaling by a size; Dot gives the single number.
    /// </summary>
    public static Vector2 operator *(Vector2 a, Vector2 b) => new(a.x * b.x, a.y * b.y);

    public static Vector2 operator /(Vector2 a, float k) => new(a.x / k, a.y / k);

    /// <summary>
    /// Divides by component; a zero in b gives infinity or NaN, not an exception.
    /// </summary>
    public static Vector2 operator /(Vector2 a, Vector2 b) => new(a.x / b.x, a.y / b.y);

    public static bool operator ==(Vector2 a, Vector2 b) => a.Equals(b);

    public static bool operator !=(Vector2 a, Vector2 b) => !a.Equals(b);

    public static implicit operator Vector3(Vector2 v) => new(v.x, v.y, 0);

    /// <summary>
    /// Drops z without a word, so a Vector3 that goes through here and back has z = 0.
    /// </summary>
    public static implicit operator Vector2(Vector3 v) => new(v.x, v.y);

    /// <summary>
    /// Reinterprets the bits, which needs both types to be just two floats with x first. Another
    /// field or another order here would break both conversions.
    /// </summary>
    public static implicit operator System.Numerics.Vector2(Vector2 v) => Unsafe.BitCast<Vector2, System.Numerics.Vector2>(v);

    public static implicit operator Vector2(System.Numerics.Vector2 v) => Unsafe.BitCast<System.Numerics.Vector2, Vector2>(v);

    public readonly bool Equals(Vector2 other) => x == other.x && y == other.y;

    public override readonly bool Equals(object? obj) => obj is Vector2 other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(x, y);

    /// <summary>
    /// The invariant culture keeps the decimal point a point on every machine.
    /// </summary>
    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x}, {y})");
}
