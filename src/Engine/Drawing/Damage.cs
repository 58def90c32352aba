using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Finds what must be done to a picture so that it shows another display list: move it, then paint parts anew.</summary>
internal sealed class Damage
{
    /// <summary>The side of the squares in which damage is counted, in pixels.</summary>
    private const int Square = 8;

    /// <summary>So many commands may come or go at one place before the pictures are compared the slow way.</summary>
    private const int Near = 12;

    /// <summary>
    /// So many pixels are painted as quickly as one more part is begun, with all the commands that reach into it: sparks
    /// that fly close together are painted as one.
    /// </summary>
    private const int PartWorth = 1200;

    private readonly Dictionary<DrawCommand, int> places = [];
    private readonly List<SKRectI> parts = [];
    private DrawCommand[] moved = [];
    private bool[] squares = [];
    private int columns;
    private int rows;

    /// <summary>By so many pixels the old picture moves first, right and down. A gliding world needs little more.</summary>
    public SKPointI Shift { get; private set; }

    /// <summary>The parts to paint anew; they hardly overlap. Valid until the next <see cref="Find"/>.</summary>
    public List<SKRectI> Parts => parts;

    public bool IsNone => parts.Count == 0 && Shift == SKPointI.Empty;

    /// <summary>
    /// A pixel is the same in both pictures when the same commands touch it in the same order. The commands that both
    /// pictures share in one order are found simply, so sometimes a few more than needed count as changed.
    /// </summary>
    public void Find(DisplayList before, DisplayList now)
    {
        parts.Clear();
        Shift = SKPointI.Empty;
        if (before.Size != now.Size)
        {
            parts.Add(SKRectI.Create(now.Size));
            return;
        }
        Prepare(now.Size);
        var old = before.Commands;
        if (before.View != now.View)
            old = Follow(before, now);
        Compare(old, now.Commands);
        Collect(now.Size);
        if (now.HasBackdropFilters && parts.Count > 1)
            Join();
        else
            JoinNeighbours();
    }

    private void Prepare(SKSizeI size)
    {
        columns = (size.Width + Square - 1) / Square;
        rows = (size.Height + Square - 1) / Square;
        if (squares.Length != columns * rows)
            squares = new bool[columns * rows];
    }

    /// <summary>When the view has moved, the whole old picture goes along, and what comes in at the edges is new.</summary>
    private ReadOnlySpan<DrawCommand> Follow(DisplayList before, DisplayList now)
    {
        var (from, to, size) = (before.View, now.View, now.Size);
        var shift = new SKPointI((int)(to.M31 - from.M31), (int)(to.M32 - from.M32));
        if (from.M11 != to.M11 || Math.Abs(shift.X) >= size.Width || Math.Abs(shift.Y) >= size.Height)
            return before.Commands;
        Shift = shift;
        Mark(shift.X > 0 ? new SKRectI(0, 0, shift.X, size.Height) : new SKRectI(size.Width + shift.X, 0, size.Width, size.Height));
        Mark(shift.Y > 0 ? new SKRectI(0, 0, size.Width, shift.Y) : new SKRectI(0, size.Height + shift.Y, size.Width, size.Height));
        if (moved.Length < before.Commands.Length)
            moved = new DrawCommand[before.Commands.Length * 2];
        for (var i = 0; i < before.Commands.Length; i++)
            moved[i] = before.Commands[i].Moved(shift);
        return moved.AsSpan(0, before.Commands.Length);
    }

    /// <summary>Walks along both pictures. Where they part, a few commands further on they mostly meet again.</summary>
    private void Compare(ReadOnlySpan<DrawCommand> old, ReadOnlySpan<DrawCommand> present)
    {
        while (true)
        {
            var same = old.CommonPrefixLength(present);
            old = old[same..];
            present = present[same..];
            if (old.IsEmpty || present.IsEmpty)
                break;
            if (!FindMeeting(old, present, out var gone, out var added))
            {
                CompareFar(old, present);
                return;
            }
            Mark(old[..gone]);
            Mark(present[..added]);
            old = old[gone..];
            present = present[added..];
        }
        Mark(old);
        Mark(present);
    }

