namespace Quorvel.Pinegrove;

/// <summary>
/// The one thing of a task that hands over what is there. It hangs over the lower edge: large when that is all, smaller with a count for a
/// part, and at rest when nothing is there.
/// </summary>
public sealed class UIGiveButton : Behaviour
{
    /// <summary>What is seen. It can swell while the button breathes.</summary>
    private SceneObject body = null!;
    private Image frame = null!;
    private Label label = null!;
    private PulsatingAnimation pulse = null!;
    private Vector2 size;
    private int offered;

    public Button Button { get; private set; } = null!;

    public ButtonRest Rest { get; private set; } = null!;

    /// <param name="size">When all is there.</param>
    public static UIGiveButton Build(SceneObject task, Vector2 size)
    {
        var button = Kit.Box(task, "Give", size);
        button.Rect.CenterAt(new Vector2(0.5f, 0));
        return button.Add<UIGiveButton>();
    }

    public override void Build()
    {
        size = Rect.SizeDelta;
        body = Kit.Box(SceneObject, "Body");
        body.Rect.Stretch();
        frame = body.Add<Image>(Frame.GreenButton.ApplyTo);
        label = Kit.Text(body, TextLook.ButtonText);
        label.Wrap = false;
        pulse = Motion.Breathe(SceneObject);
        Button = Kit.Pressable(SceneObject);
        Rest = SceneObject.Add<ButtonRest>();
    }

    public void Show(int there, int wanted)
    {
        if (there > offered)
            Rest.ForTapping(ButtonRest.Price);
        offered = there;
        pulse.Enabled = there == wanted;
        var (text, share) = there == wanted ? ("Give", Vector2.One)
            : there > 0 ? ($"Give {there} of {wanted}", new Vector2(1, 0.72f))
            : ("Give", new Vector2(0.62f, 0.62f));
        var look = there > 0 || wanted == 0 ? Frame.GreenButton : Frame.GreyButton;
        Rect.SizeDelta = size * share;
        // It grows upwards, and hangs no lower than what it hangs from allows.
        Rect.AnchoredPosition = new Vector2(0, size.y * (share.y - 0.5f) / 2);
        (look with { Scale = look.Scale * MathF.Min(1, Rect.SizeDelta.y / 82), Corner = 32 }).ApplyTo(frame);
        (there > 0 || wanted == 0 ? TextLook.ButtonText : TextLook.RestingButtonText).ApplyTo(label);
        label.FontSize = MathF.Min(TextLook.ButtonText.Size, Rect.SizeDelta.y * 0.56f);
        label.Text = text;
        label.Rect.Stretch(left: 10, bottom: Rect.SizeDelta.y * 0.16f, right: 10, top: Rect.SizeDelta.y * 0.06f);
    }

    /// <summary>Only the button's picture swells: a finger on its way finds it where it was.</summary>
    public void PointOut() => Motion.Nudge(body);
}
