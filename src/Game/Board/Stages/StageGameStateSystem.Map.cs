namespace Quorvel.Pinegrove;

public sealed partial class StageGameStateSystem
{
    /// <summary>A stage as it was drawn: what its cells are before anybody plays. The first row is the bottom one.</summary>
    public sealed class Map
    {
        public readonly Vector2Int size;
        public readonly Tile[,] tiles;

        /// <summary>Ids of the objects that stand there at the beginning.</summary>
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

    /// <summary>One cell of the map. Without an id it is no part of the board.</summary>
    public sealed class Tile
    {
        public string? id;

        /// <summary>Above 0 the object there lies dead.</summary>
        public int deadIndex;

        /// <summary>Above 0 the cell lies under the fog of that land.</summary>
        public int fogIndex;

        /// <summary>Above 0 the land is bought in the shop.</summary>
        public int premiumLand;
        public string? unlockCurrencyId;
        public int unlockCurrencyAmount;
    }
}
