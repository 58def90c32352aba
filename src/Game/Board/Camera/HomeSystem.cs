namespace Quorvel.Pinegrove;

/// <summary>
/// Shows land that opens out of sight, and brings the view home from whatever the game has shown. Otherwise the view stays where the
/// player has put it. Home itself hardly ever moves, and when it does, then for the next land as well, so that this can open without
/// another move. Whoever taps on before the land is in sight sees it when the hand rests. With land that the player has bought the view
/// stays, as there is a treasure to look at.
/// </summary>
public sealed class HomeSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>Seconds without a finger or a popup after which the view may move again.</summary>
    private const float Calm = 1.5f;

    /// <summary>Seconds without a move of the hand, after which the view may return.</summary>
    private const float Stillness = 0.5f;

    private readonly GameContext gameContext = contexts.game;
    private readonly ICollector<GameEntity> opening = contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.LockedLand, GameMatcher.Unlockable));
    private readonly Workplace work = new(contexts.game);
    private float rest;

    /// <summary>A hand that moves may be on its way to what is shown, so the view returns only when it rests.</summary>
    private readonly RestingHand hand = new();

    /// <summary>Cells of new land that the player has still to be shown, and for how long nothing has happened since.</summary>
    private Rect[] unseen = [];
    private bool isForSale;
    private float calm;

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
            unseen = [];
            return;
        }
        if (lands.Length > 0)
        {
            isForSale = Array.TrueForAll(lands, static land => land.hasPremiumLand);
            unseen = lands.SelectMany(land => gameContext.GetEntitiesWithLockedTile(land.lockedLand.index)).AreasInWorld();
            if (!CameraExtensions.IsHandOnBoard)
                Show(camera);
        }
        if (controller.Glimpse is { } glimpse)
            GoOn(camera, controller, glimpse);
        else if (unseen.Length > 0)
            AwaitCalm(camera);
    }

    private void AwaitCalm(GameEntity camera)
    {
        calm = Input.Fingers.Count > 0 || !gameContext.IsCameraFree() || UIManager.Instance!.HasActivePopup ? 0 : calm + Time.DeltaTime;
        if (calm < Calm)
            return;
        calm = 0;
        Show(camera);
    }

    private void Show(GameEntity camera)
    {
        var home = camera.FindPlayersPlace();
        Rect[] cells = isForSale ? unseen : [.. unseen, .. LandSignSystem.FindNext().AreasInWorld()];
        if (camera.CountHidden(cells, home) > 0)
        {
            camera.StepBack(() =>
            {
                if (!isForSale)
                    home = FindHome(camera, unseen, home);
                var goal = FindGoal(camera, cells, home);
                return (goal, isForSale ? goal : home);
            });
        }
        if (!camera.hasCameraTarget)
            unseen = [];
    }

    /// <summary>From there the new land is seen, and the next one too if there is room for both.</summary>
    private Vector2 FindGoal(GameEntity camera, Rect[] withNext, Vector2 home)
    {
        Vector2[] places = [home, camera.FindPlace(Rect.Around(withNext), home), camera.FindPlace(Rect.Around(unseen), home)];
        return places.MinBy(place => (camera.CountHidden(unseen, place), camera.CountHidden(withNext, place)));
    }

    /// <summary>
    /// Another home is worth the player's looking around again when all of the camp is seen from there, or nothing of the land from here.
    /// Else the view stays with the land as far as the work allows.
    /// </summary>
    private Vector2 FindHome(GameEntity camera, Rect[] land, Vector2 home)
    {
        var camp = gameContext.CellsToSee;
        var better = camera.FindHome(camp, home);
        if (camera.CountHidden(camp, better) > 0 && camera.CountHidden(land, home) < land.Length)
            better = camera.FindPlace(Rect.Around(land), home);
        return work.GoTowards(camera, better, home);
    }

    private void GoOn(GameEntity camera, CameraController controller, Glimpse glimpse)
    {
        hand.Watch();
        if (camera.hasCameraTarget || gameContext.hasFocus || UIManager.Instance!.HasActivePopup)
        {
            rest = 0;
            return;
        }
        unseen = [];
        rest += Time.DeltaTime;
        // Whoever has moved the view since then knows where it should be.
        var isMoved = !glimpse.Goal.IsAt(camera.position.value);
        if (!isMoved && (rest < glimpse.Rest || hand.Seconds < Stillness))
            return;
        if (isMoved || glimpse.Goal.IsAt(glimpse.Home))
            controller.Glimpse = null;
        else
            camera.Glimpse(glimpse.Home, glimpse.Home);
    }
}
