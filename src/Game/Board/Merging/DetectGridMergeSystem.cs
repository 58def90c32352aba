namespace Quorvel.Pinegrove;

/// <summary>An object placed on an equal one merges with it. Two that end their chain only change places, and say why.</summary>
public sealed class DetectGridMergeSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Place, GameMatcher.GridElement))
{
    protected override bool Filter(GameEntity entity) => entity is { hasGridElement: true, hasPlace: true, place.isNewPlacement: true };

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var (grid, cell) = (entity.gridElement.entityGrid, entity.place.position);
            if (!grid.Get(EntityGrid.OBJECTS, cell, out var occupant))
                continue;
            if (entity.MergesOnto(occupant))
                entity.ReplaceInitiateMergeCmd([occupant]);
            else if (occupant.id.value == entity.id.value && ConfigManager.GetConfigEntity(entity) is { hasObjectChain: true } record && record.FindNext() == null)
                Explain(grid.Presenter.GetWorldPosition(cell));
        }
    }

    private static void Explain(Vector2 place) =>
        FloatingTextManager.Instance.Answer("Nothing grander to merge into.", WorldCamera.Main!.WorldToScreen(place), duration: 2);
}
