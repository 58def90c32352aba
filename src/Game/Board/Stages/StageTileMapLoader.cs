/*
 * Turns the Tiled map of a stage into the Map that the game works with. Load answers from the one
 * map it keeps, or calls Read, which has Tiled parse and check the XML, loads the tilesets that
 * the map names, and then runs Fill for each kind of tile layer. Fill looks up a cell's number in
 * those tilesets and has the tile's properties parsed by the data class of that layer; the lambda
 * passed to it decides where the result goes. Helper objects come last and take their ids from the
 * same tilesets.
 */
using System.Xml.Linq;

namespace Quorvel.Pinegrove;

/// <summary>Reads the map of a stage: what each cell of the board is, and what stands there at the beginning.</summary>
public static class StageTileMapLoader
{
    public const string STAGE_FOLDER = "Data/Stages/";
    /// <summary>
    /// Only the file name of a tileset's source is kept: "../Other/ground.tsx" is read from
    /// "Data/Tilesets/ground".
    /// </summary>
    public const string STAGE_TILESETS_FOLDER = "Data/Tilesets/";

    /// <summary>The layer of the map with places of the board that have a name.</summary>
    internal const string HELPERS = "Helpers";

    private static readonly PerRun<LastMap> last = new(static () => new LastMap());

    /// <summary>The last map is kept, and nobody changes it.</summary>
    public static StageGameStateSystem.Map Load(string stageId, bool reload)
    {
        var cache = last.Value;
        if (!reload && cache.loadedMap != null && cache.loadedMapId == stageId)
            return cache.loadedMap;
        // Read throws before the cache is touched, so a map that fails to load leaves the previous
        // one in place.
        var map = Read(STAGE_FOLDER + stageId);
        (cache.loadedMap, cache.loadedMapId) = (map, stageId);
        return map;
    }

    private static StageGameStateSystem.Map Read(string path)
    {
        var source = Tiled.Read(path);
        Log.Info(path);
        // Only the root element and its attributes are logged, and before the check below, so the
        // log also describes a map that is then refused.
        Log.Info($"{new XElement(source.Name, source.Attributes())}");
        Tiled.RefuseUnreadable(source, path);
        var size = new Vector2Int(Required("width"), Required("height"));
        var map = new StageGameStateSystem.Map(size);
        // Keyed by the number used on the map: tile 4 of a tileset with firstgid 101 is found
        // under 105.
        var known = Tiled.LoadTilesets(source.Elements("tileset"), STAGE_TILESETS_FOLDER);

        Fill<GroundTileData>("Ground", (x, y, ground) => map.tiles[x, y].id = ground.id);
        Fill<DeadTileData>("Dead", (x, y, dead) => map.tiles[x, y].deadIndex = dead.index);
        Fill<FogTileData>("Fog", (x, y, fog) =>
        {
            map.tiles[x, y].fogIndex = fog.index;
            map.tiles[x, y].premiumLand = fog.premiumLand;
        });
        Fill<UnlockPriceData>("UnlockPrice", (x, y, price) =>
            (map.tiles[x, y].unlockCurrencyId, map.tiles[x, y].unlockCurrencyAmount) = (price.currencyId, price.currencyAmount));
        Fill<ObjectTileData>("Object", (x, y, item) => map.objects[x, y] = item.id);

        // The size in pixels turns places into fractions: on a map of 10 tiles of 64 pixels, an
        // object at x 288 with width 64 has its centre at 320 of 640, which is 0.5.
        map.helpers = Tiled.GetObjects(source.Elements("objectgroup"), HELPERS,
            new Vector2(size.x * Required("tilewidth"), size.y * Required("tileheight")));
        // A helper whose number is in no tileset stays in the list with a null id.
        foreach (var helper in map.helpers)
            helper.id = known.GetValueOrDefault(helper.gid)?.Get<HelpersData>().id;
        return map;

        // A missing, non-numeric, zero or negative attribute ends the load, so the width that Fill
        // divides by is at least 1.
        int Required(string attribute) =>
            source.Number(attribute) is { } number and > 0 ? number : throw new InvalidDataException($"{path}: the map has no {attribute}");

        // The file begins with the top row, the board with the bottom one.
        void Fill<T>(string layer, Action<int, int, T> fill)
            where T : Tiled.ITileData, new()
        {
            var numbers = Tiled.GetTileDataIds(source.Elements("layer"), layer);
            // Layers of the same name arrive as one run of numbers, so a second one after a full
            // first is ignored. A run that is too short leaves the last cells, at the bottom of
            // the board, as they were.
            for (var i = 0; i < Math.Min(numbers.Length, size.x * size.y); i++)
            {
                // Number 0 is an empty cell; it and unknown numbers leave the cell untouched. On a
                // map 4 wide and 3 high, i = 0 fills (0, 2), i = 5 fills (1, 1) and i = 11 fills
                // (3, 0).
                if (numbers[i] > 0 && known.TryGetValue(numbers[i], out var tile))
                    fill(i % size.x, size.y - 1 - i / size.x, tile.Get<T>());
            }
        }
    }

    private sealed class LastMap
    {
        public StageGameStateSystem.Map? loadedMap;
        public string? loadedMapId;
    }

    /// <summary>Only the first property counts.</summary>
    public abstract class IdData : Tiled.ITileData
    {
        public string? id;

        /// <summary>
        /// The id is null when the tile has no properties, when its value is empty, or when another
        /// property stands before it.
        /// </summary>
        public void Parse(IEnumerable<XElement> properties) =>
            id = properties.FirstOrDefault() is { } first && first.Text("name") == "id" ? first.Text("value") : null;
    }

    public sealed class GroundTileData : IdData;

    public sealed class ObjectTileData : IdData;

    public sealed class HelpersData : IdData;

    /// <summary>Only the first property counts.</summary>
    public sealed class DeadTileData : Tiled.ITileData
    {
        public int index;

        /// <summary>
        /// Without a usable number the index is 0, the same as a 0 written in the tileset.
        /// </summary>
        public void Parse(IEnumerable<XElement> properties) =>
            index = properties.FirstOrDefault() is { } first && first.Text("name") == "index" ? first.Number("value") ?? 0 : 0;
    }

    public sealed class FogTileData : Tiled.ITileData
    {
        public int index;
        /// <summary>
        /// Stays -1 when the tile has no premium_land or its value is no whole number, which keeps
        /// it apart from a written 0.
        /// </summary>
        public int premiumLand = -1;

        public void Parse(IEnumerable<XElement> properties)
        {
            foreach (var property in properties)
            {
                if (property.Text("name") == "index")
                    index = property.Number("value") ?? index;
                if (property.Text("name") == "premium_land")
                    premiumLand = property.Number("value") ?? premiumLand;
            }
        }
    }

    public sealed class UnlockPriceData : Tiled.ITileData
    {
        public string? currencyId;
        public int currencyAmount;

        /// <summary>
        /// The order of the two properties does not matter. An amount that is no whole number
        /// leaves the earlier value, 0 at first, while an empty currencyId gives null.
        /// </summary>
        public void Parse(IEnumerable<XElement> properties)
        {
            foreach (var property in properties)
            {
                if (property.Text("name") == "currencyId")
                    currencyId = property.Text("value");
                if (property.Text("name") == "currencyAmount")
                    currencyAmount = property.Number("value") ?? currencyAmount;
            }
        }
    }
}
