namespace Quorvel.Pinegrove;

/// <summary>Turns the view to a land that opens, and keeps the rest of the open ground in it where there is room.</summary>
public sealed class ShowLandSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.LockedLand, GameMatcher.Unlockable))
{
    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> open = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Position).NoneOf(GameMatcher.LockedTile));

    protected override void Execute(List<GameEntity> entities)
    {
        var land = entities.SelectMany(land => gameContext.GetEntitiesWithLockedTile(land.lockedLand.index)).ToArray();
        if (land.Length > 0)
            gameContext.cameraEntity?.Reveal(AreaOf(land), AreaOf([.. land, .. open.GetEntities()]));
    }

    private static Rect AreaOf(IEnumerable<GameEntity> tiles) =>
        Rect.Around(tiles.Select(static tile => Rect.FromCenter(tile.position.value, Vector2.One * EntityService.TileSize)));
}
