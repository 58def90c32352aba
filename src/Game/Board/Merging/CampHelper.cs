namespace Quorvel.Pinegrove;

/// <summary>The one answer to the question what merges with what.</summary>
public static class CampHelper
{
    /// <summary>Layer of the objects that stand off the grid.</summary>
    private static readonly string[] NonGridLayer = ["NonGridElement"];

    /// <summary>More lie in a heap than under a finger.</summary>
    private const int MaxHits = 20;

    /// <summary>What two objects of this kind become; nothing for the last of a chain.</summary>
    internal static string? FindNext(this ConfigEntity record) =>
        record is { hasMergeConfig: true, mergeConfig.next: { Length: > 0 } next } ? next : null;

    /// <summary>Whether two objects of this kind merge. A chest that has had the key keeps what that has cost: it is there to be emptied.</summary>
    public static bool CanMerge(this GameEntity entity) => entity is { isUnlockedChest: false, hasChestTimer: false } &&
        ConfigManager.TryGetConfigEntity(entity.id.value, out var config) && config.FindNext() is { } next && ConfigManager.ConfigEntityExists(next);

    /// <summary>Whether two objects that are awake merge.</summary>
    public static bool CanMergeWith(this GameEntity entity, GameEntity other) =>
        other.isInteractable && entity.MergesOnto(other);

    /// <summary>Whether dropping the object on the other one merges them. That wakes a dead one.</summary>
    public static bool MergesOnto(this GameEntity entity, GameEntity other) =>
        entity != other && entity.CanBeTaken() && (other.isDeadObject || other.CanBeTaken()) && entity.id.value == other.id.value && entity.CanMerge() && other.CanMerge();

    /// <summary>Whether the object is on its way into a merge.</summary>
    internal static bool IsMerging(this GameEntity entity)
    {
        foreach (var holder in entity.Context.GetGroup(GameMatcher.ProcessMerge).GetEntities())
        {
            if (holder == entity || holder.processMerge.removedObjects.Contains(entity))
                return true;
        }
        return false;
    }

    /// <summary>For objects off the grid: the one close enough to merge with.</summary>
    public static GameEntity? FindMergePartner(this GameEntity entity) => EntityPhysicsExtensions.EntityCircleOverlap<GameEntity>(
        entity.position.value, Constants.Game.MERGE_NON_GRID_RADIUS, NonGridLayer, entity.CanMergeWith, MaxHits);

    /// <summary>Where others meet the object in a merge: its cell, even if it is still gliding there.</summary>
    internal static Vector3 MergePosition(this GameEntity entity) => entity.hasGridElement
        ? entity.gridElement.entityGrid.Presenter.GetWorldPosition(entity.gridElement.position)
        : entity.position.value;
}
