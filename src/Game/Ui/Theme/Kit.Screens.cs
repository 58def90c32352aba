namespace Quorvel.Pinegrove;

public static partial class Kit
{
    /// <summary>The usual frame of a popup on the popup's own object, with the way in which all popups come and go.</summary>
    public static PopupFrame PopupScreen(SceneObject screen, string? title, Vector2 size, bool closes = true)
    {
        var glow = Icon(screen, "glow-soft", size.x * 1.5f);
        glow.Color = Palette.Glow.WithAlpha(0.45f);
        glow.Rect.AnchoredPosition = new Vector2(0, size.y / 2);
        var frame = Popup(screen, title, size, closes);
        if (frame.Close is { } cross)
            Box(screen, "Beside").Add<BesideWindow>(beside => beside.cross = cross);
        screen.Add<FadeTransition>(static fade =>
        {
            fade.InDuration = 0.05f;
            fade.OutDuration = WayOut;
            fade.OutEase = Easing.Functions.QuarticEaseOut;
        });
        frame.Panel.SceneObject.Add<ScaleTransition>(static scale =>
        {
            scale.InStartScale = Vector2.One * 0.9f;
            scale.InDuration = 0.28f;
            scale.OutEndScale = Vector2.One * 0.92f;
            scale.OutDuration = WayOut;
            scale.OutEase = Easing.Functions.QuarticEaseOut;
        });
        screen.Add<WideWindowScale>(scale => scale.Body = frame.Panel.Rect);
        return frame with { Glow = glow };
    }

    /// <summary>A villager who looks over the upper edge of a popup.</summary>
    public static SceneObject Visitor(SceneObject screen, PopupFrame frame, string villager, float size)
    {
        var face = Icon(frame.Panel.SceneObject, Resources.LoadSprite($"actors@{villager}_portrait"), size, "Visitor");
        face.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, 42 + size / 2));
        face.SceneObject.SetAsFirstSibling();
        face.RaycastTarget = true; // a press on it is none beside the popup
        // Both together stand in the middle of the screen.
        var drop = size / 3;
        frame.Panel.Rect.AnchoredPosition = new Vector2(0, -drop);
        screen.Need<WideWindowScale>().Overhang = size + 50 - drop;
        return face.SceneObject;
    }

    /// <summary>The way in which panels come and go: from beyond the edge that they belong to. They take no taps before they are there.</summary>
    public static void SlideIn(SceneObject screen, Vector2 from) => screen.Add<SlideTransition>(slide =>
    {
        slide.InStartPosition = slide.OutEndPosition = from;
        slide.InDuration = 0.2f;
        slide.OutDuration = 0.2f;
    });

    /// <summary>A board object as its record describes it, square.</summary>
    public static ObjectPreview Preview(SceneObject parent, float size) => Box(parent, "Preview", new Vector2(size, size)).Add<ObjectPreview>();

    /// <summary>Icons that fly for this reason land here, and the element feels it.</summary>
    public static void ReceiveIcons(SceneObject element, string targetId) =>
        element.Add<FloatingImageReachScaler>(scaler => scaler.targetId = targetId);

    /// <summary>A glint runs over the face of a button now and then, which then swells a little.</summary>
    public static UIShineEffect Shine(TextButton button)
    {
        var face = Box(button.Button.SceneObject, "Shine");
        face.Rect.Stretch(left: 12, bottom: 22, right: 12, top: 10);
        var strip = Box(face, "Strip", new Vector2(70, button.Image.Rect.SizeDelta.y * 1.6f));
        strip.Rect.AnchorMin = new Vector2(0, 0.5f);
        strip.Rect.AnchorMax = new Vector2(0, 0.5f);
        strip.Rect.Pivot = new Vector2(1, 0.5f);
        strip.Transform.Rotation = -18;
        strip.Add<Image>(static light => (light.Color, light.RaycastTarget) = (Color.White.WithAlpha(0.5f), false));
        return face.Add<UIShineEffect>(shine =>
        {
            shine.mask = face.Add<Mask>(static mask => mask.CornerRadius = 40);
            shine.effect = strip.Rect;
            shine.speed = 700;
            shine.cooldown = 2.5f;
            shine.pulseAfterShine = true;
            shine.pulseTarget = button.Label.SceneObject;
            shine.pulseDuration = 0.3f;
            shine.pulseScale = 0.08f;
        });
    }

    /// <summary>Lets something ready swell a little, again and again, so that one sees where to tap.</summary>
    public static PulsatingAnimation Breathe(SceneObject element) => element.Add<PulsatingAnimation>(static pulse =>
    {
        pulse.playOnEnable = true;
        pulse.curve = new Curve((0, 1), (0.25f, 1.06f), (0.7f, 1));
        pulse.cooldownUntilNextAnimation = 3;
    });

    /// <summary>Is heard whenever the element appears.</summary>
    public static void Sound(SceneObject element, string key) =>
        element.Add<Ui.PlaySound>(sound => (sound.key, sound.playOnEnable) = (key, true));

    /// <summary>A mark that follows new things of one kind by itself.</summary>
    /// <param name="counts">Shows how many there are; else only that there is something.</param>
    public static void NotificationBadge(SceneObject owner, string notificationId, bool counts = true)
    {
        var badge = Badge(owner);
        owner.Add<NotificationBadgeElement>(element =>
        {
            element.notificationId = notificationId;
            element.isExclamationMark = !counts;
            element.text = badge.Label;
            element.badgeObject = badge.Object;
        });
    }
}
