namespace Quorvel.Pinegrove;

// Many tap on, quickly and on one spot. Whatever would take something from them there comes late, and what leaves takes their second click.
public static partial class Kit
{
    /// <summary>
    /// Seconds in which a popup leaves. It goes at once to the eye, and the light comes back behind it; until then the second tap of a double
    /// click is lost in the darkness, and spends nothing below.
    /// </summary>
    public const float WayOut = 0.4f;

    private const float PopTime = 0.25f;

    /// <summary>Lets a button pop up last of its screen, which takes presses when it is there.</summary>
    public static void ComeLate(SceneObject button, float delay = 0.35f) => button.Add<ScaleTransition>(scale =>
        (scale.InStartScale, scale.InDelay, scale.InDuration, scale.OutEndScale) = (Vector2.Zero, delay, PopTime, Vector2.One));

    /// <summary>The same for what comes by itself: it is hidden, and springs up after so many seconds. Until then no tap meets it.</summary>
    public static void SpringUp(SceneObject element, float delay)
    {
        Tween.CancelAll(element);
        element.Transform.LocalScale = Vector3.Zero;
        Tween.Scale(element, 1, PopTime).Ease(Easing.Functions.BackEaseOut).Delay(delay);
    }

    /// <summary>
    /// The foot button of a popup that opens under such a finger, and takes something at once. The frame stands on the foot of the window,
    /// with the button over the shelf, where no thing of the board can lie; and the button comes last.
    /// </summary>
    public static TextButton PriceButton(PopupFrame frame, ButtonColor color = ButtonColor.Blue, string text = "", float width = 420)
    {
        frame.Panel.Rect.PlaceAt(Foot, frame.Panel.Rect.SizeDelta);
        frame.Glow?.Rect.CenterAt(Foot, new Vector2(0, frame.Panel.Rect.SizeDelta.y));
        var button = FootButton(frame, color, text, width);
        ComeLate(button.Image.SceneObject, 0.15f);
        return button;
    }
}
