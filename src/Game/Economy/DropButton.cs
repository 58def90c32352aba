namespace Quorvel.Pinegrove;

/// <summary>
/// A button of the head-up display that board objects can be dropped on. On the board an entity stands for it, which knows
/// where the button is seen, also while panels move and windows change.
/// </summary>
public abstract class DropButton : Behaviour, IWidget
{
    private Vector2? place;

    public Button button = null!;

    /// <summary>The picture on it.</summary>
    public SceneObject icon = null!;
    public ButtonTooltip tooltip = null!;

    protected GameEntity gameEntity = null!;

    protected Contexts Contexts { get; } = Contexts.sharedInstance;

    public virtual void OnInitialize()
    {
        gameEntity = Contexts.game.CreateEntity();
        SceneObject.Entity = gameEntity;
        FollowScreen();
    }

    public virtual void OnAppear(IScreen screen) { }

    public virtual void OnDisappear(IScreen screen) { }

    protected abstract void SetPlace(Vector2 screenPoint);

    protected override void OnFrame() => FollowScreen();

    protected override void OnDestroyed()
    {
        SceneObject.Entity = null;
        if (gameEntity is { IsEnabled: true })
            gameEntity.Destroy();
    }

    private void FollowScreen()
    {
        var point = Rect.LocalToScreen(Vector2.Zero);
        if (point == place)
            return;
        place = point;
        SetPlace(point);
    }
}
