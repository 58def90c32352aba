using System.Xml.Linq;

namespace Quorvel.Pinegrove;

/// <summary>
/// The country around a board. Its pieces are placed by hand in the object layers of the stage's map: a layer in index order
/// lies flat on the ground, in any other the nearer piece hides the one behind.
/// </summary>
public static class Landscape
{
    /// <summary>Set in the number of a piece that is mirrored.</summary>
    private const uint MirroredBit = 0x80000000;

    /// <summary>So far the country goes on beyond each side of its ground.</summary>
    private const float WingCells = 8;

    /// <summary>Makes a background scene of each stage map, under the map's name.</summary>
    public static void Register()
    {
        foreach (var file in Resources.ListFiles(StageTileMapLoader.STAGE_FOLDER, "*.tmx"))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            Templates.Register($"Scenes/{name}", root => Build(root, Tiled.Read(file)));
        }
    }

    private static void Build(SceneObject root, XElement map)
    {
        var scale = EntityService.TileSize / Number(map, "tilewidth");
        var middle = new Vector2(Number(map, "width") * Number(map, "tilewidth"), Number(map, "height") * Number(map, "tileheight")) / 2;
        var tiles = Tiled.LoadTilesets(map.Elements("tileset"), StageTileMapLoader.STAGE_TILESETS_FOLDER);
        // The helpers belong to the board, wherever they stand in the file.
        var layers = map.Elements("objectgroup").Where(static layer => layer.Text("name") != StageTileMapLoader.HELPERS).ToList();
        var (sides, wing) = (FindSides(layers), WingCells * Number(map, "tilewidth"));
        var order = 0;
        foreach (var layer in layers)
        {
            var tint = (string?)layer.Attribute("tintcolor") is { } text ? Color.FromHex(text) : Color.White;
            var pieces = layer.Elements("object");
            if ((string?)layer.Attribute("draworder") != "index")
                pieces = pieces.OrderBy(piece => Number(piece, "y"));
            foreach (var piece in pieces)
            {
                // Shapes and the tiles that help whoever draws the map are no scenery.
                if ((uint?)piece.Attribute("gid") is not { } number
                    || tiles.GetValueOrDefault((int)(number & ~MirroredBit))?.Get<PictureData>().picture is not { } picture)
                    continue;
                var size = new Vector2(Number(piece, "width"), Number(piece, "height"));
                foreach (var (x, isMirrored) in Reflect(Number(piece, "x") + size.x / 2, sides, wing))
                {
                    var foot = new Vector2(x - middle.x, middle.y - Number(piece, "y"));
                    var renderer = new SceneObject("Piece", root) { Transform = { LocalPosition = foot * scale } }.Add<SpriteRenderer>();
                    renderer.Sprite = Resources.LoadSprite(picture);
                    renderer.Size = size * scale;
                    renderer.Pivot = new Vector2(0.5f, 0);
                    renderer.FlipX = (number & MirroredBit) != 0 != isMirrored;
                    renderer.Color = tint;
                    renderer.SortingLayer = SortingLayers.Background;
                    renderer.Order = order++;
                }
            }
        }
    }

    /// <summary>From where to where the ground reaches: the map's first piece and its equals.</summary>
    private static (float Left, float Right) FindSides(List<XElement> layers)
    {
        var pieces = layers.Elements("object").Where(static piece => piece.Attribute("gid") != null).ToList();
        var ground = pieces.Where(piece => Picture(piece) == Picture(pieces[0])).ToList();
        return ground.Count == 0 ? default
            : (ground.Min(static piece => Number(piece, "x")), ground.Max(static piece => Number(piece, "x") + Number(piece, "width")));

        static uint Picture(XElement piece) => (uint)piece.Attribute("gid")! & ~MirroredBit;
    }

    /// <summary>
    /// The widest windows see more than the map holds. There the country goes on as in a mirror that stands at its side, in place
    /// of what hangs over.
    /// </summary>
    private static IEnumerable<(float X, bool IsMirrored)> Reflect(float x, (float Left, float Right) sides, float wing)
    {
        if (x < sides.Left || x > sides.Right)
            yield break;
        yield return (x, false);
        if (x < sides.Left + wing)
            yield return (2 * sides.Left - x, true);
        if (x > sides.Right - wing)
            yield return (2 * sides.Right - x, true);
    }

    private static float Number(XElement element, string attribute) => (float)element.Attribute(attribute)!;

    private sealed class PictureData : Tiled.ITileData
    {
        public string? picture;

        public void Parse(IEnumerable<XElement> properties) =>
            picture = properties.FirstOrDefault(static property => property.Text("name") == "picture")?.Text("value");
    }
}
