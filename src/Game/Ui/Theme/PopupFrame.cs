namespace Quorvel.Pinegrove;

/// <summary>The frame of all popups: carved wood around parchment, a ribbon with the title, and a button that closes.</summary>
/// <param name="Panel">The frame itself; the body that pops in and out.</param>
/// <param name="Content">The parchment inside, where things go.</param>
/// <param name="Glow">The light behind its upper edge, where the frame has a screen of its own.</param>
public readonly record struct PopupFrame(Image Panel, SceneObject Content, Label? Title, Button? Close, Image? Glow = null)
{
    private static readonly Vector2 Foot = new(0.5f, 0);

    /// <param name="parent">As large as the screen.</param>
    /// <param name="title">Without a title there is no ribbon.</param>
    /// <param name="closes">False leaves out the close button.</param>
    public static PopupFrame Build(SceneObject parent, string? title, Vector2 size, bool closes = true)
    {
        var panel = Kit.Framed(parent, Frame.Panel, size, "Body");
        var content = Kit.Box(panel.SceneObject, "Content");
        content.Rect.Stretch(left: 62, bottom: 76, right: 62, top: title == null ? 64 : 130);
        Label? label = null;
        if (title != null)
        {
            (var ribbon, label) = Kit.Ribbon(panel.SceneObject, title, MathF.Min(size.x - 210, 652));
            ribbon.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -14));
        }
        Button? close = null;
        if (closes)
        {
            close = Kit.CloseButton(panel.SceneObject).Button;
            close.Rect.AnchorMin = close.Rect.AnchorMax = Vector2.One;
            close.Rect.AnchoredPosition = new Vector2(-38, -28);
            Kit.Box(parent, "Beside").Add<BesideWindow>(beside => beside.cross = close);
        }
        return new PopupFrame(panel, content, label, close);
    }

    /// <summary>The usual frame of a popup on the popup's own object, with the way in which all popups come and go.</summary>
    public static PopupFrame BuildScreen(SceneObject screen, string? title, Vector2 size, bool closes = true)
    {
        var glow = Kit.Icon(screen, "glow-soft", size.x * 1.5f);
        glow.Color = Palette.Glow.WithAlpha(0.45f);
        glow.Rect.AnchoredPosition = new Vector2(0, size.y / 2);
        var frame = Build(screen, title, size, closes);
        screen.Add<FadeTransition>(static fade =>
        {
            fade.InDuration = 0.05f;
            fade.OutDuration = Motion.WayOut;
            fade.OutEase = Easing.Functions.QuarticEaseOut;
        });
        frame.Panel.SceneObject.Add<ScaleTransition>(static scale =>
        {
            scale.InStartScale = Vector2.One * 0.9f;
            scale.InDuration = 0.28f;
            scale.OutEndScale = Vector2.One * 0.92f;
            scale.OutDuration = Motion.WayOut;
            scale.OutEase = Easing.Functions.QuarticEaseOut;
        });
        screen.Add<WideWindowScale>(scale => scale.Body = frame.Panel.Rect);
        return frame with { Glow = glow };
    }

    /// <summary>A villager who looks over the upper edge of a popup.</summary>
    public SceneObject Visitor(SceneObject screen, string villager, float size)
    {
        var face = Kit.Icon(Panel.SceneObject, Resources.LoadSprite($"actors@{villager}_portrait"), size, "Visitor");
        face.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, 42 + size / 2));
        face.SceneObject.SetAsFirstSibling();
        face.RaycastTarget = true; // a press on it is none beside the popup
        // Both together stand in the middle of the screen.
        var drop = size / 3;
        Panel.Rect.AnchoredPosition = new Vector2(0, -drop);
        screen.Need<WideWindowScale>().Overhang = size + 50 - drop;
        return face.SceneObject;
    }

    /// <summary>The button at the foot of a popup, which it closes.</summary>
    public TextButton FootButton(ButtonColor color, string text = "", float width = 420)
    {
        var button = Kit.Button(Content, color, text, new Vector2(width, 140));
        button.Image.Rect.PlaceAt(Foot, button.Image.Rect.SizeDelta, new Vector2(0, 4));
        button.Button.SceneObject.Add<ButtonRest>();
        return button;
    }

    /// <summary>
    /// The foot button of a popup that opens where somebody may still tap, and takes something at once. The frame stands on the foot of the window,
    /// with the button over the shelf, where no thing of the board can lie.
    /// </summary>
    public TextButton PriceButton(ButtonColor color = ButtonColor.Blue, string text = "", float width = 420)
    {
        StandOnFoot();
        return FootButton(color, text, width);
    }

    public void StandOnFoot()
    {
        Panel.Rect.PlaceAt(Foot, Panel.Rect.SizeDelta);
        Glow?.Rect.CenterAt(Foot, new Vector2(0, Panel.Rect.SizeDelta.y));
    }
}
