namespace Quorvel.Pinegrove;

/// <summary>
/// When the player has moved the view and lets it rest, it settles where there is land between the panels and not only forest, and
/// where neither rail nor shelf cuts through a row. What the game shows stays where it was meant to be.
/// </summary>
public sealed class SettleCameraSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>The share of the way that is left after a second, as a power of e.</summary>
    private const float Speed = 20;
    private const float Near = 0.02f;

    /// <summary>Around a cell of the board so much stays in sight: three cells to each side.</summary>
    private static readonly Vector2 LeastLand = Vector2.One * (7 * EntityService.TileSize);

    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> land = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Position));
    private Vector3 lastPlace;
    private bool isLeftByPlayer;

    public void Execute()
    {
        if (gameContext.cameraEntity is not { hasCameraBounds: true, hasCameraLocked: false } camera)
        {
            isLeftByPlayer = false;
            return;
        }
        var place = camera.position.value;
        var isResting = place == lastPlace;
        lastPlace = place;
        if (Input.Fingers.Count > 0)
        {
            isLeftByPlayer |= !isResting;
            return;
        }
        if (!isLeftByPlayer || !isResting)
            return;
        var way = FindGoal(camera, place) - (Vector2)place;
        isLeftByPlayer = way != Vector2.Zero;
        if (!isLeftByPlayer)
            return;
        lastPlace = place + (Vector3)(way.Length() < Near ? way : way * (1 - MathF.Exp(-Speed * Time.DeltaTime)));
        camera.ReplacePosition(lastPlace);
        camera.ReplaceCameraPosition(lastPlace, false);
    }

    private Vector2 FindGoal(GameEntity camera, Vector2 place)
    {
        var goal = place + FindWayToLand(camera, place);
        // Beyond the edge of the stage the view has been stretched, and has nothing else to settle on.
        if (goal == place && FitToStage(camera, place) != place)
            return place;
        return camera.Fit(goal);
    }

    private Vector2 FindWayToLand(GameEntity camera, Vector2 place) => land.GetEntities()
        .Select(tile => camera.FindWay(Rect.FromCenter(tile.position.value, LeastLand), place))
        .DefaultIfEmpty().MinBy(static way => way.LengthSquared());

    private static Vector2 FitToStage(GameEntity camera, Vector2 place) => CameraBoundsSystem.CheckBounds(camera, isFlex: false, place);
}
