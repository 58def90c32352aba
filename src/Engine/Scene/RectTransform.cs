namespace Hollowmarch.Engine;

/// <summary>
/// The place of an object in a canvas: a rectangle held by anchors in the parent's rectangle. Reading a place or
/// a size settles pending layouts first, so the answer is always the one that will be drawn.
/// </summary>
public sealed class RectTransform : Transform
{
    private static readonly Vector2 Half = new(0.5f, 0.5f);

    private Vector2 anchorMin = Half;
    private Vector2 anchorMax = Half;
    private Vector2 pivot = Half;
    private Vector2 anchoredPosition;
    private Vector2 sizeDelta = new(100, 100);
    private float depth;

    internal RectTransform(SceneObject sceneObject) : base(sceneObject) { }

    /// <summary>Lower left anchor as a fraction of the parent's rectangle.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }

    /// <summary>Upper right anchor as a fraction of the parent's rectangle.</summary>
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point that stays in place when the object turns, grows or shrinks, as a fraction of its own rectangle.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>Place of the pivot relative to the anchors.</summary>
    public Vector2 AnchoredPosition { get => anchoredPosition; set => Set(ref anchoredPosition, value); }

    /// <summary>Size beyond the anchored part of the parent; with both anchors at one point, the size itself.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    /// <summary>Distance of the lower left corner from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>Distance of the upper right corner from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    public Vector2 Size
    {
        get
        {
            Layout.Settle();
            return OwnSize;
        }
        set => SizeDelta = value - ParentSize * (anchorMax - anchorMin);
    }

    /// <summary>The rectangle in this object's own coordinates, the pivot being the origin.</summary>
    public Rect Rect
    {
        get
        {
            var size = Size;
            return new Rect(-size.x * pivot.x, -size.y * pivot.y, size.x, size.y);
        }
    }

    /// <summary>Raised when the size may have changed, through the parent or through own settings.</summary>
    public event Action? Resized;

    public override Vector3 LocalPosition
    {
        get
        {
            var parentSize = ParentSize;
            var parentPivot = (Parent as RectTransform)?.pivot ?? Half;
            var anchor = anchorMin + (anchorMax - anchorMin) * pivot - parentPivot;
            var place = parentSize * anchor + anchoredPosition;
            return new Vector3(place.x, place.y, depth);
        }
        set
        {
            depth = value.z;
            AnchoredPosition += (Vector2)value - (Vector2)LocalPosition;
        }
    }

    public override Vector3 Position
    {
        get
        {
            Layout.Settle();
            return Canvas.CanvasToWorld(LocalToRoot(Vector2.Zero));
        }
        set
        {
            var place = Canvas.WorldToCanvas(value);
            LocalPosition = Parent is { } parent ? parent.RootToLocal(place) : place;
        }
    }

    /// <summary>Fills the parent's rectangle, less these margins.</summary>
    public void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SetOffsets(new Vector2(left, bottom), new Vector2(-right, -top));
    }

    /// <summary>Anchors and pivot at one point of the parent (0..1), with a size and a distance from it.</summary>
    public void PlaceAt(Vector2 anchor, Vector2 size, Vector2 offset = default)
    {
        AnchorMin = AnchorMax = Pivot = anchor;
        SizeDelta = size;
        AnchoredPosition = offset;
    }

    internal Vector2 OwnSize => ParentSize * (anchorMax - anchorMin) + sizeDelta;

    private Vector2 ParentSize => Parent switch
    {
        RectTransform parent => parent.OwnSize,
        null => Vector2.Zero,
        _ => Vector2.Zero,
    };

    internal void ParentResized()
    {
        Moved();
        if (anchorMin != anchorMax)
            Announce();
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + sizeDelta * pivot;
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        var size = OwnSize;
        field = value;
        Moved();
        if (OwnSize != size)
            Announce();
        else
            Layout.Changed(SceneObject);
    }

    private void Announce()
    {
        Layout.Changed(SceneObject);
        Resized?.Invoke();
        foreach (var child in SceneObject.ChildList)
            (child.Transform as RectTransform)?.ParentResized();
    }
}
