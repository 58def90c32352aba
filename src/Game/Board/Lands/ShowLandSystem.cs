namespace Quorvel.Pinegrove;

/// <summary>Turns the view to a land that opens, and keeps the rest of the open ground in it where there is room.</summary>
public sealed class ShowLandSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.LockedLand, GameMatcher.Unlockable))
{
    private readonly GameContext gameContext = contexts.game;

    protected override void Execute(List<GameEntity> entities)
    {
        var land = entities.SelectMany(land => gameContext.GetEntitiesWithLockedTile(land.lockedLand.index)).Select(static tile => tile.gridElement.AreaInWorld()).ToArray();
        if (land.Length > 0)
            gameContext.cameraEntity?.Reveal(Rect.Around(land), Rect.Around(gameContext.OpenCells));
    }
}
