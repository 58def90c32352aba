namespace Quorvel.Pinegrove;

public static partial class Kit
{
    /// <summary>The frame of all popups: carved wood around parchment, a ribbon with the title, and a button that closes.</summary>
    /// <param name="title">Without a title there is no ribbon.</param>
    /// <param name="closes">False leaves out the close button.</param>
    public static PopupFrame Popup(SceneObject parent, string? title, Vector2 size, bool closes = true)
    {
        var panel = Framed(parent, Frame.Panel, size, "Body");
        var content = Box(panel.SceneObject, "Content");
        content.Rect.Stretch(left: 62, bottom: 76, right: 62, top: title == null ? 64 : 130);
        Label? label = null;
        if (title != null)
        {
            (var ribbon, label) = Ribbon(panel.SceneObject, title, MathF.Min(size.x - 210, 652));
            ribbon.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -14));
        }
        Button? close = null;
        if (closes)
        {
            close = CloseButton(panel.SceneObject).Button;
            close.Rect.AnchorMin = close.Rect.AnchorMax = Vector2.One;
            close.Rect.AnchoredPosition = new Vector2(-38, -28);
        }
        return new PopupFrame(panel, content, label, close);
    }

    /// <summary>The red ribbon that carries a title.</summary>
    public static (Image Ribbon, Label Title) Ribbon(SceneObject parent, string title, float width = 652)
    {
        var ribbon = Framed(parent, Frame.Ribbon, new Vector2(width, 146));
        var label = Text(ribbon.SceneObject, TextLook.PopupTitle, title);
        label.Rect.Stretch(left: 90, bottom: 30, right: 90, top: 8);
        return (ribbon, label);
    }

    /// <summary>Darkens the scene behind a popup and keeps touches from it.</summary>
    public static Image Curtain(SceneObject parent)
    {
        var curtain = Box(parent, "Curtain").Add<Image>(image => image.Color = Palette.Curtain);
        curtain.Rect.Stretch();
        return curtain;
    }

    /// <summary>A sheet of parchment for one product, task or row.</summary>
    public static Image Card(SceneObject parent, Vector2 size, string name = "Card") => Framed(parent, Frame.Card, size, name);

    /// <summary>The green line inside a card whose task is ready.</summary>
    public static SceneObject ReadyLine(SceneObject card) => InnerLine(card, Palette.Go);

    /// <summary>A line inside the edge of a card that stands out.</summary>
    public static SceneObject InnerLine(SceneObject card, Color color)
    {
        var line = Box(card, "Line");
        line.Rect.Stretch(left: 9, bottom: 19, right: 9, top: 9);
        Outline(line, color, radius: 28, line: 7);
        return line;
    }

    /// <summary>Draws the edge of a place as a line with round corners.</summary>
    public static void Outline(SceneObject place, Color color, float radius, float line) => place.Add<RoundedBox>(box =>
    {
        box.Color = color;
        box.Radius = radius;
        box.Line = line;
    });

    /// <summary>A column that scrolls. Put the rows into its content; it grows with them.</summary>
    public static ScrollArea List(SceneObject parent, float spacing = 16)
    {
        var list = Scroll(parent);
        list.Content!.SceneObject.Add<StackLayout>(stack =>
        {
            stack.Vertical = true;
            stack.Spacing = spacing;
            stack.Align = TextAlign.Upper;
        });
        return list;
    }

    /// <summary>The same for any layout. Put it on the content.</summary>
    public static ScrollArea Scroll(SceneObject parent)
    {
        var window = Box(parent, "List");
        window.Rect.Stretch();
        window.Add<Image>(image => image.Color = Color.Clear); // takes the fingers between the rows
        window.Add<Mask>();
        var content = Box(window, "Content");
        content.Rect.AnchorMin = new Vector2(0, 1);
        content.Rect.AnchorMax = Vector2.One;
        content.Rect.Pivot = new Vector2(0.5f, 1);
        content.Add<FitContent>();
        return window.Add<ScrollArea>(area => area.Content = content.Rect);
    }

    /// <summary>The thin bar beside a list that shows how far one has come, and the last rows of the list fading into the parchment.</summary>
    public static void ScrollThumb(SceneObject parent, ScrollArea area)
    {
        const int strips = 12;
        const float height = 5;
        for (var i = 0; i < strips; i++)
        {
            var strip = Box(area.SceneObject, "Fade");
            strip.Rect.AnchorMin = Vector2.Zero;
            strip.Rect.AnchorMax = new Vector2(1, 0);
            strip.Rect.Pivot = Vector2.Zero;
            strip.Rect.SizeDelta = new Vector2(0, height);
            strip.Rect.AnchoredPosition = new Vector2(0, i * height);
            strip.Add<Image>(image => (image.Color, image.RaycastTarget) = (Palette.Parchment.WithAlpha(1 - (i + 0.5f) / strips), false));
        }
        var track = Box(parent, "Track");
        track.Rect.Stretch(bottom: area.Rect.OffsetMin.y, top: -area.Rect.OffsetMax.y);
        track.Rect.AnchorMin = new Vector2(1, 0);
        track.Rect.Pivot = new Vector2(0, 0.5f);
        track.Rect.SizeDelta = new Vector2(10, track.Rect.SizeDelta.y);
        track.Rect.AnchoredPosition = new Vector2(-6, track.Rect.AnchoredPosition.y);
        track.Add<ScrollThumb>(bar => bar.area = area);
    }

    /// <summary>One line to write in.</summary>
    public static TextField Field(SceneObject parent, Vector2 size, Frame? frame = null, TextLook? look = null)
    {
        var place = Framed(parent, frame ?? Frame.Slot, size, "Field").SceneObject;
        var window = Box(place, "Window");
        window.Rect.Stretch(left: 26, bottom: 8, right: 26, top: 8);
        window.Add<Mask>();
        var label = Text(window, look ?? TextLook.Body with { Color = Palette.Title }, align: TextAlign.Left);
        label.AutoSize = false;
        return place.Add<TextField>(field => field.Label = label);
    }
}

/// <param name="Panel">The frame itself; the body that pops in and out.</param>
/// <param name="Content">The parchment inside, where things go.</param>
/// <param name="Glow">The light behind its upper edge, where the frame has a screen of its own.</param>
public readonly record struct PopupFrame(Image Panel, SceneObject Content, Label? Title, Button? Close, Image? Glow = null);
