namespace Quorvel.Pinegrove;

/// <summary>Pushes aside whatever stands where an object is being placed.</summary>
public sealed class SwapSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Place, GameMatcher.GridElement))
{
    protected override bool Filter(GameEntity entity) =>
        entity is { hasGridElement: true, hasPlace: true, place.isNewPlacement: true, hasProcessMerge: false };

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var element = entity.gridElement;
            var footprint = EntityGrid.GetGridPositions(entity.place.position, element.size);
            foreach (var cell in footprint)
            {
                if (element.entityGrid.Get(element.layer, cell, out var occupant) && occupant != entity && occupant.MakeWay(cell, footprint))
                    occupant.GlideToCell();
            }
        }
    }
}
