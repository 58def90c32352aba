namespace Quorvel.Pinegrove;

/// <summary>
/// When the player has moved the view of a tall window and lets it rest, it settles where neither rail nor shelf cuts through a
/// row. What the game shows stays where it was meant to be.
/// </summary>
public sealed class WholeRowsSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>The share of the way that is left after a second, as a power of e.</summary>
    private const float Speed = 12;
    private const float Near = 0.004f;

    private readonly GameContext gameContext = contexts.game;
    private Vector3 lastPlace;
    private bool isLeftByPlayer;

    public void Execute()
    {
        if (gameContext.cameraEntity is not { hasCameraBounds: true, hasCameraLocked: false } camera || Screen.IsWide)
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
        // Beyond the edge of the stage the view has been stretched, and has nothing to settle on.
        if (!isLeftByPlayer || !isResting || CameraBoundsSystem.CheckBounds(camera, isFlex: false, place) != place)
            return;
        var way = FindGoal(camera, place) - place.y;
        isLeftByPlayer = way != 0;
        if (way == 0)
            return;
        var step = MathF.Abs(way) < Near ? way : way * (1 - MathF.Exp(-Speed * Time.DeltaTime));
        lastPlace = place with { y = place.y + step };
        camera.ReplacePosition(lastPlace);
        camera.ReplaceCameraPosition(lastPlace, false);
    }

    /// <summary>The nearest height with whole rows that lies within the stage.</summary>
    private static float FindGoal(GameEntity camera, Vector3 place)
    {
        var goal = camera.ToWholeRows(place);
        var beyond = goal.y - CameraBoundsSystem.CheckBounds(camera, isFlex: false, goal).y;
        return goal.y - MathF.Sign(beyond) * EntityService.TileSize;
    }
}
