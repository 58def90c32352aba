using System.Runtime.InteropServices;

namespace Hollowmarch.Engine;

/// <summary>All active renderers of these objects and those below them from back to front, sorted anew only after changes.</summary>
internal sealed class DrawOrder(IReadOnlyList<SceneObject> roots)
{
    /// <summary>What the player carries is drawn after the screens.</summary>
    private static readonly long HandKey = (long)SortingLayers.IndexOf(SortingLayers.Dragging) << 32;

    private readonly List<Item> open = [];
    private readonly List<WorldRenderer> sorted = [];
    private int start;
    private int hand;
    private bool isCurrent;

    public void Changed() => isCurrent = false;

    public ReadOnlySpan<WorldRenderer> Renderers
    {
        get
        {
            if (!isCurrent)
                Sort();
            return CollectionsMarshal.AsSpan(sorted)[start..];
        }
    }

    /// <summary>What the screens cover, and what lies over them.</summary>
    public ReadOnlySpan<WorldRenderer> BehindScreens => Renderers[..(hand - start)];

    public ReadOnlySpan<WorldRenderer> BeforeScreens => Renderers[(hand - start)..];

    private void Sort()
    {
        isCurrent = true;
        sorted.Clear();
        foreach (var root in roots)
            Collect(root);
        var inHand = open.Where(static item => item.Key >= HandKey).Sum(static item => item.Renderer == null ? item.Until - item.From : 1);
        start = CloseGroup(0);
        hand = sorted.Count - inHand;
        for (var i = start; i < sorted.Count; i++)
            sorted[i].DrawIndex = i - start;
    }

    private void Collect(SceneObject place)
    {
        if (!place.ActiveInHierarchy)
            return;
        if (place.Transform is RectTransform box)
        {
            if (box.WorldCanvas is { IsActive: true } canvas)
                open.Add(new Item(canvas.SortingKey, open.Count, canvas, 0, 0));
            return;
        }
        SortingGroup? group = null;
        var first = open.Count;
        foreach (var behaviour in place.BehaviourList)
        {
            if (behaviour is WorldRenderer { IsActive: true } renderer)
                open.Add(new Item(renderer.SortingKey, open.Count, renderer, 0, 0));
            else if (behaviour is SortingGroup { IsActive: true } found)
                group = found;
        }
        foreach (var child in place.ChildList)
            Collect(child);
        if (group == null)
            return;
        var from = CloseGroup(first);
        open.Add(new Item(group.SortingKey, first, null, from, sorted.Count));
    }

    /// <summary>Sorts the open items from this one on and appends their renderers to the list.</summary>
    /// <returns>Where in the list they begin.</returns>
    private int CloseGroup(int first)
    {
        var items = CollectionsMarshal.AsSpan(open)[first..];
        items.Sort(static (a, b) => a.Key != b.Key ? a.Key.CompareTo(b.Key) : a.Sequence.CompareTo(b.Sequence));
        var from = sorted.Count;
        foreach (var item in items)
        {
            if (item.Renderer != null)
                sorted.Add(item.Renderer);
            for (var i = item.From; i < item.Until; i++)
                sorted.Add(sorted[i]);
        }
        open.RemoveRange(first, open.Count - first);
        return from;
    }

    /// <summary>A renderer, or a finished group: a stretch of the list.</summary>
    private readonly record struct Item(long Key, int Sequence, WorldRenderer? Renderer, int From, int Until);
}
