namespace Quorvel.Pinegrove;

/// <summary>
/// Shows land that opens out of sight, and brings the view home from whatever the game has shown. Otherwise the view stays where the
/// player has put it. Home itself moves only for land that cannot be seen from there.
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
                home = camera.FindHome(gameContext.CellsToSee, home);
            return (camera.CountHidden(cells, home) == 0 ? home : camera.FindPlace(Rect.Around(cells), home), home);
        });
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
