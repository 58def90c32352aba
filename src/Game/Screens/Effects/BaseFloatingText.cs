namespace Quorvel.Pinegrove;

/// <summary>A text that grows and rises, and fades in the last quarter of its time.</summary>
public class BaseFloatingText : Behaviour
{
    private const float LightColor = 0.7f;
    private const float OutlineWidth = 0.22f;

    /// <summary>To the edges of the window.</summary>
    private const float Margin = 12;

    public Label text = null!;
    public float scaleFactor = 1.3f;

    /// <summary>How far the text rises, in canvas units.</summary>
    public float translation = 50;

    protected FloatingTextManager.FloatingTextData data = null!;

    /// <summary>The template's own look; an earlier text may have changed it.</summary>
    private (Color Color, float FontSize, Vector2 Pivot)? own;

    /// <summary>Before it grows.</summary>
    protected virtual Vector2 Extent => text.TextSize;

    /// <summary>What it leaves free below the window's upper edge.</summary>
    protected virtual float Top => 0;

    public virtual void Set(FloatingTextManager.FloatingTextData data, Action complete)
    {
        own ??= (text.Color, text.FontSize, Rect.Pivot);
        Rect.Pivot = own.Value.Pivot;
        text.Text = data.text;
        text.Color = data.color ?? own.Value.Color;
        text.FontSize = data.size >= 0 ? data.size : own.Value.FontSize;
        // Letters stand out against any ground: light ones in ink, dark ones in white.
        text.Outline = new TextOutline(text.Color.g > LightColor ? Palette.Ink : Color.White, OutlineWidth);
        this.data = data;
        Fit();
        KeepInside();
        Animate(complete);
        SceneObject.SetActive(true);
    }

    /// <summary>Gives what surrounds the words their size.</summary>
    protected virtual void Fit() { }

    /// <summary>
    /// A text that begins near an edge of the window stays whole, also when it has grown and risen. What belongs above a thing stands below it
    /// when there is no room.
    /// </summary>
    private void KeepInside()
    {
        var window = (RectTransform)Transform.Parent!;
        var half = window.Size / 2 - new Vector2(Margin, Margin);
        var size = new Vector2(Extent.x, MathF.Max(Rect.SizeDelta.y, text.TextSize.y)) * scaleFactor;
        var most = new Vector2(MathF.Max(0, half.x - size.x / 2), half.y - Top - translation - (1 - Rect.Pivot.y) * size.y);
        if (Rect.Pivot.y < 0 && Rect.AnchoredPosition.y > most.y)
            (Rect.Pivot, most.y) = (Rect.Pivot with { y = 1 - Rect.Pivot.y }, half.y);
        Rect.AnchoredPosition = new Vector2(Math.Clamp(Rect.AnchoredPosition.x, -most.x, most.x), MathF.Min(Rect.AnchoredPosition.y, most.y));
    }

    protected virtual void Animate(Action complete)
    {
        var group = SceneObject.Need<CanvasGroup>();
        Tween.CancelAll(SceneObject);
        Transform.LocalScale = Vector3.One;
        group.Alpha = 1;
        Tween.Scale(SceneObject, scaleFactor, data.duration).Ease(Easing.Functions.QuarticEaseOut);
        Tween.Alpha(group, 0, data.duration * 0.25f).Delay(data.duration * 0.75f);
        Tween.MoveLocalY(SceneObject, Transform.LocalPosition.y + translation, data.duration).Ease(Easing.Functions.QuarticEaseOut).OnComplete(complete);
    }
}

/// <summary>Shows a text at its object's place. Nothing shows it yet.</summary>
public sealed class ShowFloatingText : Behaviour
{
    public FloatingTextManager.FloatingTextData data = new();
    public bool showOnAwake;

    public void Show() => Show(null);

    /// <param name="other">In place of the object's own text.</param>
    public void Show(FloatingTextManager.FloatingTextData? other)
    {
        other ??= data;
        other.worldPosition = Transform.Position;
        FloatingTextManager.Instance.Create(other);
    }

    protected override void OnAwake()
    {
        if (showOnAwake)
            Show();
    }
}
