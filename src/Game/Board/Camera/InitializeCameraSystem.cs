namespace Quorvel.Pinegrove;

/// <summary>Makes the camera's entity, and fits the view to the window whenever it takes another shape.</summary>
public sealed class InitializeCameraSystem(Contexts contexts) : IInitializeSystem, IExecuteSystem
{
    /// <summary>A wide window is low, so there the camera stands nearer. In both whole rows lie between the panels.</summary>
    private const float NearnessInWideWindow = 0.8f;

    /// <summary>Width to height of the widest window that shows more than others. The country around the boards reaches no farther.</summary>
    private const float WidestShape = 4.2f;

    private readonly GameContext gameContext = contexts.game;
    private Vector2 fittedScreen;

    private static float Size => Constants.Camera.CAMERA_DEFAULT_SIZE
        * (Screen.IsWide ? NearnessInWideWindow * MathF.Min(1, WidestShape / (Screen.Width / Screen.Height)) : 1);

    /// <summary>Above 1 in windows narrower than the reference: there the view grows, so that its width stays.</summary>
    private static float Multiplier
    {
        get
        {
            var reference = Constants.Game.REFERENCE_RESOLUTION;
            return reference.x / reference.y / (Screen.Width / Screen.Height);
        }
    }

    public void Initialize()
    {
        var camera = WorldCamera.Main ?? throw new InvalidOperationException("Cannot find main camera!");
        var controller = camera.SceneObject.Add<CameraController>();
        var entity = gameContext.CreateEntity();
        entity.AddListeners(controller);
        camera.SceneObject.Entity = entity;
        entity.AddCamera(camera);
        entity.AddPosition(Constants.Camera.DEFAULT_POSITION);
        entity.AddView(controller);
        entity.AddOrthographic(Size, 1, Multiplier);
        entity.AddCameraPosition(Constants.Camera.DEFAULT_POSITION, false);
        fittedScreen = Screen.Size;
    }

    public void Execute()
    {
        if (Screen.Size == fittedScreen)
            return;
        fittedScreen = Screen.Size;
        var camera = gameContext.cameraEntity!;
        camera.ReplaceOrthographic(Size, camera.orthographic.zoom, Multiplier);
        camera.MoveBy(Vector2.Zero, isFlex: false);
    }
}
