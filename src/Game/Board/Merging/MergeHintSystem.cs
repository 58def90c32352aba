namespace Quorvel.Pinegrove;

/// <summary>Shows two objects that would merge to a player who has not touched the screen for a while.</summary>
public sealed class MergeHintSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<GameEntity> candidates = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.View));
    private readonly IGroup<GameEntity> hinted = contexts.game.GetGroup(GameMatcher.MergeHint);
    private readonly ICollector<InputEntity> touches = contexts.input.CreateCollector(InputMatcher.Finger);

    /// <summary>A merge is done, or a shown object goes: the hint has served.</summary>
    private readonly ICollector<GameEntity> ends = contexts.game.CreateCollector(
        GameMatcher.CompleteMerge,
        GameMatcher.AllOf(GameMatcher.MergeHint).AnyOf(GameMatcher.Destroyed, GameMatcher.DestroyView));

    private float timer;

    public void Execute()
    {
        if (touches.Count > 0)
        {
            touches.Clear();
            timer = 0;
        }
        if (ends.Count > 0)
        {
            ends.Clear();
            timer = 0;
            foreach (var entity in hinted.GetEntities())
                entity.isMergeHint = false;
        }
        if (hinted.Count > 0 || (timer += Time.DeltaTime) < Constants.Game.MERGE_HINT_WAIT_TIME)
            return;
        timer = 0;
        foreach (var entity in ChoosePair())
            entity.isMergeHint = true;
    }

    /// <summary>Two equal objects, the first of them alive, or none.</summary>
    private GameEntity[] ChoosePair()
    {
        GameEntity[] shuffled = [.. candidates.GetEntities()];
        RandomUtils.Shuffle(shuffled);
        foreach (var equals in shuffled.Where(static entity => entity.CanMerge()).GroupBy(static entity => entity.id.value))
        {
            if (equals.LastOrDefault(static entity => !entity.isDeadObject) is { } living
                && equals.FirstOrDefault(entity => entity != living) is { } other)
                return [living, other];
        }
        return [];
    }
}
