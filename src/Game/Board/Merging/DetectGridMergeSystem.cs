namespace Quorvel.Pinegrove;

/// <summary>An object placed on an equal one merges with it. Any other only makes way; a few words say why where one might have expected more.</summary>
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
            else if (Explain(entity, occupant) is { } words)
                FloatingTextManager.Instance.Answer(words, WorldCamera.Main!.WorldToScreen(grid.Presenter.GetWorldPosition(cell)));
        }
    }

    private static string? Explain(GameEntity entity, GameEntity occupant) =>
        occupant.Eats(entity.id.value) ? "Tap a fire's sign to feed it."
        : occupant.id.value != entity.id.value || ConfigManager.GetConfigEntity(entity) is not { hasObjectChain: true } record ? null
        : record.FindNext() == null ? "Nothing grander to merge into."
        : entity.CanMerge() && occupant.CanMerge() ? null
        : "Only locked chests merge.";
}
