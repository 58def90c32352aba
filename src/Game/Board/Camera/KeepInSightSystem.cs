namespace Quorvel.Pinegrove;

/// <summary>
/// As soon as the hand rests, the view turns to things that have come to the board out of sight. From a land that has just been
/// shown it returns to where most of the camp is seen.
/// </summary>
public sealed class KeepInSightSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>Seconds without a touch. Nobody wants the ground to move between two taps, not even slow ones.</summary>
    private const float Patience = 2.5f, PatienceForLand = 2;

    private readonly GameContext gameContext = contexts.game;
    private readonly ICollector<GameEntity> moving = contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.MoveToPosition, GameMatcher.GridElement));
    private readonly ICollector<GameEntity> opening = contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.LockedLand, GameMatcher.Unlockable));
    private readonly List<GameEntity> arrivals = [];
    private bool isLandNew;
    private float rest;

    public void Execute()
    {
        if (moving.Count > 0)
            arrivals.AddRange(moving.GetEntities().Where(static entity => entity is { hasMoveToPosition: true, moveToPosition.spawnAnimation: true }));
        moving.Clear();
        if (opening.Count > 0)
            (isLandNew, rest) = (true, 0);
        opening.Clear();
        if (arrivals.Count == 0 && !isLandNew)
            return;
        if (gameContext.cameraEntity is not { hasCameraBounds: true } camera)
        {
            Forget();
            return;
        }
        rest = Input.Fingers.Count == 0 && gameContext.IsCameraFree() && !UIManager.Instance!.HasActivePopup ? rest + Time.DeltaTime : 0;
        if (rest < (isLandNew ? PatienceForLand : Patience))
            return;
        var places = arrivals.Where(static thing => thing is { IsEnabled: true, isDestroyed: false, hasGridElement: true })
            .Select(static thing => thing.gridElement.AreaInWorld())
            // What lies behind a card of a wide window is seen well enough to leave the ground alone.
            .Where(static area => !Screen.IsWide || !WorldCamera.Main!.View.Contains(area.Center)).ToArray();
        if (isLandNew)
            camera.RevealMost(gameContext.OpenCells);
        if (places.Length > 0)
        {
            // What the player works with stays in sight as well.
            var tool = gameContext.selectedCampObjectEntity is { hasGridElement: true } selected ? selected.gridElement.AreaInWorld() : places[0];
            camera.Reveal(Rect.Around([.. places, tool]));
        }
        Forget();
    }

    private void Forget()
    {
        arrivals.Clear();
        isLandNew = false;
        rest = 0;
    }
}
