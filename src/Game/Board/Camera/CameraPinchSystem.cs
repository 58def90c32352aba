namespace Quorvel.Pinegrove;

/// <summary>Zooms by two fingers, as far as the stage allows.</summary>
public sealed class CameraPinchSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    protected override bool Filter => gameContext.IsCameraFree();

    protected override void OnPinch(InputEntity input)
    {
        var camera = gameContext.cameraEntity!;
        var bounds = camera.cameraBounds;
        camera.SetZoom(Math.Clamp(camera.GetZoom() + input.fingerPinch.diff, bounds.minZoom, bounds.maxZoom));
    }
}
