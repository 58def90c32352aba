namespace Quorvel.Pinegrove;

public static partial class Kit
{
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