    private static bool FindMeeting(ReadOnlySpan<DrawCommand> old, ReadOnlySpan<DrawCommand> present, out int gone, out int added)
    {
        for (var i = 1; i <= Near; i++)
        {
            (gone, added) = (i, i);
            if (i < old.Length && i < present.Length && old[i] == present[i])
                return true;
            (gone, added) = (i, 0);
            if (i < old.Length && old[i] == present[0])
                return true;
            (gone, added) = (0, i);
            if (i < present.Length && old[0] == present[i])
                return true;
        }
        (gone, added) = (0, 0);
        return false;
    }

    /// <summary>Finds what both pictures share wherever it stands.</summary>
    private void CompareFar(ReadOnlySpan<DrawCommand> old, ReadOnlySpan<DrawCommand> present)
    {
        places.Clear();
        for (var i = 0; i < old.Length; i++)
        {
            if (!places.TryAdd(old[i], i))
                Mark(old[i].Bounds);
        }
        var last = -1;
        foreach (ref readonly var command in present)
        {
            var isOld = places.Remove(command, out var place);
            if (isOld && place > last)
            {
                last = place;
                continue;
            }
            Mark(command.Bounds);
            if (isOld)
                Mark(old[place].Bounds);
        }
        foreach (var (_, place) in places)
            Mark(old[place].Bounds);
    }

    /// <summary>What filters its backdrop reads it, so that may not be painted piece by piece.</summary>
    private void Join()
    {
        var all = parts[0];
        foreach (var part in parts)
            all.Union(part);
        parts.Clear();
        parts.Add(all);
    }

    /// <summary>Joins parts wherever that saves work. What has grown may reach further ones, so it is tried again.</summary>
    private void JoinNeighbours()
    {
        for (var i = parts.Count - 1; i > 0; i--)
        {
            for (var k = 0; k < i; k++)
            {
                var both = SKRectI.Union(parts[i], parts[k]);
                if (Area(both) > Area(parts[i]) + Area(parts[k]) + PartWorth)
                    continue;
                parts[k] = both;
                parts.RemoveAt(i);
                break;
            }
        }
    }

    private static int Area(SKRectI part) => part.Width * part.Height;

    private void Mark(ReadOnlySpan<DrawCommand> commands)
    {
        foreach (ref readonly var command in commands)
            Mark(command.Bounds);
    }

    private void Mark(SKRectI part)
    {
        var (left, right) = (Math.Max(part.Left, 0) / Square, Math.Min((part.Right + Square - 1) / Square, columns));
        var (top, bottom) = (Math.Max(part.Top, 0) / Square, Math.Min((part.Bottom + Square - 1) / Square, rows));
        if (left >= right)
            return;
        for (var row = top; row < bottom; row++)
            squares.AsSpan(row * columns + left, right - left).Fill(true);
    }

    /// <summary>Joins the marked squares to rectangles, and leaves none marked.</summary>
    private void Collect(SKSizeI size)
    {
        for (var row = 0; row < rows; row++)
        {
            var line = squares.AsSpan(row * columns, columns);
            for (var from = line.IndexOf(true); from >= 0; from = line.IndexOf(true))
            {
                var length = line[from..].IndexOf(false);
                var to = length < 0 ? columns : from + length;
                var last = row + 1;
                while (last < rows && !squares.AsSpan(last * columns + from, to - from).Contains(false))
                    last++;
                for (var i = row; i < last; i++)
                    squares.AsSpan(i * columns + from, to - from).Clear();
                parts.Add(new SKRectI(from * Square, row * Square, Math.Min(to * Square, size.Width), Math.Min(last * Square, size.Height)));
            }
        }
    }
}
