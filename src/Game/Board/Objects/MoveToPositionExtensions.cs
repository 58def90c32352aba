namespace Quorvel.Pinegrove;

/// <summary>Starts moves from their beginning.</summary>
public static class MoveToPositionExtensions
{
    public static void AddMoveToPosition(
        this GameEntity entity, Vector3 start, Vector3 target, float duration, bool checkMerge = false, bool spawnAnimation = false) =>
        entity.AddMoveToPosition(start, target, 0, duration, checkMerge, spawnAnimation);

    public static void ReplaceMoveToPosition(
        this GameEntity entity, Vector3 start, Vector3 target, float duration, bool checkMerge = false, bool spawnAnimation = false) =>
        entity.ReplaceMoveToPosition(start, target, 0, duration, checkMerge, spawnAnimation);
}
