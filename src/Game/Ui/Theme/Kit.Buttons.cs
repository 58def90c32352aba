using Hollowmarch.Engine;

namespace Quorvel.Pinegrove;

/// <summary>Orange for the main thing and for real money, blue for gems and second choices, grey while it rests.</summary>
public enum ButtonColor { Blue, Orange, Grey }

public static partial class Kit
{
    /// <summary>A coloured button with a text, which may hold inline pictures.</summary>
    public static TextButton Button(SceneObject parent, ButtonColor color, string text, Vector2 size, string name = "Button")
    {
        var image = Framed(parent, FrameOf(color), size, name);
        var label = Text(image.SceneObject, color == ButtonColor.Grey ? TextLook.RestingButtonText : TextLook.ButtonText, text);
        // The lip below the face is not part of it, so the text stands a little higher than the middle.
        label.Rect.Stretch(left: 24, bottom: size.y * 0.16f, right: 24, top: size.y * 0.06f);
        return new TextButton(Pressable(image.SceneObject), image, label);
    }

    public static Frame FrameOf(ButtonColor color) => color switch
    {
        ButtonColor.Orange => Frame.OrangeButton,
        ButtonColor.Blue => Frame.BlueButton,
        _ => Frame.GreyButton,
    };

    /// <summary>Makes a button of an object: it gives way under the finger, springs back, and is heard.</summary>
    /// <param name="moves">What gives way, when it is not the object itself.</param>
    public static Button Pressable(SceneObject place, SceneObject? moves = null)
    {
        var button = place.Add<Button>();
        place.Add<QuorvelButton>(press =>
        {
            press.target = moves;
            press.downScale = new Vector3(0.95f, 0.95f, 1);
            (press.upTime, press.upEasing) = (0.18f, Easing.Functions.BackEaseOut);
        });
        return button;
    }

    /// <summary>A round wooden button with a picture on it.</summary>
    public static IconButton RoundButton(SceneObject parent, string icon, float size = 150)
    {
        var frame = Icon(parent, "button-round", size);
        frame.RaycastTarget = true;
        frame.RaycastFilter = point => point.Length() < size / 2;
        var picture = Icon(frame.SceneObject, icon, size * 0.62f);
        picture.Rect.AnchoredPosition = new Vector2(0, size * 0.025f);
        return new IconButton(Pressable(frame.SceneObject), frame, picture);
    }

    public static IconButton CloseButton(SceneObject parent) => RoundButton(parent, "icon-close", 122);

    /// <summary>A switch between on and off.</summary>
    public static Toggle Switch(SceneObject parent, float height = 80)
    {
        var off = Icon(parent, "toggle-off", height);
        off.Rect.SizeDelta = new Vector2(height * 1.8f, height);
        off.RaycastTarget = true;
        var on = Icon(off.SceneObject, "toggle-on", height);
        on.Rect.Stretch();
        return off.SceneObject.Add<Toggle>(toggle => toggle.Mark = on.SceneObject);
    }
}

public readonly record struct TextButton(Button Button, Image Image, Label Label);

public readonly record struct IconButton(Button Button, Image Image, Image Icon);
