namespace Quorvel.Pinegrove;

/// <summary>
/// Knows the home of the view: where the player has put it. The game shows new land at once, and things that have come to the board
/// out of sight as soon as the hand rests. After one more rest the view is home again, to the pixel. Home itself moves only for land
/// that cannot be seen from there.
/// </summary>
public sealed class HomeSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>Seconds in which neither hand nor view moves. Nobody wants the ground to move between two taps, not even slow ones.</summary>
    private const float Patience = 2.5f;

    private readonly GameContext gameContext = contexts.game;
    private readonly ICollector<GameEntity> opening = contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.LockedLand, GameMatcher.Unlockable));
    private readonly ICollector<GameEntity> landing = contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.MoveToPosition, GameMatcher.GridElement));
    private readonly ICollector<GameEntity> gliding = contexts.game.CreateCollector(GameMatcher.CameraTarget);
    private readonly List<GameEntity> arrivals = [];
    private Vector2 home;
    private Vector2 place;
    private bool isGliding;
    private float rest;

    /// <summary>Where the player was busy since the game has moved the view.</summary>
    private Vector2? workplace;

    public void Execute()
    {
        var lands = Take(opening);
        foreach (var thing in Take(landing))
        {
            if (thing is { hasMoveToPosition: true, moveToPosition.spawnAnimation: true })
                arrivals.Add(thing);
        }
        if (gameContext.cameraEntity is not { hasCameraBounds: true } camera)
        {
            arrivals.Clear();
            return;
        }
        Follow(camera);
        if (lands.Length > 0)
            Show(camera, lands);
        if (rest < Patience || Input.Fingers.Count > 0 || !gameContext.IsCameraFree() || SetCamera.IsShowing)
            return;
        if (arrivals.Count > 0)
            ShowArrivals(camera);
        else if (!place.IsAt(home))
            Return(camera);
    }

    private static GameEntity[] Take(ICollector<GameEntity> collector)
    {
        // Nothing comes in most frames, and those leave no garbage.
        GameEntity[] entities = collector.Count == 0 ? [] : [.. collector.GetEntities()];
        collector.Clear();
        return entities;
    }

    /// <summary>Where the view has come without a glide, the player has brought it.</summary>
    private void Follow(GameEntity camera)
    {
        var isMoved = place != (Vector2)camera.position.value;
        var isShown = isGliding || gliding.Count > 0;
        gliding.Clear();
        isGliding = camera.hasCameraTarget;
        // What is carried may still fly back, and the view with it.
        if (isMoved && !isShown && gameContext.isPickUp)
            return;
        place = camera.position.value;
        if (isMoved && !isShown)
            home = place;
        if (isMoved || place.IsAt(home))
            workplace = null;
        // Nobody works on while a house is being built, so those touches do not count.
        var isBusy = Input.Fingers.Count > 0 && !camera.hasCameraLocked;
        if (isBusy && !Input.Fingers[0].IsOverScreens)
            workplace = WorldCamera.Main!.ScreenToWorld(Input.Fingers[0].Position);
        rest = isMoved || isBusy || UIManager.Instance!.HasActivePopup ? 0 : rest + Time.DeltaTime;
    }

    private void Show(GameEntity camera, GameEntity[] lands)
    {
        var cells = lands.SelectMany(land => gameContext.GetEntitiesWithLockedTile(land.lockedLand.index)).Select(static tile => tile.gridElement.AreaInWorld()).ToArray();
        if (cells.Length == 0)
            return;
        rest = 0;
        var isIsle = Array.TrueForAll(lands, static land => land.hasPremiumLand);
        camera.Glide(_ =>
        {
            home = isIsle ? home : camera.FindHome(gameContext.CellsToSee, home);
            return camera.CountHidden(cells, home) == 0 ? home : camera.FindPlace(Rect.Around(cells), home);
        });
    }

    private void ShowArrivals(GameEntity camera)
    {
        var places = arrivals.Where(static thing => thing is { IsEnabled: true, isDestroyed: false, hasGridElement: true })
            .Select(static thing => thing.gridElement.AreaInWorld())
            // What lies behind a card of a wide window is seen well enough to leave the ground alone.
            .Where(static area => !Screen.IsWide || !WorldCamera.Main!.View.Contains(area.Center)).ToArray();
        arrivals.Clear();
        if (places.Length == 0)
            return;
        // What the player works with stays in sight as well.
        var tool = gameContext.selectedCampObjectEntity is { hasGridElement: true } selected ? selected.gridElement.AreaInWorld() : places[0];
        camera.Reveal(Rect.Around([.. places, tool]));
    }

    /// <summary>Whoever has found work that cannot be seen from home stays there.</summary>
    private void Return(GameEntity camera)
    {
        if (workplace is { } work && camera.FindWay(Rect.FromCenter(work, Vector2.One * EntityService.TileSize), home) != Vector2.Zero)
            home = place;
        else
            camera.Glide(_ => home);
    }
}
