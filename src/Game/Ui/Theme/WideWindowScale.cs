namespace Quorvel.Pinegrove;

/// <summary>
/// The canvas always shows its full height, so a wide window shows everything small. This enlarges a whole screen there,
/// while it still fills the window.
/// </summary>
public sealed class WideWindowScale : Behaviour
{
    private const float Largest = 1.7f;

    /// <summary>A window up to this width is no wider than the screens need.</summary>
    private const float UsualWidth = 1600;

    /// <summary>For buttons that stand out of the body at its sides.</summary>
    private const float SideMargin = 50;

    /// <summary>How much larger panels are shown, which always fill the window. In a wide one all buttons keep their room on the shelf.</summary>
    public static float OfPanels => Screen.IsWide ? Math.Clamp(Screen.Width / CampPanel.WidthOfShelf, 1, Largest) : Of(0);

    /// <summary>How far a ribbon or a villager stands out of the body. It stays free above and below.</summary>
    public float Overhang { get; set; } = 100;

    /// <summary>What must not grow out of the window.</summary>
    public RectTransform? Body { get; set; }

    /// <summary>How much a body of this width can be enlarged, if it is low enough.</summary>
    public static float Of(float width) => Math.Clamp(Screen.Width / MathF.Max(UsualWidth, width + 2 * SideMargin), 1, Largest);

    protected override void OnEnabled()
    {
        Screen.Resized += Refresh;
        if (Body != null)
            Body.Resized += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        Screen.Resized -= Refresh;
        if (Body != null)
            Body.Resized -= Refresh;
    }

    private void Refresh()
    {
        var room = Body == null ? Largest : Screen.Height / (Body.Size.y + 2 * Overhang);
        var scale = MathF.Max(1, MathF.Min(Body == null ? OfPanels : Of(Body.Size.x), room));
        Rect.SizeDelta = Screen.Size * (1 / scale - 1);
        Transform.LocalScale = new Vector3(scale, scale, 1);
    }
}
