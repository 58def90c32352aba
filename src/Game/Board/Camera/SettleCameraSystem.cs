namespace Quorvel.Pinegrove;

/// <summary>
/// When the player has moved the view and lets it go, it comes to rest where there is land between the panels and not only forest, and
/// where neither rail nor shelf cuts through a row. It keeps its pace on the way, so that pull, glide and rest are one motion. What
/// the game shows stays where it was meant to be.
/// </summary>
public sealed class SettleCameraSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>How hard the place pulls, per second. It pulls as a spring does that never swings beyond.</summary>
    private const float Strength = 18;

    /// <summary>Units per second at which a glide ends and this takes over.</summary>
    private const float HighestPace = 3;
    private const float Near = 0.01f, Slow = 0.5f;

    /// <summary>Around a cell of the board so much stays in sight: three cells to each side.</summary>
    private static readonly Vector2 LeastLand = Vector2.One * (7 * EntityService.TileSize);

    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> land = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Position));
    private Vector2 lastPlace;
    private Vector2 pace;
    private Vector2? goal;
    private bool isLeftByPlayer;

    public void Execute()
    {
        if (gameContext.cameraEntity is not { hasCameraBounds: true, hasCameraLocked: false } camera)
        {
            isLeftByPlayer = false;
            return;
        }
        Vector2 place = camera.position.value;
        var step = place - lastPlace;
        lastPlace = place;
        if (Input.Fingers.Count > 0 || step != Vector2.Zero)
        {
            isLeftByPlayer |= Input.Fingers.Count > 0 && step != Vector2.Zero;
            pace = Vector2.Max(-Vector2.One * HighestPace, Vector2.Min(step / MathF.Max(Time.DeltaTime, 0.001f), Vector2.One * HighestPace));
            goal = null;
        }
        else if (isLeftByPlayer)
        {
            Approach(camera, goal ??= FindGoal(camera, place));
        }
    }

    private void Approach(GameEntity camera, Vector2 rest)
    {
        var way = lastPlace - rest;
        var change = (pace + way * Strength) * Time.DeltaTime;
        var left = MathF.Exp(-Strength * Time.DeltaTime);
        way = (way + change) * left;
        pace = (pace - change * Strength) * left;
        isLeftByPlayer = way.Length() > Near || pace.Length() > Slow;
        lastPlace = isLeftByPlayer ? rest + way : rest;
        var place = new Vector3(lastPlace.x, lastPlace.y, camera.position.value.z);
        if (place == camera.position.value)
            return;
        camera.ReplacePosition(place);
        camera.ReplaceCameraPosition(place, false);
    }

    private Vector2 FindGoal(GameEntity camera, Vector2 place)
    {
        var way = FindWayToLand(camera, place);
        if (way != Vector2.Zero)
            return camera.Fit(place + way);
        // Beyond the edge of the stage the view has been stretched, and has nothing else to settle on.
        return FitToStage(camera, place) != place ? place : camera.Fit(place + pace / Strength);
    }

    private Vector2 FindWayToLand(GameEntity camera, Vector2 place) => land.GetEntities()
        .Select(tile => camera.FindWay(Rect.FromCenter(tile.position.value, LeastLand), place))
        .DefaultIfEmpty().MinBy(static way => way.LengthSquared());

    private static Vector2 FitToStage(GameEntity camera, Vector2 place) => CameraBoundsSystem.CheckBounds(camera, isFlex: false, place);
}
