using System.Numerics;

namespace Hollowmarch.Engine;

/// <summary>
/// Place, turn and size of a scene object relative to its parent. The matrix to the root is kept until
/// something on the way changes, so that a resting scene costs nothing.
/// </summary>
public class Transform
{
    private Vector3 localPosition;
    private Vector3 localScale = Vector3.One;
    private float rotation;
    private Matrix3x2 rootMatrix = Matrix3x2.Identity;
    private bool matrixKnown;

    internal Transform(SceneObject sceneObject) => SceneObject = sceneObject;

    public SceneObject SceneObject { get; }

    public Transform? Parent => SceneObject.Parent?.Transform;

    /// <summary>Relative to the parent. In a canvas this is the pivot's place relative to the parent's pivot.</summary>
    public virtual Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (localPosition == value)
                return;
            localPosition = value;
            Moved();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value)
                return;
            localScale = value;
            Moved();
        }
    }

    /// <summary>Turn around the z axis in degrees, counter-clockwise.</summary>
    public float Rotation
    {
        get => rotation;
        set
        {
            if (rotation == value)
                return;
            rotation = value;
            Moved();
        }
    }

    /// <summary>Place in the world; for something in a canvas, the world point that it covers right now.</summary>
    public virtual Vector3 Position
    {
        get
        {
            var matrix = RootMatrix;
            return new Vector3(matrix.M31, matrix.M32, LocalPosition.z);
        }
        set
        {
            var local = Parent is { } parent ? parent.RootToLocal(value) : (Vector2)value;
            LocalPosition = new Vector3(local.x, local.y, value.z);
        }
    }

    /// <summary>Turns coordinates of this object into those of its root: the world, or its canvas.</summary>
    public Matrix3x2 RootMatrix
    {
        get
        {
            if (!matrixKnown)
            {
                rootMatrix = Parent is { } parent ? LocalMatrix * parent.RootMatrix : LocalMatrix;
                matrixKnown = true;
            }
            return rootMatrix;
        }
    }

    private Matrix3x2 LocalMatrix
    {
        get
        {
            var place = LocalPosition;
            if (rotation == 0)
                return new Matrix3x2(localScale.x, 0, 0, localScale.y, place.x, place.y);
            var (sin, cos) = MathF.SinCos(rotation * MathF.PI / 180);
            return new Matrix3x2(localScale.x * cos, localScale.x * sin, -localScale.y * sin, localScale.y * cos, place.x, place.y);
        }
    }

    public Vector2 LocalToRoot(Vector2 point) => System.Numerics.Vector2.Transform(point, RootMatrix);

    /// <summary>The inverse of <see cref="LocalToRoot"/>; an object scaled to nothing maps everything to its origin.</summary>
    public Vector2 RootToLocal(Vector2 point) =>
        Matrix3x2.Invert(RootMatrix, out var inverse) ? System.Numerics.Vector2.Transform(point, inverse) : Vector2.Zero;

    /// <summary>After a change of parent: turns and sizes the object so that it looks as it did with that matrix.</summary>
    internal void KeepShape(in Matrix3x2 before)
    {
        var now = RootMatrix;
        if (now.M11 == before.M11 && now.M12 == before.M12 && now.M21 == before.M21 && now.M22 == before.M22)
            return;
        if (!Matrix3x2.Invert(Parent?.RootMatrix ?? Matrix3x2.Identity, out var inverse))
            return;
        var local = before * inverse;
        var width = MathF.CopySign(MathF.Sqrt(local.M11 * local.M11 + local.M12 * local.M12), localScale.x);
        if (width == 0)
            return;
        Rotation = MathF.Atan2(local.M12 / width, local.M11 / width) * 180 / MathF.PI;
        LocalScale = new Vector3(width, local.GetDeterminant() / width, localScale.z);
    }

    /// <summary>Forgets the kept matrices of this object and of everything below it.</summary>
    internal void Moved()
    {
        if (!matrixKnown)
            return; // whoever reads a child's matrix reads ours first, so nothing below is known either
        matrixKnown = false;
        foreach (var child in SceneObject.ChildList)
            child.Transform.Moved();
    }
}
