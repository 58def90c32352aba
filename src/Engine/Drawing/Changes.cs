using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Finds the parts of a picture in which two sketches differ.</summary>
internal sealed class Changes
{
    /// <summary>Each part is painted by itself, so many small ones are worth less than a few larger ones.</summary>
    private const int MostParts = 40;

    private readonly Dictionary<Stroke, int> places = [];
    private readonly List<SKRectI> parts = [];

    /// <summary>
    /// A pixel is the same in both pictures when the same strokes touch it in the same order. The strokes that both
    /// pictures share in one order are found simply, so sometimes a few more than needed count as changed.
    /// </summary>
    /// <returns>Rectangles that do not overlap; valid until the next call.</returns>
    public List<SKRectI> Find(Sketch before, Sketch now)
    {
        parts.Clear();
        if (before.Size != now.Size)
        {
            parts.Add(SKRectI.Create(now.Size));
            return parts;
        }
        var old = before.Strokes;
        var present = now.Strokes;
        var start = old.CommonPrefixLength(present);
        var end = 0;
        while (end < Math.Min(old.Length, present.Length) - start && old[^(end + 1)] == present[^(end + 1)])
            end++;
        Compare(old[start..^end], present[start..^end]);
        return parts;
    }

    private void Compare(ReadOnlySpan<Stroke> old, ReadOnlySpan<Stroke> present)
    {
        places.Clear();
        for (var i = 0; i < old.Length; i++)
        {
            if (!places.TryAdd(old[i], i))
                Add(old[i].Bounds);
        }
        var last = -1;
        foreach (ref readonly var stroke in present)
        {
            if (places.Remove(stroke, out var place) && place > last)
                last = place;
            else
                Add(stroke.Bounds);
        }
        foreach (var (gone, _) in places)
            Add(gone.Bounds);
    }

    private void Add(SKRectI part)
    {
        for (var i = parts.Count - 1; i >= 0; i--)
        {
            if (!parts[i].IntersectsWith(part))
                continue;
            if (parts[i].Contains(part))
                return;
            part = SKRectI.Union(part, parts[i]);
            parts.RemoveAt(i);
            i = parts.Count; // the larger part may meet those that were passed already
        }
        if (part.IsEmpty)
            return;
        if (parts.Count == MostParts)
        {
            part = SKRectI.Union(part, TakeNearest(part));
            Add(part);
            return;
        }
        parts.Add(part);
    }

    /// <summary>The part that grows least when it is joined with another one.</summary>
    private SKRectI TakeNearest(SKRectI to)
    {
        var (nearest, growth) = (0, long.MaxValue);
        for (var i = 0; i < parts.Count; i++)
        {
            var added = Area(SKRectI.Union(parts[i], to)) - Area(parts[i]);
            if (added < growth)
                (nearest, growth) = (i, added);
        }
        var taken = parts[nearest];
        parts.RemoveAt(nearest);
        return taken;
    }

    private static long Area(SKRectI part) => (long)part.Width * part.Height;
}
