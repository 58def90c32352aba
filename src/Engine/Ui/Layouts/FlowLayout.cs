namespace Hollowmarch.Engine;

/// <summary>
/// Lays the active children side by side while they fit, then begins a new line, as words do. Of several columns each line joins
/// the one that is shortest so far, so that what comes later moves nothing before it.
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
        var ends = new float[Columns];
        var column = 0;
        for (var i = 0; i < lines.Count; i++)
        {
            if (i == 0 || BelongsAbove?.Invoke(Members[lines[i].First].SceneObject) != true)
                column = Array.IndexOf(ends, ends.Min());
            lines[i] = lines[i] with { Column = column, Top = ends[column] };
            ends[column] += lines[i].Height + Spacing.y;
        }
        return MathF.Max(ends.Max() - Spacing.y, 0);
    }

    private void FindLines()
    {
        FindMembers();
        lines.Clear();
        for (var i = 0; i < Members.Count; i++)
        {
            var size = Size(Members[i]);
            if (lines is [.., var line] && line.Width + Spacing.x + size.x <= ColumnWidth + 0.01f)
                lines[^1] = new Line(line.First, i + 1, line.Width + Spacing.x + size.x, MathF.Max(line.Height, size.y));
            else
                lines.Add(new Line(i, i + 1, size.x, size.y));
        }
    }

    private readonly record struct Line(int First, int End, float Width, float Height, int Column = 0, float Top = 0);
}
