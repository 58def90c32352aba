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
        button.WantsNewHand = true; // whoever taps from page to page has not read the question
        SceneObject.Add<CanvasGroup>();
    }

    public void Set(string text, Action? onSelected)
    {
        this.text.Text = text;
        this.onSelected = onSelected;
    }

    /// <summary>Pops up after the answers above it, and takes presses when it is there.</summary>
    public void Reveal(int index)
    {
        SceneObject.SetActive(true);
        var group = SceneObject.Need<CanvasGroup>();
        Show(0);
        Tween.Value(0, 1, PopTime, Show, SceneObject).Delay(index * Delay);

        void Show(float t)
        {
            (group.Alpha, group.Interactable) = (t, t >= 1);
            Transform.LocalScale = Vector3.One * Pop.At(t);
        }
    }

    protected override void OnAwake() => button.Clicked += () => onSelected?.Invoke();
}
