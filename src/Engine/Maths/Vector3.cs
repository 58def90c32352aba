using System.Globalization;

namespace Hollowmarch.Engine;

/// <summary>A position in the world; z is carried for saved records and never moves a picture.</summary>
public struct Vector3(float x, float y, float z = 0) : IEquatable<Vector3>
{
    public float x = x;
    public float y = y;
    public float z = z;

    public static readonly Vector3 Zero = new(0, 0, 0);
    public static readonly Vector3 One = new(1, 1, 1);

    public readonly float Length() => MathF.Sqrt(x * x + y * y + z * z);

    public static float Distance(Vector3 a, Vector3 b) => (a - b).Length();

    /// <summary>The point at <paramref name="t"/> on the way from a to b; t is cut to 0..1.</summary>
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => a + (b - a) * Math.Clamp(t, 0f, 1f);

    public static Vector3 operator +(Vector3 a, Vector3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);

    public static Vector3 operator -(Vector3 a, Vector3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);

    public static Vector3 operator *(Vector3 a, float k) => new(a.x * k, a.y * k, a.z * k);

    public static Vector3 operator /(Vector3 a, float k) => new(a.x / k, a.y / k, a.z / k);

    public static bool operator ==(Vector3 a, Vector3 b) => a.Equals(b);

    public static bool operator !=(Vector3 a, Vector3 b) => !a.Equals(b);

    public readonly bool Equals(Vector3 other) => x == other.x && y == other.y && z == other.z;

    public override readonly bool Equals(object? obj) => obj is Vector3 other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(x, y, z);

    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x}, {y}, {z})");
}
