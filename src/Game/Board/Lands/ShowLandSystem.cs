namespace Quorvel.Pinegrove;

/// <summary>Turns the view to a land that opens.</summary>
public sealed class ShowLandSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.LockedLand, GameMatcher.Unlockable))
{
    private readonly GameContext gameContext = contexts.game;

    protected override void Execute(List<GameEntity> entities)
    {
        var cells = entities.SelectMany(land => gameContext.GetEntitiesWithLockedTile(land.lockedLand.index))
            .Select(static tile => Rect.FromCenter(tile.position.value, Vector2.One * EntityService.TileSize)).ToArray();
        if (cells.Length > 0)
            gameContext.cameraEntity?.Reveal(cells.Aggregate(static (all, cell) => all.Union(cell)));
    }
}
