namespace Hollowmarch.Engine;

/// <summary>
/// The surface of all screens: 1125 × 2436 units, higher or wider as the window asks, origin in the centre, y up.
/// A canvas inside another one is drawn in its place, until it gets an order of its own.
/// </summary>
public sealed class Canvas : Behaviour
{
    private static readonly List<Canvas> Active = [];
    private static bool sorted;

    /// <summary>Higher canvases cover lower ones, also those that they stand in.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            HasOwnOrder = true;
            sorted = false;
        }
    }

    /// <summary>All canvases that are drawn by themselves, from back to front.</summary>
    internal static List<Canvas> InOrder
    {
        get
        {
            if (!sorted)
            {
                // Sorting happens while screens come and go, so a simple stable sort of a few canvases will do.
                for (var i = 1; i < Active.Count; i++)
                {
                    for (var k = i; k > 0 && Compare(Active[k - 1], Active[k]) > 0; k--)
                        (Active[k - 1], Active[k]) = (Active[k], Active[k - 1]);
                }
                sorted = true;
            }
            return Active;
        }
    }

    internal bool HasOwnOrder { get; private set; }

    /// <summary>Not drawn along with the canvas around it.</summary>
    internal bool StandsAlone => HasOwnOrder || !IsNested;

    private bool IsNested => SceneObject.Parent?.GetInParents<Canvas>() != null;

    /// <summary>The world point that is seen behind a point of the canvas.</summary>
    public static Vector2 CanvasToWorld(Vector2 point) => WorldCamera.Main?.ScreenToWorld(point + Screen.Size / 2) ?? point;

    public static Vector2 WorldToCanvas(Vector2 point) => WorldCamera.Main is { } camera ? camera.WorldToScreen(point) - Screen.Size / 2 : point;

    internal static void HierarchyChanged() => sorted = false;

    internal override void Join(SceneObject sceneObject)
    {
        base.Join(sceneObject);
        Rect.Canvas = this;
        if (sceneObject.Parent?.Transform is not RectTransform)
            Rect.Stretch();
    }

    protected override void OnEnabled()
    {
        Active.Add(this);
        sorted = false;
        Screen.Resized += FollowScreen;
        // The window may have changed while this slept.
        FollowScreen();
    }

    protected override void OnDisabled()
    {
        Active.Remove(this);
        Screen.Resized -= FollowScreen;
    }

    private static int Compare(Canvas one, Canvas other) =>
        one.Order != other.Order ? one.Order.CompareTo(other.Order) : ComparePlace(one.SceneObject, other.SceneObject);

    /// <summary>Below zero when the first object comes before the other one in the hierarchy.</summary>
    private static int ComparePlace(SceneObject one, SceneObject other)
    {
        var (depth, otherDepth) = (Depth(one), Depth(other));
        for (var extra = depth; extra > otherDepth; extra--)
            one = one.Parent!;
        for (var extra = otherDepth; extra > depth; extra--)
            other = other.Parent!;
        if (one == other)
            return depth.CompareTo(otherDepth);
        while (one.Parent != other.Parent)
            (one, other) = (one.Parent!, other.Parent!);
        return one.SiblingIndex.CompareTo(other.SiblingIndex);
    }

    private static int Depth(SceneObject place) => place.Parent == null ? 0 : 1 + Depth(place.Parent);

    private void FollowScreen()
    {
        if (Rect.Parent is not RectTransform)
            Rect.ParentResized();
    }
}
