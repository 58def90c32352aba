namespace Quorvel.Pinegrove;

/// <summary>Moves and zooms the view: by the player's fingers first, then by the game.</summary>
public sealed class CameraSystems : Feature
{
    public CameraSystems(Contexts contexts) : base("CameraSystems")
    {
        Add(new InitializeCameraSystem(contexts));
        Add(new CameraDraggingSystem(contexts));
        Add(new CameraPinchSystem(contexts));
        Add(new CameraBoundsSystem(contexts));
        Add(new CameraSizeSystem(contexts));
        Add(new CameraTargetSystem(contexts));
        Add(new CameraPanningSystem(contexts));
    }
}
