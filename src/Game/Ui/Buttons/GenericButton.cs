namespace Quorvel.Pinegrove;

/// <summary>A button whose text, ground and effect are decided when it is shown.</summary>
public sealed class GenericButton : Behaviour
{
    private Action? clickAction;

    public Button button = null!;
    public Image image = null!;
    public Label text = null!;

    public override void Build()
    {
        (button, image, text) = Kit.Button(SceneObject, ButtonColor.Blue, "", new Vector2(340, 130));
        image.Rect.Stretch();
        SceneObject.Add<ButtonRest>(static rest => rest.isUnasked = true);
    }

    public void Set(string text, Action? action, Sprite? sprite)
    {
        this.text.Text = text;
        clickAction = action;
        image.Sprite = sprite;
    }

    public void Clear() => clickAction = null;

    protected override void OnAwake() => button.Clicked += () =>
    {
        clickAction?.Invoke();
        AnalyticsUtils.SendUIEvent("generic", nameof(GenericButton));
    };
}
