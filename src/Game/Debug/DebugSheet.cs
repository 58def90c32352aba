namespace Quorvel.Pinegrove;

/// <summary>
/// The dark sheet on which the developers' tools stand, above everything that belongs to the game. Only one is open at a time.
/// </summary>
public sealed class DebugSheet : Behaviour
{
    public const int Order = 900;

    public static readonly TextLook Text = new(38, Color.FromHex("f3dfc0"));
    public static readonly TextLook Heading = Text with { Size = 29, Color = Bright };
    public static readonly Color Dim = Color.FromHex("b3977c");
    public static readonly Color Danger = Color.FromHex("ff9a94");

    private static readonly PerRun<HashSet<DebugSheet>> open = new(static () => []);
    private SceneObject container = null!;

    public static Color Bright => Color.FromHex("ffe27a");

    /// <summary>Keys are meant for the tools then, not for the game.</summary>
    public static bool IsAnyOpen => open.Value.Count > 0;

    public Button CloseButton { get; private set; } = null!;

    /// <summary>Buttons beside the title, from the right.</summary>
    public SceneObject Head { get; private set; } = null!;

    public SceneObject Body { get; private set; } = null!;

    public string title = "";

    public override void Build()
    {
        const float headHeight = 147;
        SceneObject.Add<Canvas>().Order = Order;
        SceneObject.Add<CanvasGroup>();
        Kit.Curtain(SceneObject).Alpha = 0.45f;
        container = Kit.Box(SceneObject, "Container");
        container.Rect.Stretch();
        container.Add<WideWindowScale>();
        var sheet = Kit.Framed(container, Frame.DarkSheet, default, "Sheet").SceneObject;
        sheet.Rect.Stretch(24, 24, 24, 24);

        var head = Kit.Box(sheet, "Head");
        head.Rect.AnchorMin = new Vector2(0, 1);
        head.Rect.AnchorMax = Vector2.One;
        head.Rect.Pivot = new Vector2(0.5f, 1);
        head.Rect.SizeDelta = new Vector2(-80, headHeight);
        Kit.Text(head, Text with { Size = 42 }, title, TextAlign.Left, "Title").Rect.Stretch(left: 20);
        Head = Kit.Box(head, "Buttons");
        Head.Rect.Stretch();
        Head.Add<StackLayout>(static row =>
        {
            row.Spacing = 22;
            row.Align = TextAlign.Right;
            row.Reversed = true;
        });
        CloseButton = Button(Head, "Close", new Vector2(152, 88)).Button;

        Body = Kit.Box(sheet, "Body");
        Body.Rect.Stretch(left: 40, bottom: 48, right: 40, top: headHeight);
    }

    /// <summary>A thin line along the upper edge of its parent.</summary>
    public static void Line(SceneObject parent)
    {
        var line = Kit.Box(parent, "Line");
        line.Add<Image>(static image => (image.Color, image.RaycastTarget) = (Color.FromHex("6b3f28"), false));
        line.Rect.AnchorMin = new Vector2(0, 1);
        line.Rect.AnchorMax = Vector2.One;
        line.Rect.SizeDelta = new Vector2(0, 3);
    }

    public static TextButton Button(SceneObject parent, string text, Vector2 size)
    {
        var image = Kit.Framed(parent, Frame.DarkButton, size, "Button");
        var label = Kit.Text(image.SceneObject, Text with { Size = 32 }, text);
        label.Rect.Stretch(left: 16, bottom: 12, right: 16, top: 4);
        var button = Kit.Pressable(image.SceneObject);
        button.SceneObject.Need<QuorvelButton>().clickAudioId = "";
        return new TextButton(button, image, label);
    }

    public static TextField Field(SceneObject parent, Vector2 size)
    {
        var field = Kit.Field(parent, size, frame: Frame.DarkField, look: Text with { Size = 36, Color = Bright });
        (field.Label!.Font, field.Label.Bold) = (Label.FixedWidth, false);
        return field;
    }

    protected override void OnEnabled()
    {
        const float seconds = 0.14f;
        foreach (var other in open.Value.ToArray())
            other.CloseButton.Click();
        open.Value.Add(this);
        var group = SceneObject.Need<CanvasGroup>();
        group.Alpha = 0;
        container.Rect.AnchoredPosition = new Vector2(0, -30);
        Tween.Alpha(group, 1, seconds).Unscaled();
        Tween.MoveAnchored(container, Vector2.Zero, seconds).Ease(Easing.Functions.QuadraticEaseOut).Unscaled();
    }

    protected override void OnDisabled() => open.Value.Remove(this);
}
