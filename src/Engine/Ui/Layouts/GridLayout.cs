namespace Hollowmarch.Engine;

/// <summary>Lays the active children in rows of equal cells.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get => field; set => Set(ref field, value); } = new(100, 100);

    public Vector2 Spacing { get => field; set => Set(ref field, value); }

    /// <summary>Cells in a row; 0 takes as many as fit.</summary>
    public int Columns { get => field; set => Set(ref field, value); }

    private int ColumnsNow
    {
        get
        {
            var fitting = (int)((Rect.OwnSize.x - Padding.Both(0) + Spacing.x + 0.01f) / (CellSize.x + Spacing.x));
            return Math.Max(1, Columns > 0 ? Columns : fitting);
        }
    }

    internal override Wish Measure(int axis)
    {
        FindMembers();
        var columns = ColumnsNow;
        var cells = axis == 0 ? Math.Min(columns, Members.Count) : (Members.Count + columns - 1) / columns;
        var length = Padding.Both(axis) + Length(axis, cells);
        return new Wish(length, length);
    }

    internal override void Arrange(int axis)
    {
        FindMembers();
        var columns = ColumnsNow;
        var rows = (Members.Count + columns - 1) / columns;
        var room = Layout.OfAxis(Rect.OwnSize, axis) - Padding.Both(axis);
        var cell = Layout.OfAxis(CellSize, axis);
        var step = cell + Layout.OfAxis(Spacing, axis);
        for (var i = 0; i < Members.Count; i++)
        {
            // Each row is aligned by itself, so that a last short row stands centred below the others.
            var inRow = Math.Min(columns, Members.Count - i / columns * columns);
            var used = Length(axis, axis == 0 ? inRow : rows);
            var start = Padding.Before(axis) + (room - used) * AlignedShare(axis);
            Members[i].PlaceByLayout(axis, start + (axis == 0 ? i % columns : i / columns) * step, cell);
        }
        foreach (var member in Members)
            Layout.Arrange(member, axis);
    }

    private float Length(int axis, int cells) =>
        cells == 0 ? 0 : cells * (Layout.OfAxis(CellSize, axis) + Layout.OfAxis(Spacing, axis)) - Layout.OfAxis(Spacing, axis);
}
