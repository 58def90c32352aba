using Matrix4x4 = System.Numerics.Matrix4x4;

namespace Quorvel.Pinegrove;

/// <summary>A board without end that is tilted away from the viewer and turned. What is seen of it is flat. Nothing shows it yet.</summary>
public sealed class IsometricGridWorldPresenter : IGridWorldPresenter
{
    private float mTileSize;
    private Matrix4x4 toBoard;

    public IsometricGridWorldPresenter(float tileSize, float xAxisRot, float zAxisRot) => Update(tileSize, xAxisRot, zAxisRot);

    public Matrix4x4 IsoMatrix { get; private set; }

    /// <summary>Points from the board to the viewer.</summary>
    public Vector3 IsoPlaneNormal { get; private set; }

    /// <summary>Tilts the board anew.</summary>
    /// <param name="xAxisRot">Tilt in degrees.</param>
    /// <param name="zAxisRot">Turn in degrees.</param>
    public void Update(float tileSize, float xAxisRot, float zAxisRot)
    {
        IsoMatrix = Matrix4x4.CreateRotationX(float.DegreesToRadians(xAxisRot)) * Matrix4x4.CreateRotationZ(float.DegreesToRadians(zAxisRot));
        toBoard = Matrix4x4.Transpose(IsoMatrix);
        IsoPlaneNormal = Apply(IsoMatrix, new Vector3(0, 0, -1));
        mTileSize = Apply(IsoMatrix, new Vector3(tileSize, tileSize, 1)).z;
    }

    public Vector2 GetWorldPosition(Vector2Int gridPosition) =>
        Apply(IsoMatrix, new Vector3((gridPosition.x + 0.5f) * mTileSize, (gridPosition.y + 0.5f) * mTileSize));

    public Vector2 GetLocalPosition(Vector2Int gridPosition) => GetWorldPosition(gridPosition);

    public Vector2Int GetGridPosition(Vector2 worldPosition)
    {
        // The camera looks straight ahead, so its ray changes the depth only. It misses a board that is seen from the side.
        var normal = IsoPlaneNormal;
        var hit = normal.z == 0
            ? Vector3.Zero
            : new Vector3(worldPosition.x, worldPosition.y, -(normal.x * worldPosition.x + normal.y * worldPosition.y) / normal.z);
        var place = Apply(toBoard, hit);
        return new Vector2Int((int)MathF.Floor(place.x / mTileSize), (int)MathF.Floor(place.y / mTileSize));
    }

    public Vector2 GetGridOrigin() => Vector2.Zero;

    public Vector2 GetTileSize() => Vector2.One * mTileSize;

    public float GetBoardWidth() => float.PositiveInfinity;

    public float GetBoardHeight() => float.PositiveInfinity;

    private static Vector3 Apply(Matrix4x4 matrix, Vector3 point)
    {
        var result = System.Numerics.Vector3.Transform(new System.Numerics.Vector3(point.x, point.y, point.z), matrix);
        return new Vector3(result.X, result.Y, result.Z);
    }
}
