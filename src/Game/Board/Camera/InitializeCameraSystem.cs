namespace Quorvel.Pinegrove;

/// <summary>Makes the camera's entity, and fits the view to the window whenever it takes another shape.</summary>
public sealed class InitializeCameraSystem(Contexts contexts) : IInitializeSystem, IExecuteSystem
{
    /// <summary>A wide window has room at the sides and is low, so there the view is nearer and cells stay large.</summary>
    private const float SizeInWideWindow = 0.84f;

    private readonly GameContext gameContext = contexts.game;
    private Vector2 fittedScreen;
    private Vector2 aside;
    private float sceneSize;

    private float Size => sceneSize * (Screen.IsWide ? SizeInWideWindow : 1);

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
        sceneSize = camera.Size;
        entity.AddOrthographic(Size, 1, Multiplier);
        entity.AddCameraPosition(Constants.Camera.DEFAULT_POSITION, false);
        fittedScreen = Screen.Size;
        aside = entity.GetAside();
    }

    public void Execute()
    {
        var camera = gameContext.cameraEntity!;
        var former = aside;
        if (Screen.Size == fittedScreen)
        {
            aside = camera.GetAside(); // another stage has its own, and begins where it should
            return;
        }
        fittedScreen = Screen.Size;
        camera.ReplaceOrthographic(Size, camera.orthographic.zoom, Multiplier);
        aside = camera.GetAside();
        camera.ReplaceCameraPosition(camera.ToWholeRows((Vector2)camera.position.value + aside - former), false);
    }
}
