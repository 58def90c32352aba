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

    /// <summary>It hangs over the button's right corner, so that it stays on the screen beside the edge.</summary>
    public static ButtonTooltip Build(SceneObject button, Vector2 size)
    {
        var frame = Kit.Framed(button, Frame.Speech, size, "Tooltip");
        frame.Rect.AnchorMin = Vector2.One;
        frame.Rect.AnchorMax = Vector2.One;
        frame.Rect.Pivot = new Vector2(1, 0);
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
        // One at a time: the bubbles are wider than their buttons.
        foreach (var other in SceneObject.Parent!.Parent!.GetAllInChildren<ButtonTooltip>())
        {
            if (other.closing != null)
                other.Close();
        }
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
