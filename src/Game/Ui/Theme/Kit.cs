namespace Quorvel.Pinegrove;

/// <summary>
/// The pieces that all screens are made of. Each method puts one piece below a parent and hands back what one wants to
/// fill or listen to; where it stands is up to the caller.
/// </summary>
public static partial class Kit
{
    /// <summary>Texts name the pictures inside them as the board objects are named: "coin_1"; others with their atlas: "ui@icon-tick".</summary>
    static Kit() => Label.SpriteSource = static name => name.Contains('@') ? SpriteManager.GetSprite(name) : ObjectSprite(name);

    /// <summary>An empty rectangle to put things into.</summary>
    public static SceneObject Box(SceneObject parent, string name, Vector2 size = default)
    {
        var box = SceneObject.InCanvas(name, parent);
        box.Rect.SizeDelta = size;
        return box;
    }

    /// <summary>A picture of the screens' atlas, like "icon-close".</summary>
    public static Sprite UiSprite(string name) => Resources.LoadSprite($"ui@{name}");

    /// <summary>A board object's picture without its ground shadow, like "coin_1".</summary>
    public static Sprite ObjectSprite(string name) => Resources.LoadSprite($"objects@{name}").Icon;

    /// <summary>A picture that keeps its proportions and lets touches through.</summary>
    public static Image Icon(SceneObject parent, Sprite? sprite, float size, string name = "Icon") =>
        Box(parent, name, new Vector2(size, size)).Add<Image>(image =>
        {
            image.Sprite = sprite;
            image.PreserveAspect = true;
            image.RaycastTarget = false;
        });

    public static Image Icon(SceneObject parent, string uiSprite, float size) => Icon(parent, UiSprite(uiSprite), size, uiSprite);

    /// <summary>A picture that leaves nothing bare in a window of that size, and stands out of it where its proportions differ.</summary>
    public static Image Cover(SceneObject parent, Sprite sprite, Vector2 window)
    {
        var picture = Icon(parent, sprite, 0, "Picture");
        picture.Rect.SizeDelta = sprite.PixelSize * MathF.Max(window.x / sprite.PixelSize.x, window.y / sprite.PixelSize.y);
        return picture;
    }

    /// <summary>A stretched frame of the given size. It takes touches, so that nothing behind a panel is pressed by mistake.</summary>
    public static Image Framed(SceneObject parent, Frame frame, Vector2 size, string? name = null) =>
        Box(parent, name ?? frame.Picture, size).Add<Image>(frame.ApplyTo);

    /// <summary>A text that fills its parent until it is placed otherwise. It shrinks a little before it wraps.</summary>
    public static Label Text(SceneObject parent, TextLook look, string text = "", TextAlign align = TextAlign.Center, string name = "Text")
    {
        var box = Box(parent, name);
        box.Rect.Stretch();
        return box.Add<Label>(label =>
        {
            look.ApplyTo(label);
            label.AutoSize = true;
            label.Align = align;
            label.Text = text;
        });
    }

    /// <summary>A text in a box of its own, placed by the middle of both.</summary>
    public static Label TextAt(SceneObject parent, TextLook look, Vector2 place, Vector2 size)
    {
        var label = Text(parent, look);
        label.Rect.PlaceAt(new Vector2(0.5f, 0.5f), size, place);
        return label;
    }

    /// <summary>The sunken place for one object.</summary>
    public static Image Slot(SceneObject parent, float size) => Framed(parent, Frame.Slot, new Vector2(size, size * 1.02f), "Slot");

    /// <summary>A face in a round wooden frame, cut by it.</summary>
    public static (Image Frame, Image Face) Portrait(SceneObject parent, float size)
    {
        var frame = Icon(parent, "button-round", size);
        var window = Box(frame.SceneObject, "Window");
        window.Rect.PlaceAt(new Vector2(0.5f, 0.5f), new Vector2(size, size) * 0.7f, new Vector2(0, size * 0.025f));
        window.Add<Mask>(mask => mask.CornerRadius = size * 0.35f);
        Box(window, "Sky").Add<Image>(sky => (sky.Color, sky.RaycastTarget) = (Palette.Pastel, false)).Rect.Stretch();
        return (frame, Icon(window, (Sprite?)null, size * 0.7f, "Face"));
    }

    /// <summary>The red mark with a number that hangs on the upper right corner of its owner.</summary>
    public static Badge Badge(SceneObject owner)
    {
        var mark = Icon(owner, "badge", 62);
        mark.RaycastTarget = true; // most of it lies beside its owner, and calls for a press
        mark.Rect.AnchorMin = mark.Rect.AnchorMax = Vector2.One;
        mark.Rect.AnchoredPosition = new Vector2(-14, -14);
        var label = Text(mark.SceneObject, TextLook.Number, "!");
        label.Rect.Stretch(left: 6, bottom: 4, right: 6);
        return new Badge(mark.SceneObject, label);
    }
}

/// <summary>A notice mark and its number.</summary>
public readonly record struct Badge(SceneObject Object, Label Label);
