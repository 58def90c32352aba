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
    private Vector2 knownSize;
    private bool sizeKnown;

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

    /// <summary>The part of the screen that it takes up, as long as it is not turned.</summary>
    public Rect AreaOnScreen => Rect.FromMinMax(LocalToScreen(Rect.Min), LocalToScreen(Rect.Max));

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
            var place = LocalToRoot(Vector2.Zero);
            return IsInWorld ? place : Engine.Canvas.CanvasToWorld(place);
        }
        set
        {
            var place = IsInWorld ? (Vector2)value : Engine.Canvas.WorldToCanvas(value);
            LocalPosition = Parent is { } parent ? parent.RootToLocal(place) : place;
        }
    }

    /// <summary>Turns a point of the screen into this object's own coordinates.</summary>
    public Vector2 ScreenToLocal(Vector2 screenPoint)
    {
        Layout.Settle();
        var point = screenPoint - Screen.Size / 2;
        return RootToLocal(IsInWorld ? Engine.Canvas.CanvasToWorld(point) : point);
    }

    /// <summary>The point of the screen where a point of this object is seen.</summary>
    public Vector2 LocalToScreen(Vector2 point)
    {
        Layout.Settle();
        var place = LocalToRoot(point);
        return (IsInWorld ? Engine.Canvas.WorldToCanvas(place) : place) + Screen.Size / 2;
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

    /// <summary>Holds the middle of the rectangle at a distance from one point of the parent (0..1). Its size stays.</summary>
    public void CenterAt(Vector2 anchor, Vector2 offset = default)
    {
        AnchorMin = AnchorMax = anchor;
        Pivot = Half;
        AnchoredPosition = offset;
    }

    // What the object carries, so that drawing and layout need not search its behaviours in every frame.
    internal Graphic? Graphic { get; set; }

    internal Canvas? Canvas { get; set; }

    internal WorldCanvas? WorldCanvas { get; set; }

    internal CanvasGroup? Group { get; set; }

    internal Mask? Mask { get; set; }

    internal LayoutGroup? LayoutGroup { get; set; }

    internal LayoutElement? LayoutElement { get; set; }

    internal FitContent? FitContent { get; set; }

    /// <summary>Waits for the next <see cref="Layout.Settle"/>.</summary>
    internal bool LayoutPending { get; set; }

    /// <summary>What stands inside decides this object's size.</summary>
    internal bool FollowsContent => FitContent != null || Graphic is Label;

    /// <summary>The size as it stands, without settling layouts first.</summary>
    internal Vector2 OwnSize
    {
        get
        {
            if (!sizeKnown)
            {
                knownSize = ParentSize * (anchorMax - anchorMin) + sizeDelta;
                sizeKnown = true;
            }
            return knownSize;
        }
    }

    /// <summary>Like <see cref="Rect"/>, without settling layouts first.</summary>
    internal Rect OwnRect
    {
        get
        {
            var size = OwnSize;
            return new Rect(-size.x * pivot.x, -size.y * pivot.y, size.x, size.y);
        }
    }

    /// <summary>Stands in a <see cref="Engine.WorldCanvas"/>, not on the window.</summary>
    private bool IsInWorld => WorldCanvas != null || Parent is RectTransform { IsInWorld: true };

    private Vector2 ParentSize => Parent is RectTransform parent ? parent.OwnSize : Screen.Size;

    internal void ParentResized()
    {
        Moved();
        if (anchorMin == anchorMax)
            return;
        Layout.Resized(this, byParent: true);
        TellResized();
    }

    /// <summary>Takes place and length on one axis from the layout above, measured from the parent's upper left corner.</summary>
    internal void PlaceByLayout(int axis, float start, float length)
    {
        var size = OwnSize;
        var (min, max, delta, place) = (anchorMin, anchorMax, sizeDelta, anchoredPosition);
        if (axis == 0)
        {
            anchorMin.x = anchorMax.x = 0;
            sizeDelta.x = length;
            anchoredPosition.x = start + length * pivot.x;
        }
        else
        {
            anchorMin.y = anchorMax.y = 1;
            sizeDelta.y = length;
            anchoredPosition.y = -start - length * (1 - pivot.y);
        }
        if (min == anchorMin && max == anchorMax && delta == sizeDelta && place == anchoredPosition)
            return;
        sizeKnown = false;
        Moved();
        if (OwnSize != size)
            TellResized();
    }

    /// <summary>Takes a length from its own content, keeping its place.</summary>
    internal void FitByLayout(int axis, float length)
    {
        var size = OwnSize;
        if ((axis == 0 ? size.x : size.y) == length)
            return;
        if (axis == 0)
            sizeDelta.x += length - size.x;
        else
            sizeDelta.y += length - size.y;
        sizeKnown = false;
        Moved();
        TellResized();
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
        sizeKnown = false;
        Moved();
        if (OwnSize == size)
            return;
        Layout.Resized(this, byParent: false);
        TellResized();
    }

    private void TellResized()
    {
        sizeKnown = false;
        Guarded.Call(Resized, "resized", SceneObject);
        foreach (var child in SceneObject.ChildList)
            (child.Transform as RectTransform)?.ParentResized();
    }
}
