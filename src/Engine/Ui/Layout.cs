namespace Hollowmarch.Engine;

/// <summary>What something wants on one axis: never less than the minimum, and a share of what is left over.</summary>
internal readonly record struct Wish(float Min, float Preferred, float Flexible = 0);

/// <summary>
/// Places the children of stacks, grids and fitted boxes, once after changes and before anybody looks. Widths come
/// before heights, because a text's height follows from its width.
/// </summary>
public static class Layout
{
    private static readonly List<RectTransform> Pending = [];
    private static bool settling;

    /// <summary>Lays out what has changed; nothing to do costs nothing.</summary>
    public static void Settle()
    {
        if (Pending.Count == 0 || settling)
            return;
        settling = true;
        try
        {
            // Boxes resized on the way join the list. The limit ends layouts that never agree with themselves.
            for (var i = 0; i < Pending.Count && i < 10_000; i++)
            {
                var root = Pending[i];
                root.LayoutPending = false;
                if (root.SceneObject.IsDestroyed)
                    continue;
                Arrange(root, 0);
                Arrange(root, 1);
            }
        }
        finally
        {
            foreach (var left in Pending)
                left.LayoutPending = false;
            Pending.Clear();
            settling = false;
        }
    }

    /// <summary>What the object holds has changed: its text, its children or what they ask for.</summary>
    internal static void ContentChanged(RectTransform box)
    {
        RectTransform? root = null;
        while (true)
        {
            if (box.LayoutGroup != null || box.FitContent != null)
                root = box;
            if (!box.FollowsContent || ManagingParent(box) is not { } parent)
                break;
            box = parent;
        }
        if (root != null)
            Add(root);
    }

    /// <summary>The object has another size, by its own settings or because its parent changed.</summary>
    internal static void Resized(RectTransform box, bool byParent)
    {
        if (ManagingParent(box) is { } parent)
        {
            if (!byParent)
                ContentChanged(parent);
        }
        else if (box.LayoutGroup != null || box.FitContent != null)
        {
            Add(box);
        }
    }

    internal static void ChildrenChanged(SceneObject? parent)
    {
        if (parent?.Transform is RectTransform { LayoutGroup: not null } box)
            ContentChanged(box);
    }

    internal static Wish Measure(RectTransform box, int axis)
    {
        var element = box.LayoutElement;
        var own = OfAxis(box.OwnSize, axis);
        var wish = new Wish(own, own);
        if (box.Graphic is Label label && box.FitContent == null)
            wish = axis == 0 ? new Wish(0, label.PreferredSize.x) : Fixed(label.HeightFor(box.OwnSize.x));
        else if (box.FitContent is { } fit && fit.Fits(axis))
            wish = Content(box, axis);
        if (element == null)
            return wish;
        var min = OfAxis(element.Min, axis);
        var preferred = OfAxis(element.Preferred, axis);
        min = min >= 0 ? min : MathF.Min(wish.Min, preferred >= 0 ? preferred : wish.Min);
        preferred = MathF.Max(min, preferred >= 0 ? preferred : wish.Preferred);
        return new Wish(min, preferred, OfAxis(element.Flexible, axis));
    }

    /// <summary>Sizes the box by its content where it asks for that, then places what stands in it, all the way down.</summary>
    internal static void Arrange(RectTransform box, int axis)
    {
        if (box.FitContent is { } fit && fit.Fits(axis) && ManagingParent(box) == null)
            box.FitByLayout(axis, Content(box, axis).Preferred);
        box.LayoutGroup?.Arrange(axis);
    }

    internal static float OfAxis(Vector2 vector, int axis) => axis == 0 ? vector.x : vector.y;

    private static Wish Content(RectTransform box, int axis) => box switch
    {
        { LayoutGroup: { } group } => group.Measure(axis),
        { Graphic: Label label } => Fixed(axis == 0 ? label.PreferredSize.x : label.HeightFor(box.OwnSize.x)),
        _ => Fixed(OfAxis(box.OwnSize, axis)),
    };

    private static Wish Fixed(float length) => new(length, length);

    /// <summary>The parent when it places this box among its children.</summary>
    private static RectTransform? ManagingParent(RectTransform box) =>
        box.LayoutElement is not { Ignore: true } && box.Parent is RectTransform { LayoutGroup: not null } parent ? parent : null;

    private static void Add(RectTransform root)
    {
        if (root.LayoutPending)
            return;
        root.LayoutPending = true;
        Pending.Add(root);
    }
}
