namespace Quorvel.Pinegrove;

/// <summary>An answer that the player can give.</summary>
public sealed class UIDialogueChoice : Behaviour
{
    private const float PopTime = 0.2f;

    /// <summary>Seconds between one answer and the next.</summary>
    private const float Delay = 0.07f;

    private static readonly Curve Pop = new((0, 0.8f), (0.6f, 1.03f), (1, 1));

    private Action? onSelected;

    public Button button = null!;
    public Label text = null!;

    public override void Build()
    {
        Frame.OrangeButton.ApplyTo(SceneObject.Add<Image>());
        text = Kit.Text(SceneObject, TextLook.ButtonText);
        text.Rect.Stretch(left: 40, bottom: 22, right: 40, top: 8);
        button = Kit.Pressable(SceneObject);
        SceneObject.Add<ButtonRest>();
    }

    public void Set(string text, Action? onSelected)
    {
        this.text.Text = text;
        this.onSelected = onSelected;
    }

    /// <summary>Pops up after the answers above it.</summary>
    public void Reveal(int index)
    {
        SceneObject.SetActive(true);
        SceneObject.Need<ButtonRest>().ForTapping(ButtonRest.Answer); // many tap from page to page, and each question is a new one
        Transform.LocalScale = Vector3.Zero;
        Tween.Value(0, 1, PopTime, t => Transform.LocalScale = Vector3.One * Pop.At(t), SceneObject).Delay(index * Delay);
    }

    protected override void OnAwake() => button.Clicked += () => onSelected?.Invoke();
}
