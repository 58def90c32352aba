namespace Quorvel.Pinegrove;

/// <summary>Shows a place on the board for a while and returns. Input and screens rest meanwhile. Nothing shows it yet.</summary>
public sealed class FocusSystem(Contexts contexts, UIManager screens) : IExecuteSystem
{
    private const float MoveTime = 0.75f;
    private const float ReturnTime = 0.5f;

    private readonly GameContext gameContext = contexts.game;
    private readonly InputContext inputContext = contexts.input;
    private State state;
    private Vector3 lastPosition;
    private float lastZoom;

    private enum State
    {
        None = 0,
        Focusing = 1,
        Waiting = 2,
        Unfocusing = 3,
    }

    public void Execute()
    {
        var camera = gameContext.cameraEntity!;
        if (state == State.None)
        {
            if (gameContext.focusEntity is { } request)
                Begin(camera, request.focus);
        }
        else if (!camera.hasCameraBounds)
        {
            // The stage has been left, and with it whatever was to be shown.
            End();
        }
        else if (state == State.Waiting)
        {
            Wait(camera);
        }
        else if (!camera.hasCameraTarget)
        {
            if (state == State.Focusing)
                state = State.Waiting;
            else
                End();
        }
    }

    private void Begin(GameEntity camera, FocusComponent focus)
    {
        inputContext.isInputDisabled = true;
        screens.DisableMainCanvas();
        lastPosition = camera.position.value;
        lastZoom = camera.GetZoom();
        Move(camera, focus.position, focus.zoom, MoveTime);
        state = State.Focusing;
    }

    private void Wait(GameEntity camera)
    {
        if (gameContext.focusEntity is { } request)
        {
            request.focus.duration -= Time.DeltaTime;
            if (request.focus.duration > 0)
                return;
            request.Destroy();
        }
        Move(camera, lastPosition, lastZoom, ReturnTime);
        state = State.Unfocusing;
    }

    private void End()
    {
        gameContext.focusEntity?.Destroy();
        screens.EnableMainCanvas();
        inputContext.isInputDisabled = false;
        state = State.None;
    }

    /// <summary>Not held to the stage: the view is back before the player can pull at it.</summary>
    private static void Move(GameEntity camera, Vector2 position, float zoom, float time) =>
        camera.ReplaceCameraTarget(position, zoom, time, Easing.Functions.QuarticEaseOut);
}
