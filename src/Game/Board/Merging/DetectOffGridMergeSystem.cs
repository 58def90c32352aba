namespace Quorvel.Pinegrove;

/// <summary>An object without a place on the grid merges with an equal one that it is dropped close to.</summary>
public sealed class DetectOffGridMergeSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.PutDown).NoneOf(GameMatcher.GridElement))
{
    protected override bool Filter(GameEntity entity) => entity is { IsEnabled: true, hasGridElement: false };

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (entity.FindMergePartner() is { } partner)
                entity.ReplaceInitiateMergeCmd([partner]);
        }
    }
}
