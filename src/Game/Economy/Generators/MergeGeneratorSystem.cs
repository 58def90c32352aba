namespace Quorvel.Pinegrove;

/// <summary>What a generator has made is not lost when the generator goes into a merge or is sold.</summary>
public sealed class MergeGeneratorSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Generator).AnyOf(GameMatcher.Merged, GameMatcher.SoldObject))
{
    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities.Where(static entity => entity.generator.actionStorage.Count > 0))
            entity.isCollectGenerator = true;
    }
}
