namespace Quorvel.Pinegrove;

/// <summary>Glides the camera to its target. The player cannot move the view meanwhile.</summary>
public sealed class CameraTargetSystem(Contexts contexts) : IExecuteSystem
{
    private readonly GameContext gameContext = contexts.game;
    private readonly ICollector<GameEntity> collector = contexts.game.CreateCollector(GameMatcher.CameraTarget);
    private bool isMoving;
    private float currentDuration;
    private Vector2 startPosition;
    private float startZoom;

    public void Execute()
    {
        if (gameContext.cameraEntity is not { } camera)
            return;
        if (collector.Count > 0)
        {
            collector.Clear();
            currentDuration = 0;
            startPosition = camera.position.value;
            startZoom = camera.GetZoom();
        }
        HoldLock(camera.hasCameraTarget);
        if (!camera.hasCameraTarget)
            return;
        Advance(camera, camera.cameraTarget);
        HoldLock(camera.hasCameraTarget);
    }

    private void HoldLock(bool hold)
    {
        if (hold == isMoving)
            return;
        isMoving = hold;
        if (hold)
            gameContext.LockCamera();
        else
            gameContext.UnlockCamera();
    }

    private void Advance(GameEntity camera, CameraTargetComponent target)
    {
        currentDuration += Time.DeltaTime;
        // Curves go on beyond their end, so a slow frame must not take the last step by them.
        if (currentDuration >= target.duration)
        {
            camera.Show(target.position, target.zoom);
            camera.RemoveCameraTarget();
            return;
        }

        var progress = Easing.Interpolate(currentDuration / target.duration, target.easing);
        camera.Show(startPosition + (target.position - startPosition) * progress, startZoom + (target.zoom - startZoom) * progress);
    }
}
