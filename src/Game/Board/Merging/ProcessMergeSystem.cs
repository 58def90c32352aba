namespace Quorvel.Pinegrove;

/// <summary>Draws merging objects together while they shrink. Then they give way to the new one.</summary>
public sealed class ProcessMergeSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>So little is only what rounding has left: a frame for it would show an empty cell.</summary>
    private const float NoTime = 0.001f;

    private readonly IGroup<GameEntity> merging =
        contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.ProcessMerge).NoneOf(GameMatcher.Destroyed));

    public void Execute()
    {
        foreach (var entity in merging.GetEntities())
        {
            var merge = entity.processMerge;
            merge.duration -= Time.DeltaTime;
            var progress = 1 - merge.duration / Constants.Game.MERGE_ANIMATION_TIME;
            foreach (var other in merge.removedObjects)
                Approach(other, other.MergePosition(), merge.mergePosition, progress);
            Approach(entity, entity.position.value, merge.mergePosition, progress);
            if (merge.duration <= NoTime)
                Complete(entity, merge.removedObjects);
        }
    }

    private static void Approach(GameEntity entity, Vector3 start, Vector3 target, float progress)
    {
        var done = progress < 1 ? Easing.Sinusoidal.In(progress) : 1;
        entity.ReplacePosition(Vector3.Lerp(start, target, done));
        entity.ReplaceScale(Vector3.One * (1 - done));
    }

    private static void Complete(GameEntity entity, List<GameEntity> others)
    {
        foreach (var other in others)
        {
            other.RemoveFromGrid();
            other.isDestroyed = true;
            other.isMerged = true;
        }
        entity.RemoveFromGrid();
        entity.isCompleteMerge = true;
        entity.isMerged = true;
        entity.isDestroyed = true;
    }
}
