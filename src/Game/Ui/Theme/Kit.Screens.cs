namespace Quorvel.Pinegrove;

public static partial class Kit
{
    /// The usual frame of a popup on the popup's own object, with the way in which all popups come and go.
    public static PopupFrame PopupScreen(SceneObject screen, string? title, Vector2 size, bool closes = true)
    {
        var glow = Icon(screen, "glow-soft", size.x * 1.5f);
        glow.Color = Palette.Glow.WithAlpha(0.45f);
        glow.Rect.AnchoredPosition = new Vector2(0, size.y / 2);
        var frame = Popup(screen, title, size, closes);
        screen.Add<FadeTransition>(static fade => (fade.InDuration, fade.OutDuration) = (0.12f, 0.14f));
        frame.Panel.SceneObject.Add<ScaleTransition>(static scale =>
        {
            scale.InStartScale = scale.OutEndScale = Vector2.One * 0.7f;
            (scale.InDuration, scale.OutDuration) = (0.28f, 0.14f);
        });
        return frame;
    }
}
