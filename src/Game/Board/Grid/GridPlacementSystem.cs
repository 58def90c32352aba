namespace Quorvel.Pinegrove;

/// <summary>Puts dropped objects on their cells. A request holds for one frame.</summary>
public sealed class GridPlacementSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Place, GameMatcher.GridElement)), ICleanupSystem
{
    private readonly IGroup<GameEntity> placeGroup = contexts.game.GetGroup(GameMatcher.Place);

    public void Cleanup()
    {
        foreach (var entity in placeGroup.GetEntities())
            entity.RemovePlace();
    }

    protected override bool Filter(GameEntity entity) => entity.hasPlace && entity.hasGridElement && !entity.hasProcessMerge;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (entity.PlaceToGrid(entity.place.position))
                entity.GlideToCell();
        }
    }
}
