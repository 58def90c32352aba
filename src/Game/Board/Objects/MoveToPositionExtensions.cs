namespace Quorvel.Pinegrove;

/// <summary>Starts moves from their beginning, and tells what lies below them.</summary>
public static class MoveToPositionExtensions
{
    /// <summary>Whether the object is on its way over a place where another one has its cell: a press there means the other one.</summary>
    public static bool FliesOver(this GameEntity entity, Vector2 place) =>
        entity.hasMoveToPosition && Contexts.sharedInstance.game.Board?.FindObject(place) is { } below && below != entity;

    public static void AddMoveToPosition(
        this GameEntity entity, Vector3 start, Vector3 target, float duration, bool checkMerge = false, bool spawnAnimation = false) =>
        entity.AddMoveToPosition(start, target, 0, duration, checkMerge, spawnAnimation);

    public static void ReplaceMoveToPosition(
        this GameEntity entity, Vector3 start, Vector3 target, float duration, bool checkMerge = false, bool spawnAnimation = false) =>
        entity.ReplaceMoveToPosition(start, target, 0, duration, checkMerge, spawnAnimation);
}
