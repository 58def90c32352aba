namespace Quorvel.Pinegrove;

/// <summary>
/// Shows land that opens out of sight, and brings the view home from whatever the game has shown. Otherwise the view stays where the
/// player has put it. Home itself hardly ever moves.
/// </summary>
public sealed class HomeSystem(Contexts contexts) : IExecuteSystem
{
    private readonly GameContext gameContext = contexts.game;
    private readonly ICollector<GameEntity> opening = contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.LockedLand, GameMatcher.Unlockable));
    private float rest;

    public void Execute()
    {
        // Nothing opens in most frames, and those leave no garbage.
        GameEntity[] lands = opening.Count == 0 ? [] : [.. opening.GetEntities()];
        opening.Clear();
        if (gameContext.cameraEntity is not { view.controller: CameraController controller } camera)
            return;
        if (!camera.hasCameraBounds)
        {
            controller.Glimpse = null;
            return;
        }
        if (lands.Length > 0)
            Show(camera, lands);
        if (controller.Glimpse is { } glimpse)
            GoOn(camera, controller, glimpse);
    }

    private void Show(GameEntity camera, GameEntity[] lands)
    {
        var cells = lands.SelectMany(land => gameContext.GetEntitiesWithLockedTile(land.lockedLand.index)).Select(static tile => tile.gridElement.AreaInWorld()).ToArray();
        var home = camera.FindPlayersPlace();
        if (camera.CountHidden(cells, home) == 0)
            return;
        camera.StepBack(() =>
        {
            if (!Array.TrueForAll(lands, static land => land.hasPremiumLand))
                home = FindHome(camera, cells, home);
            return (camera.CountHidden(cells, home) == 0 ? home : camera.FindPlace(Rect.Around(cells), home), home);
        });
    }

    /// <summary>Another home is worth the player's looking around again when all of the camp is seen from there, or nothing of the land from here.</summary>
    private Vector2 FindHome(GameEntity camera, Rect[] land, Vector2 home)
    {
        var camp = gameContext.CellsToSee;
        var better = camera.FindHome(camp, home);
        return camera.CountHidden(camp, better) == 0 || camera.CountHidden(land, home) == land.Length ? better : home;
    }

    private void GoOn(GameEntity camera, CameraController controller, Glimpse glimpse)
    {
        if (camera.hasCameraTarget || gameContext.hasFocus || UIManager.Instance!.HasActivePopup)
        {
            rest = 0;
            return;
        }
        // Whoever has moved the view since then knows where it should be.
        if (glimpse.Goal.IsAt(glimpse.Home) || !glimpse.Goal.IsAt(camera.position.value))
        {
            controller.Glimpse = null;
            return;
        }
        rest += Time.DeltaTime;
        if (rest >= glimpse.Rest)
            camera.Glimpse(glimpse.Home, glimpse.Home);
    }
}
