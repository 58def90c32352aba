namespace Quorvel.Pinegrove;

/// <summary>A text that grows and rises, and fades in the last quarter of its time.</summary>
public class BaseFloatingText : Behaviour
{
    private const float LightColor = 0.7f;
    private const float OutlineWidth = 0.22f;

    /// <summary>To the edges of the window, and to other texts.</summary>
    private const float Margin = 12;

    public Label text = null!;
    public float scaleFactor = 1.3f;

    /// <summary>How far the text rises, in canvas units.</summary>
    public float translation = 50;

    protected FloatingTextManager.FloatingTextData data = null!;

    /// <summary>What it shows now.</summary>
    public FloatingTextManager.FloatingTextData Data => data;

    /// <summary>The template's own look; an earlier text may have changed it.</summary>
    private (Color Color, float FontSize)? own;

    /// <summary>Where it stands when it has grown and risen.</summary>
    private Rect end;

    /// <summary>Before it grows.</summary>
    protected virtual Vector2 Extent => text.TextSize;

    public virtual void Set(FloatingTextManager.FloatingTextData data, Action complete)
    {
        own ??= (text.Color, text.FontSize);
        text.Text = data.text;
        text.Color = data.color ?? own.Value.Color;
        text.FontSize = data.size >= 0 ? data.size : own.Value.FontSize;
        // Letters stand out against any ground: light ones in ink, dark ones in white.
        text.Outline = new TextOutline(text.Color.g > LightColor ? Palette.Ink : Color.White, OutlineWidth);
        this.data = data;
        KeepInside();
        KeepApart();
        Animate(complete);
        text.SceneObject.SetActive(true);
    }

    /// <summary>
    /// A text that begins near an edge of the window stays whole, also when it has grown and risen. It leaves free what stands at the
    /// sides of the board.
    /// </summary>
    protected void KeepInside()
    {
        var window = (RectTransform)Transform.Parent!;
        var half = window.Size / 2 - new Vector2(Margin, Margin);
        var size = new Vector2(Extent.x, MathF.Max(Rect.SizeDelta.y, text.TextSize.y)) * scaleFactor;
        var (top, bottom) = (half.y - data.roomAbove - translation - (1 - Rect.Pivot.y) * size.y, Rect.Pivot.y * size.y - half.y);
        var y = MathF.Max(bottom, MathF.Min(Rect.AnchoredPosition.y, top));
        var foot = y - Rect.Pivot.y * size.y;
        var (left, right) = BoardSides.FindRoom(window, -half.x, half.x, foot, foot + size.y + translation, isLasting: data.worldPosition != null);
        var (least, most) = (left + size.x / 2, right - size.x / 2);
        Rect.AnchoredPosition = new Vector2(least < most ? Math.Clamp(Rect.AnchoredPosition.x, least, most) : (least + most) / 2, y);
    }

    /// <summary>All texts rise alike, so one that begins below those which are still seen never touches them.</summary>
    private void KeepApart()
    {
        var height = (0.5f - Rect.Pivot.y) * Rect.SizeDelta.y;
        var rise = translation + height * (scaleFactor - 1);
        var wish = Rect.AnchoredPosition + new Vector2(0, height + rise);
        end = Hollowmarch.Engine.Rect.FromCenter(wish, Extent * scaleFactor).Grow(Margin / 2);
        var others = FloatingTextManager.Instance.SceneObject.GetAllInChildren<BaseFloatingText>().Where(other => other != this).Select(static other => other.end);
        foreach (var other in others.OrderByDescending(static other => other.YMax))
        {
            if (other.Overlaps(end with { Y = end.Y - rise, Height = end.Height + rise }))
                end = end with { Y = other.Y - end.Height };
        }
        Rect.AnchoredPosition += end.Center - wish;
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

/// <summary>Shows a text at its object's place.</summary>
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
