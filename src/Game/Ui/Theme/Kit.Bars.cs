namespace Quorvel.Pinegrove;

public static partial class Kit
{
    /// <summary>The dark pill that shows an amount, its icon over the left end.</summary>
    public static Pill Pill(SceneObject parent, Sprite? icon, float width = 240)
    {
        var frame = Framed(parent, Frame.Pill, new Vector2(width, 76), "Pill");
        var picture = Icon(frame.SceneObject, icon, 84);
        picture.Rect.AnchorMin = picture.Rect.AnchorMax = new Vector2(0, 0.5f);
        picture.Rect.AnchoredPosition = new Vector2(28, 2);
        var label = Text(frame.SceneObject, TextLook.Number);
        label.Rect.Stretch(left: 68, bottom: 6, right: 56);
        return new Pill(frame.SceneObject, picture, label);
    }

    /// <summary>A bar that fills from the left, with a text over it.</summary>
    public static Bar Bar(SceneObject parent, float width, float height = 58)
    {
        var track = Framed(parent, Frame.Track, new Vector2(width, height), "Bar");
        track.RaycastTarget = false; // it only shows, and what lies below may be pressed
        var edge = height * 9 / 48;
        var room = Box(track.SceneObject, "Room");
        room.Rect.Stretch(edge, edge * 1.1f, edge, edge * 0.9f);
        var fill = Framed(room, Frame.Fill, default, "Fill");
        fill.Rect.AnchorMin = Vector2.Zero;
        fill.Rect.AnchorMax = Vector2.One;
        fill.RaycastTarget = false;
        var label = Text(track.SceneObject, TextLook.SmallNumber);
        label.Rect.Stretch(left: 20, bottom: 2, right: 20);
        var slider = track.SceneObject.Add<Slider>(bar =>
        {
            bar.SmallestFill = height * 0.7f;
            bar.Fill = fill.Rect;
        });
        return new Bar(slider, label, fill);
    }

    /// <summary>A small dark plate for a level or a time.</summary>
    public static Label Plate(SceneObject parent, Vector2 size)
    {
        var plate = Framed(parent, Frame.Pill, size, "Plate");
        plate.RaycastTarget = false;
        var label = Text(plate.SceneObject, TextLook.SmallNumber);
        label.Rect.Stretch(left: 16, bottom: 5, right: 16);
        return label;
    }
}

public readonly record struct Pill(SceneObject Object, Image Icon, Label Label);

public readonly record struct Bar(Slider Slider, Label Label, Image Fill)
{
    public void Deconstruct(out Slider slider, out Label label) => (slider, label) = (Slider, Label);
}
