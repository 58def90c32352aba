namespace Quorvel.Pinegrove;

/// <summary>An object placed on an equal one merges with it.</summary>
public sealed class DetectGridMergeSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Place, GameMatcher.GridElement))
{
    protected override bool Filter(GameEntity entity) => entity is { hasGridElement: true, hasPlace: true, place.isNewPlacement: true };

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (entity.gridElement.entityGrid.Get(EntityGrid.OBJECTS, entity.place.position, out var occupant) && entity.MergesOnto(occupant))
                entity.ReplaceInitiateMergeCmd([occupant]);
        }
    }
}
