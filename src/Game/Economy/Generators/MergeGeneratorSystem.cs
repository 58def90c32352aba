namespace Quorvel.Pinegrove;

/// <summary>What a generator has made is not lost when the generator goes into a merge.</summary>
public sealed class MergeGeneratorSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game)
{
    protected override ICollector<GameEntity> GetTrigger(IContext<GameEntity> context) =>
        context.CreateCollector(GameMatcher.AllOf(GameMatcher.Generator, GameMatcher.Merged));

    protected override bool Filter(GameEntity entity) => entity is { isMerged: true, hasGenerator: true };

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities.Where(static entity => entity.generator.actionStorage.Count > 0))
            entity.isCollectGenerator = true;
    }
}
