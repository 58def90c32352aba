namespace Quorvel.Pinegrove;

/// <summary>Takes all touches but those in its holes, which reach what lies below. Nothing shows it yet.</summary>
public sealed class ClickableArea : Image
{
    public List<Data>? rectTransforms;

    public ClickableArea() => RaycastFilter = point => IsRaycastLocationValid(Rect.LocalToScreen(point));

    /// <param name="isCircle">The circle around the rectangle's corners in place of the rectangle.</param>
    public sealed record Data(RectTransform rectTransform, bool isCircle);

    /// <summary>True when the touch is taken.</summary>
    public bool IsRaycastLocationValid(Vector2 screenPoint)
    {
        if (!SceneObject.ActiveInHierarchy || rectTransforms == null)
            return true;
        foreach (var area in rectTransforms)
        {
            if (Contains(area, screenPoint))
                return false;
        }
        return true;
    }

    private static bool Contains(Data area, Vector2 screenPoint)
    {
        var hole = area.rectTransform;
        if (!area.isCircle)
            return hole.Rect.Contains(hole.ScreenToLocal(screenPoint));
        var middle = hole.LocalToScreen(Vector2.Zero);
        var radius = Vector2.Distance(middle, hole.LocalToScreen(hole.Rect.Max));
        return Vector2.Distance(middle, screenPoint) < radius;
    }
}
