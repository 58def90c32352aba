namespace Quorvel.Pinegrove;

/// <summary>Starts a merge. From here on nobody can pick up or tap what goes into it.</summary>
public sealed class InitiateMergeSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.InitiateMergeCmd).NoneOf(GameMatcher.Destroyed))
{
    protected override bool Filter(GameEntity entity) => entity.hasInitiateMergeCmd;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (!entity.CanMerge())
                continue;
            var others = entity.initiateMergeCmd.others;
            foreach (var other in others)
            {
                other.isDeadObject = false;
                Freeze(other);
            }
            Freeze(entity);
            entity.AddProcessMerge(others[0].MergePosition(), others, GetResults(entity, others.Count + 1), Constants.Game.MERGE_ANIMATION_TIME);
        }
    }

    private static void Freeze(GameEntity entity)
    {
        entity.isDraggable = false;
        entity.isTappable = false;
        if (entity.hasMoveToPosition)
            entity.RemoveMoveToPosition();
    }

    /// <summary>One new object for every two; an odd one remains what it is.</summary>
    private static List<string> GetResults(GameEntity entity, int count)
    {
        var next = ConfigManager.GetConfigEntity(entity)!.mergeConfig.next!;
        var results = Enumerable.Repeat(next, count / Constants.Game.MERGE_COUNT).ToList();
        if (count % Constants.Game.MERGE_COUNT != 0)
            results.Add(entity.id.value);
        return results;
    }
}
