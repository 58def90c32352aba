namespace Quorvel.Pinegrove;

/// <summary>Makes the selected object stand out, with all others of its kind when they can merge.</summary>
public sealed class HighlightObjectsSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.SelectedCampObject.AddedOrRemoved(), GameMatcher.PossibleMerge.AddedOrRemoved(),
    GameMatcher.CampObject.AddedOrRemoved(), GameMatcher.Destroyed)
{
    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> highlighted = contexts.game.GetGroup(GameMatcher.Highlight);

    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in highlighted.GetEntities())
            entity.RemoveHighlight();
        if (gameContext.selectedCampObjectEntity is not { } selected)
            return;
        var canMerge = selected.CanMerge();
        foreach (var entity in gameContext.GetEntitiesWithId(selected.id.value))
        {
            if (entity == selected || entity.hasPossibleMerge && canMerge)
                entity.AddHighlight(HighlightType.Interactable);
            else if (canMerge)
                entity.AddHighlight(HighlightType.Normal);
        }
    }
}
