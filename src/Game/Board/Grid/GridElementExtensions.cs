namespace Quorvel.Pinegrove;

/// <summary>Where the cells of an entity lie in the world.</summary>
public static class GridElementExtensions
{
    extension(GridElementComponent element)
    {
        /// <summary>From the centre of the first cell to the centre of the footprint.</summary>
        public Vector2 PivotOffset()
        {
            if (element.pivotOffset is { } known)
                return known;
            var presenter = element.entityGrid.Presenter;
            var offset = (presenter.GetWorldPosition(element.size - Vector2Int.One) - presenter.GetWorldPosition(Vector2Int.Zero)) / 2;
            element.pivotOffset = offset;
            return offset;
        }

        /// <summary>The cells that it takes.</summary>
        public Rect AreaInWorld() => Rect.FromCenter(
            element.entityGrid.Presenter.GetWorldPosition(element.position) + element.PivotOffset(), (Vector2)element.size * EntityService.TileSize);
    }
}
