/*
 * Tests a point against the canvases in the reverse of their drawing order, so that what is seen
 * in front is found first. Cast and First share the outer Search, which settles the layout, takes
 * the canvases that stand alone from last to first and then goes on to those in the world. The
 * recursive Search walks each tree, children before their parent's own graphic. Its result tells
 * the callers to stop, which happens only when just the first hit is wanted.
 */
namespace Hollowmarch.Engine;

/// <summary>Finds what lies under a point of the screen.</summary>
public static class ScreenRay
{
    private static readonly List<Graphic> Found = [];

    /// <summary>Fills the list with all touchable graphics there, front to back, over all canvases.</summary>
    public static void Cast(Vector2 screenPoint, List<Graphic> results)
    {
        results.Clear();
        Search(screenPoint, results, onlyFirst: false);
    }

    /// <summary>The touchable graphic in front, if any.</summary>
    public static Graphic? First(Vector2 screenPoint)
    {
        Found.Clear();
        Search(screenPoint, Found, onlyFirst: true);
        return Found.Count > 0 ? Found[0] : null;
    }

    /// <summary>Whether a screen covers the world there. Buttons that stand in the world do not: the ground can be pulled by them.</summary>
    public static bool Hits(Vector2 screenPoint) => First(screenPoint) is { } front && front.SceneObject.GetInParents<WorldCanvas>() == null;

    private static void Search(Vector2 screenPoint, List<Graphic> results, bool onlyFirst)
    {
        Layout.Settle();
        // Canvas points are counted from the middle: on a screen of 1000 by 2000, (500, 1000)
        // becomes (0, 0).
        var point = screenPoint - Screen.Size / 2;
        var screens = Canvas.InOrder;
        for (var i = screens.Count - 1; i >= 0; i--)
        {
            var screen = screens[i];
            // The walk down the tree meets only the groups inside this canvas, so those above it
            // are asked here.
            if (screen.StandsAlone && TakesTouches(screen.SceneObject.Parent) && Search(screen.SceneObject, point, results, onlyFirst, isRoot: true))
                return;
        }
        SearchWorld(Canvas.CanvasToWorld(point), results, onlyFirst);
    }

    private static void SearchWorld(Vector2 point, List<Graphic> results, bool onlyFirst)
    {
        var renderers = Scene.Current.DrawOrder.Renderers;
        for (var i = renderers.Length - 1; i >= 0; i--)
        {
            if (renderers[i] is WorldCanvas canvas && canvas.Bounds!.Value.Contains(point)
                && Search(canvas.SceneObject, point, results, onlyFirst, isRoot: true))
                return;
        }
    }

    /// <summary>True ends the search.</summary>
    private static bool Search(SceneObject place, Vector2 point, List<Graphic> results, bool onlyFirst, bool isRoot = false)
    {
        // What has shrunk to nothing would be met everywhere.
        if (!place.ActiveInHierarchy || place.IsDestroyed || place.Transform.RootMatrix.GetDeterminant() == 0)
            return false;
        var box = place.Transform as RectTransform;
        // A group that lets touches through takes its whole subtree out of the search. A nested
        // canvas with its own order is passed over as well, since it is searched only as a root.
        if (box?.Group is { IsActive: true, BlocksRaycasts: false } || !isRoot && box?.Canvas is { IsActive: true, HasOwnOrder: true })
            return false;
        // Outside a mask's rectangle the children cannot be touched; its corner radius and shape
        // play no part here. An object without a RectTransform cuts nothing.
        if (box?.Mask is not { IsActive: true } || box.OwnRect.Contains(box.RootToLocal(point)))
        {
            var children = place.ChildList;
            for (var i = children.Length - 1; i >= 0; i--)
            {
                if (Search(children[i], point, results, onlyFirst))
                    return true;
            }
        }
        if (box?.Graphic is not { IsActive: true, RaycastTarget: true } graphic || !IsHit(box, graphic, point))
            return false;
        results.Add(graphic);
        // With a touchable label on a touchable button, Cast collects the label and then the
        // button, while First ends at the label.
        return onlyFirst;
    }

    private static bool IsHit(RectTransform box, Graphic graphic, Vector2 point)
    {
        var local = box.RootToLocal(point);
        return box.OwnRect.Contains(local) && (graphic.RaycastFilter == null || graphic.RaycastFilter(local));
    }

    private static bool TakesTouches(SceneObject? place)
    {
        for (; place != null; place = place.Parent)
        {
            if (place.Transform is RectTransform { Group: { IsActive: true, BlocksRaycasts: false } })
                return false;
        }
        return true;
    }
}
