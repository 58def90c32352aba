namespace Quorvel.Pinegrove;

/// <summary>The one thing of a task that hands over what is there: large when that is all, small for a part.</summary>
public sealed class UIGiveButton : Behaviour
{
    /// <summary>So far around it a touch counts as well. What lies beside it leads elsewhere.</summary>
    private const float Margin = 26;

    private Image frame = null!;
    private Label label = null!;
    private CanvasGroup look = null!;

    public Button Button { get; private set; } = null!;

    /// <param name="wishes">Its place is counted from the middle of their lower edge.</param>
    public static UIGiveButton Build(SceneObject wishes)
    {
        var hand = Kit.Box(wishes, "Hand");
        hand.Rect.CenterAt(new Vector2(0.5f, 0));
        hand.Add<LayoutElement>(static element => element.Ignore = true);
        hand.Add<CanvasGroup>();
        var frame = Kit.Framed(hand, Frame.GreenButton, default, "Give");
        frame.Rect.CenterAt(new Vector2(0.5f, 0));
        frame.SceneObject.Add<LayoutElement>(static element => element.Ignore = true);
        var label = Kit.Text(frame.SceneObject, TextLook.ButtonText, "Give");
        label.Wrap = false;
        var touch = Kit.Box(frame.SceneObject, "Touch");
        touch.Rect.Stretch(left: -Margin, bottom: -Margin, right: -Margin, top: -Margin / 2);
        touch.Add<Image>(static image => image.Color = Color.Clear);
        Kit.Breathe(frame.SceneObject);
        var button = Kit.Pressable(frame.SceneObject);
        return frame.SceneObject.Add<UIGiveButton>(give =>
        {
            give.frame = frame;
            give.label = label;
            give.look = frame.SceneObject.Add<CanvasGroup>();
            give.Button = button;
        });
    }

    /// <summary>Small and pale until all is there; a part it hands over, too.</summary>
    public void Show(bool isReady, Vector2 size, Vector2 place)
    {
        Tween.CancelAll(SceneObject, complete: true);
        (Frame.GreenButton with { Scale = MathF.Min(Frame.GreenButton.Scale, size.y / 82) }).ApplyTo(frame);
        look.Alpha = isReady ? 1 : 0.7f;
        label.FontSize = isReady ? TextLook.ButtonText.Size : size.y * 0.52f;
        label.Rect.Stretch(left: 10, bottom: size.y * 0.16f, right: 10, top: size.y * 0.06f);
        Rect.SizeDelta = size;
        Rect.AnchoredPosition = place;
    }
}
