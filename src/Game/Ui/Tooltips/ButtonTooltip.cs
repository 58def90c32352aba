namespace Quorvel.Pinegrove;

/// <summary>A speech bubble over a button that pops up and away.</summary>
public sealed class ButtonTooltip : Behaviour
{
    private const float ExplanationTime = 2;

    private Tween? closing;

    public Label text = null!;
    public float animationDuration = 0.2f;
    public Easing.Functions openEaseType = Easing.Functions.BackEaseOut;
    public Easing.Functions closeEaseType = Easing.Functions.QuadraticEaseIn;

    /// <summary>A bubble is wider than its button: it begins at one side of that and reaches over the neighbours on the other.</summary>
    /// <param name="side">0 is left, 1 is right.</param>
    public static ButtonTooltip Build(SceneObject button, Vector2 size, int side = 1)
    {
        var frame = Kit.Framed(button, Frame.Speech, size, "Tooltip");
        frame.Rect.AnchorMin = frame.Rect.AnchorMax = new Vector2(side, 1);
        frame.Rect.Pivot = new Vector2(side, 0);
        frame.Rect.AnchoredPosition = new Vector2(0, 6);
        frame.RaycastTarget = false;
        frame.SceneObject.SetActive(false);
        return frame.SceneObject.Add<ButtonTooltip>();
    }

    public override void Build()
    {
        text = Kit.Text(SceneObject, TextLook.SmallName);
        text.Rect.Stretch(left: 18, bottom: 16, right: 18, top: 8);
    }

    /// <summary>Says for a moment what the button is for, unless it has something else to say.</summary>
    public void Explain(string message)
    {
        if (SceneObject.ActiveSelf)
            return;
        Open($"<size=30>{message}");
        closing = Tween.DelayedCall(SceneObject.Parent!, ExplanationTime, Close);
    }

    public void Open(string message)
    {
        text.Text = message;
        SetOpen(true);
    }

    public void Close() => SetOpen(false);

    /// <summary>A movement that still runs is ended first: one that closes must not put away what is opened now.</summary>
    private void SetOpen(bool isOpen)
    {
        closing?.Cancel();
        closing = null;
        Tween.CancelAll(SceneObject, complete: true);
        if (SceneObject.ActiveSelf == isOpen)
            return;
        if (isOpen)
        {
            SceneObject.SetActive(true);
            Transform.LocalScale = Vector3.Zero;
            Tween.Scale(SceneObject, 1, animationDuration).Ease(openEaseType);
        }
        else
        {
            Tween.Scale(SceneObject, 0, animationDuration).Ease(closeEaseType).OnComplete(() => SceneObject.SetActive(false));
        }
    }
}
