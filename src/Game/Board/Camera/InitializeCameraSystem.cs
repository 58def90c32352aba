namespace Quorvel.Pinegrove;

/// <summary>Makes the camera's entity, and fits the view to the window whenever it takes another shape.</summary>
public sealed class InitializeCameraSystem(Contexts contexts) : IInitializeSystem, IExecuteSystem
{
    /// <summary>A wide window is low, so there the camera stands nearer: as near as it can see the whole camp beside the cards.</summary>
    private const float Nearest = 0.8f, Farthest = 0.95f;

    /// <summary>How far the camp reaches from the fire, in world units.</summary>
    private const float West = 13.2f, East = 12;

    /// <summary>Width to height of the widest window that shows more than others. The country around the boards reaches no farther.</summary>
    private const float WidestShape = 4.2f;

    private readonly GameContext gameContext = contexts.game;
    private Vector2 fittedScreen;

    private static float Size
    {
        get
        {
            const float usual = Constants.Camera.CAMERA_DEFAULT_SIZE;
            if (!Screen.IsWide)
                return usual;
            var needed = (West + East) * Screen.Height / (Screen.Width - TasksPanel.WidthOfColumn) / (2 * Constants.Game.ZOOM);
            return Math.Clamp(needed, usual * Nearest, usual * Farthest) * MathF.Min(1, WidestShape / (Screen.Width / Screen.Height));
        }
    }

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
        Fit(camera);
    }

    public void Execute()
    {
        if (Screen.Size == fittedScreen)
            return;
        var camera = gameContext.cameraEntity!;
        camera.ReplaceOrthographic(Size, camera.orthographic.zoom, Multiplier);
        Fit(camera.camera.comp);
        camera.MoveBy(Vector2.Zero, isFlex: false);
    }

    /// <summary>Beside the cards the view's middle is that of the room which they leave, unless the camp is clear of them anyway.</summary>
    private void Fit(WorldCamera camera)
    {
        fittedScreen = Screen.Size;
        var cards = Screen.IsWide ? TasksPanel.WidthOfColumn : 0;
        var unit = Screen.Height / (2 * Size * Constants.Game.ZOOM);
        var middle = (cards + (West - East) * unit) / 2;
        camera.Shift = new Vector2(Screen.IsWide ? Math.Clamp(cards + West * unit - Screen.Width / 2, 0, middle) : 0, 0);
    }
}
