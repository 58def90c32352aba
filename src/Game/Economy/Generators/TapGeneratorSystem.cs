namespace Quorvel.Pinegrove;

/// <summary>A tap takes out what a generator has made.</summary>
public sealed class TapGeneratorSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Generator, GameMatcher.Tapped))
{
    protected override bool Filter(GameEntity entity) => entity.isTapped;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (entity.generator.actionStorage.Count > 0)
                entity.isCollectGenerator = true;
        }
    }
}
