namespace Quorvel.Pinegrove;

public sealed partial class StageGameStateSystem
{
    /// A stage as it was drawn: what its cells are before anybody plays. The first row is the bottom one.
    public sealed class Map
    {
        public readonly Vector2Int size;
        public readonly Tile[,] tiles;

        /// Ids of the objects that stand there at the beginning.
        public readonly string?[,] objects;
        public List<Tiled.ObjectInfo> helpers = [];

        public Map(Vector2Int size)
        {
            this.size = size;
            objects = new string?[size.x, size.y];
            tiles = new Tile[size.x, size.y];
            foreach (var cell in EntityGrid.GetGridPositions(Vector2Int.Zero, size))
                tiles[cell.x, cell.y] = new Tile();
        }
    }

    /// One cell of the map. Without an id it is no part of the board.
    public sealed class Tile
    {
        public string? id;

        /// Above 0 the object there lies dead.
        public int deadIndex;

        /// Above 0 the cell lies under the fog of that land.
        public int fogIndex;

        /// Above 0 the land is bought in the shop.
        public int premiumLand;
        public string? unlockCurrencyId;
        public int unlockCurrencyAmount;
    }
}
