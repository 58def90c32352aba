namespace Quorvel.Pinegrove;

/// <summary>A text that grows and rises, and fades in the last quarter of its time.</summary>
public class BaseFloatingText : Behaviour
{
    private const float LightColor = 0.7f;
    private const float OutlineWidth = 0.22f;

    /// <summary>Of a text that has no room above its thing.</summary>
    private const float PivotBelow = 1.8f;

    public Label text = null!;
    public float scaleFactor = 1.3f;

    /// <summary>How far the text rises, in canvas units.</summary>
    public float translation = 50;

    /// <summary>Beside the words.</summary>
    public float ends = 12;

    protected FloatingTextManager.FloatingTextData data = null!;

    /// <summary>The text speaks of the board or the panels around it, not of a popup.</summary>
    protected bool isOfBoard;

    /// <summary>The template's own look; an earlier text may have changed it.</summary>
    private (Color Color, float FontSize, Vector2 Pivot)? own;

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
        isOfBoard = data.worldPosition != null || UIManager.Instance!.IsBoardInSight;
        Fit();
        FindRoom();
        Animate(complete);
        SceneObject.SetActive(true);
    }

    /// <summary>The plate is as wide as its words.</summary>
    protected virtual void Fit() => Rect.SizeDelta = Rect.SizeDelta with { x = text.PreferredSize.x + 2 * ends };

    /// <summary>
    /// It is whole also when it has grown and risen, and grows out of its thing wherever it stands: above it, or below where there is more room.
    /// </summary>
    private void FindRoom()
    {
        var size = Rect.SizeDelta * scaleFactor;
        var thing = Rect.AnchoredPosition + Screen.Size / 2;
        Hollowmarch.Engine.Rect[] places = Rect.Pivot.y < 0 ? [AreaAt(Rect.Pivot.y), AreaAt(PivotBelow)] : [AreaAt(Rect.Pivot.y)];
        var place = isOfBoard ? FreeRoom.Find(places) : FreeRoom.FindInWindow(places);
        Rect.Pivot = (thing - place.Min) / size;

        Hollowmarch.Engine.Rect AreaAt(float pivot) => new(thing.x - size.x / 2, thing.y - pivot * size.y, size.x, size.y + translation);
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
