using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Quorvel.Pinegrove;

/// <summary>Reads the parts of a Tiled map. Entries that lack something are left out.</summary>
public static class Tiled
{
    /// <summary>What the properties of a tile mean in one kind of layer.</summary>
    public interface ITileData
    {
        void Parse(IEnumerable<XElement> properties);
    }

    /// <summary>An object placed freely on the map; its place is that of its centre, from 0 to 1 across and up the map.</summary>
    public sealed class ObjectInfo
    {
        public int gid;
        public string? id;
        public Vector2 normalizedPosition;
        public List<(string name, string value)> properties = [];
    }

    /// <summary>What a tile's properties say to a kind of layer; most tiles serve only one.</summary>
    public sealed class TileProperties(IEnumerable<XElement> xmlProperties)
    {
        private ITileData? parsedData;

        public T Get<T>()
            where T : ITileData, new()
        {
            if (parsedData is T known)
                return known;
            var data = new T();
            data.Parse(xmlProperties);
            parsedData = data;
            return data;
        }
    }

    /// <summary>The root of a map or tileset. A document type, which could reach for other files, is refused.</summary>
    public static XElement Read(string path)
    {
        var text = Resources.LoadText(path) ?? throw new FileNotFoundException($"There is no map file {path}");
        using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
        try
        {
            return XElement.Load(reader);
        }
        catch (XmlException exception)
        {
            var reason = text.Contains("<!DOCTYPE", StringComparison.Ordinal) ? "a map may have no DOCTYPE line" : exception.Message;
            throw new InvalidDataException($"{path}: {reason}", exception);
        }
    }

    /// <summary>What Tiled can write but nobody here reads would look like an empty map.</summary>
    public static void RefuseUnreadable(XElement map, string path)
    {
        if (map.Text("infinite") == "1")
            throw new InvalidDataException($"{path}: the map is infinite. Switch that off in Tiled's map properties");
        if (map.Elements("tileset").Any(static tileset => tileset.Attribute("source") == null))
            throw new InvalidDataException($"{path}: a tileset is embedded in the map. Export it to a file of its own");
        if (map.Elements("layer").FirstOrDefault(static layer => layer.Elements("data").Attributes("encoding").Any()) is { } layer)
            throw new InvalidDataException($"{path}: the layer {layer.Text("name")} is not stored as XML. Set the tile layer format in Tiled's map properties");
    }

    /// <summary>All tiles that the map can use, by their number on it.</summary>
    public static Dictionary<int, TileProperties> LoadTilesets(IEnumerable<XElement> tilesets, string folder)
    {
        var tiles = new Dictionary<int, TileProperties>();
        foreach (var tileset in tilesets)
        {
            if (tileset.Text("source") is { } source && tileset.Number("firstgid") is { } first)
                LoadTilesetXml(folder + Path.GetFileNameWithoutExtension(source), first, tiles);
        }
        return tiles;
    }

    public static void LoadTilesetXml(string path, int first, Dictionary<int, TileProperties> tiles)
    {
        foreach (var tile in Read(path).Elements("tile"))
        {
            if (tile.Number("id") is { } id && !tiles.TryAdd(first + id, new TileProperties(tile.Elements("properties").Elements("property"))))
                throw new InvalidDataException($"{path} shares the tile number {first + id} with another tileset of the map");
        }
    }

    /// <summary>The tile numbers of all layers of that name, row by row from the top.</summary>
    public static int[] GetTileDataIds(IEnumerable<XElement> layers, string name) =>
    [
        .. layers.Where(layer => layer.Text("name") == name).Elements("data").Elements("tile")
            .Select(static tile => tile.Number("gid") ?? 0),
    ];

    /// <param name="mapSize">In pixels.</param>
    public static List<ObjectInfo> GetObjects(IEnumerable<XElement> groups, string name, Vector2 mapSize)
    {
        var objects = new List<ObjectInfo>();
        foreach (var item in groups.Where(group => group.Text("name") == name).Elements("object"))
        {
            if (item.Number("gid") is not { } gid || item.Length("x") is not { } x || item.Length("y") is not { } y
                || item.Length("width") is not { } width || item.Length("height") is not { } height)
                continue;
            objects.Add(new ObjectInfo
            {
                gid = gid,
                normalizedPosition = new Vector2((x + width / 2) / mapSize.x, 1 - (y - height / 2) / mapSize.y),
                properties =
                [
                    .. from property in item.Elements("properties").Elements("property")
                       where property.Text("name") != null && property.Text("value") != null
                       select (property.Text("name")!, property.Text("value")!),
                ],
            });
        }
        return objects;
    }

    extension(XElement element)
    {
        /// <summary>An attribute, or null when it is missing or empty.</summary>
        internal string? Text(string attribute) => (string?)element.Attribute(attribute) is { Length: > 0 } text ? text : null;

        internal int? Number(string attribute) =>
            int.TryParse(element.Text(attribute), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : null;

        private float? Length(string attribute) =>
            float.TryParse(element.Text(attribute), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;
    }
}
