namespace Hollowmarch.Engine;

/// <summary>
/// Lays the active children side by side while they fit, then begins a new line, as words do. Several columns share the lines
/// so that none is much longer than the others. All children keep their size, but flexible ones in a column that is a little
/// shorter grow until it ends with the longest.
/// </summary>
public sealed class FlowLayout : LayoutGroup
{
    private readonly List<Line> lines = [];

    /// <summary>Free space between neighbours, and between lines.</summary>
    public Vector2 Spacing { get => field; set => Set(ref field, value); }

    public int Columns { get => field; set => Set(ref field, value); } = 1;

    public float ColumnSpacing { get => field; set => Set(ref field, value); }

    private float ColumnWidth => (Rect.OwnSize.x - Padding.Both(0) - ColumnSpacing * (Columns - 1)) / Columns;

    /// <summary>Says of the first child of a line whether it belongs to the line above, and must stay below it.</summary>
    public Func<SceneObject, bool>? BelongsAbove { get; set; }

    /// <summary>Nothing follows this child on its line.</summary>
    public SceneObject? EndsLine { get => field; set => Set(ref field, value); }

    /// <summary>Each line goes to the column that is shortest so far, rather than below the one before.</summary>
    public bool Scatters { get => field; set => Set(ref field, value); }

    internal override Wish Measure(int axis)
    {
        if (axis == 0)
            return new Wish(Rect.OwnSize.x, Rect.OwnSize.x);
        var height = Padding.Both(1) + PlaceLines();
        return new Wish(height, height);
    }

    internal override void Arrange(int axis)
    {
        PlaceLines();
        foreach (var line in lines)
        {
            var left = Padding.Left + line.Column * (ColumnWidth + ColumnSpacing) + (ColumnWidth - line.Width) * AlignedShare(0);
            for (var i = line.First; i < line.End; i++)
            {
                var size = Size(Members[i]);
                if (line.IsFlexible)
                    size.y = line.Height;
                var top = Padding.Top + line.Top + (line.Height - size.y) * AlignedShare(1);
                Members[i].PlaceByLayout(axis, axis == 0 ? left : top, Layout.OfAxis(size, axis));
                left += size.x + Spacing.x;
            }
        }
        foreach (var member in Members)
            Layout.Arrange(member, axis);
    }

    private static Vector2 Size(RectTransform member) => new(Layout.Measure(member, 0).Preferred, Layout.Measure(member, 1).Preferred);

    /// <summary>Gives the lines their places, and returns the height of the longest column.</summary>
    private float PlaceLines()
    {
        FindLines();
        var blocks = FindBlocks();
        var limit = FindColumnHeight(blocks);
        var ends = new float[Columns];
        var column = 0;
        foreach (var (first, end, height) in blocks)
        {
            if (Scatters)
                column = Array.IndexOf(ends, ends.Min());
            else if (ends[column] > 0 && ends[column] + height > limit + 0.01f)
                column++;
            for (var i = first; i < end; i++)
                lines[i] = lines[i] with { Column = column };
            ends[column] += height + Spacing.y;
        }
        var longest = ends.Max();
        for (column = 0; column < Columns; column++)
            PlaceColumn(column, longest - ends[column]);
        return MathF.Max(longest - Spacing.y, 0);
    }

    /// <summary>Puts the lines of a column below one another. By no more than half their height flexible ones make up for what is missing.</summary>
    private void PlaceColumn(int column, float missing)
    {
        var flexible = lines.Where(line => line.IsFlexible && line.Column == column).Sum(static line => line.Height);
        var growth = missing <= flexible / 2 && flexible > 0 ? missing / flexible : 0;
        var top = 0f;
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            if (line.Column != column)
                continue;
            lines[i] = line = line with { Top = top, Height = line.Height * (line.IsFlexible ? 1 + growth : 1) };
            top += line.Height + Spacing.y;
        }
    }

    private void FindLines()
    {
        FindMembers();
        lines.Clear();
        for (var i = 0; i < Members.Count; i++)
        {
            var size = Size(Members[i]);
            var isFlexible = Layout.Measure(Members[i], 1).Flexible > 0;
            if (lines is [.., var line] && Members[i - 1].SceneObject != EndsLine && line.Width + Spacing.x + size.x <= ColumnWidth + 0.01f)
                lines[^1] = new Line(line.First, i + 1, line.Width + Spacing.x + size.x, MathF.Max(line.Height, size.y), line.IsFlexible && isFlexible);
            else
                lines.Add(new Line(i, i + 1, size.x, size.y, isFlexible));
        }
    }

    /// <summary>Lines that belong together.</summary>
    private List<Block> FindBlocks()
    {
        var blocks = new List<Block>();
        for (var i = 0; i < lines.Count; i++)
        {
            if (blocks is [.., var block] && BelongsAbove?.Invoke(Members[lines[i].First].SceneObject) == true)
                blocks[^1] = new Block(block.First, i + 1, block.Height + Spacing.y + lines[i].Height);
            else
                blocks.Add(new Block(i, i + 1, lines[i].Height));
        }
        return blocks;
    }

    /// <summary>The least height at which the columns hold all blocks.</summary>
    private float FindColumnHeight(List<Block> blocks)
    {
        var limit = blocks.Count == 0 ? 0 : blocks.Max(static block => block.Height);
        while (true)
        {
            var (columns, top, next) = (1, 0f, float.PositiveInfinity);
            foreach (var block in blocks)
            {
                if (top > 0 && top + block.Height > limit + 0.01f)
                {
                    next = MathF.Min(next, top + block.Height);
                    (columns, top) = (columns + 1, 0);
                }
                top += block.Height + Spacing.y;
            }
            if (columns <= Columns)
                return limit;
            limit = next;
        }
    }

    private readonly record struct Line(int First, int End, float Width, float Height, bool IsFlexible, int Column = 0, float Top = 0);

    /// <summary>From the first line to the one before the end.</summary>
    private readonly record struct Block(int First, int End, float Height);
}
