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
        var ends = new float[Columns];
        foreach (var (block, column) in blocks.Zip(FindColumns(blocks)))
        {
            for (var i = block.First; i < block.End; i++)
                lines[i] = lines[i] with { Column = column };
            ends[column] += block.Height + Spacing.y;
        }
        var longest = ends.Max();
        for (var column = 0; column < Columns; column++)
            PlaceColumn(column, longest - ends[column]);
        return MathF.Max(longest - Spacing.y, 0);
    }

    /// <summary>Finds columns of which the longest is as short as can be. What comes first stands in the first.</summary>
    private int[] FindColumns(List<Block> blocks)
    {
        var (best, shortest) = (new int[blocks.Count], float.PositiveInfinity);
        var (tried, ends) = (new int[blocks.Count], new float[Columns]);
        Try(0);
        return best;

        void Try(int next)
        {
            var height = ends.Max();
            if (height >= shortest)
                return;
            if (next == blocks.Count)
            {
                shortest = height;
                tried.CopyTo(best, 0);
                return;
            }
            var block = blocks[next];
            for (var column = 0; column < (next == 0 ? 1 : Columns); column++)
            {
                tried[next] = column;
                ends[column] += block.Height + Spacing.y;
                Try(next + 1);
                ends[column] -= block.Height + Spacing.y;
            }
        }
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

    private readonly record struct Line(int First, int End, float Width, float Height, bool IsFlexible, int Column = 0, float Top = 0);

    /// <summary>From the first line to the one before the end.</summary>
    private readonly record struct Block(int First, int End, float Height);
}
