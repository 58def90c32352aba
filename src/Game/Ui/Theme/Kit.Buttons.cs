namespace Quorvel.Pinegrove;

/// <summary>Orange for the main thing and for real money, blue for gems and second choices, green for what is ready, grey while it rests.</summary>
public enum ButtonColor { Blue, Orange, Grey, Green }

public static partial class Kit
{
    /// <summary>A wider button turns less when it shakes its head, so that its ends swing no further.</summary>
    private const float WidestToWiggle = 340;

    /// <summary>A coloured button with a text, which may hold inline pictures.</summary>
    public static TextButton Button(SceneObject parent, ButtonColor color, string text, Vector2 size, string name = "Button")
    {
        var image = Framed(parent, FrameOf(color), size, name);
        var label = Text(image.SceneObject, color == ButtonColor.Grey ? TextLook.RestingButtonText : TextLook.ButtonText, text);
        // The lip below the face is not part of it, so the text stands a little higher than the middle.
        label.Rect.Stretch(left: 24, bottom: size.y * 0.16f, right: 24, top: size.y * 0.06f);
        var button = Pressable(image.SceneObject);
        var manner = image.SceneObject.Need<QuorvelButton>();
        manner.wiggleIfDisabled = true;
        manner.wiggleScale *= MathF.Min(1, WidestToWiggle / size.x);
        return new TextButton(button, image, label);
    }

    public static Frame FrameOf(ButtonColor color) => color switch
    {
        ButtonColor.Orange => Frame.OrangeButton,
        ButtonColor.Green => Frame.GreenButton,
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
            press.upTime = 0.18f;
            press.upEasing = Easing.Functions.BackEaseOut;
        });
        return button;
    }

    /// <summary>A round wooden button with a picture on it.</summary>
    public static IconButton RoundButton(SceneObject parent, string icon, float size = 150)
    {
        var (frame, picture) = RoundIcon(parent, icon, size);
        TakeTouches(frame);
        return new IconButton(Pressable(frame.SceneObject), frame, picture);
    }

    /// <summary>The same without anything to press.</summary>
    public static (Image Frame, Image Icon) RoundIcon(SceneObject parent, string icon, float size)
    {
        var frame = Icon(parent, "button-round", size);
        var picture = Icon(frame.SceneObject, icon, size);
        SizeRoundIcon(frame, picture, size);
        return (frame, picture);
    }

    /// <summary>Lets touches meet what is drawn of a round picture, and nothing beside it.</summary>
    public static Image TakeTouches(Image round)
    {
        round.RaycastTarget = true;
        round.RaycastFilter = point => Vector2.Distance(point, new Vector2(0, 0.016f * round.Rect.Size.y)) < 0.47f * round.Rect.Size.x;
        return round;
    }

    internal static void SizeRoundIcon(Image frame, Image icon, float size)
    {
        frame.Rect.SizeDelta = new Vector2(size, size);
        icon.Rect.SizeDelta = frame.Rect.SizeDelta * 0.62f;
        icon.Rect.AnchoredPosition = new Vector2(0, size * 0.025f);
    }

    public static IconButton CloseButton(SceneObject parent)
    {
        var button = RoundButton(parent, "icon-close", 122);
        button.Image.SceneObject.Name = "Close";
        button.Image.SceneObject.Need<QuorvelButton>().clickAudioId = "collapsed";
        return button;
    }
}
