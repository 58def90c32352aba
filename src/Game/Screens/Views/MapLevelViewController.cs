namespace Quorvel.Pinegrove;

/// <summary>A button that leads from the map into a level. Nothing shows it yet.</summary>
public sealed class MapLevelViewController : BaseViewController
{
    private const float TransitionTime = 0.2f;

    public Button button = null!;
    public Label text = null!;

    public override void Show(GameEntity entity)
    {
        base.Show(entity);
        text.Text = "Level";
    }

    protected override void OnAwake() => button.Clicked += OnClicked;

    protected override void OnDestroyed() => button.Clicked -= OnClicked;

    private void OnClicked() =>
        gameEntity!.Context.ChangeStateWithTransition(GameState.Level, TransitionTime, null);
}
