using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>One cell of a stage as its map describes it.</summary>
internal sealed record Cell(int Land, int Premium, bool IsDead, string Object, bool HasPrice)
{
    /// <summary>The land has to be bought.</summary>
    public bool IsPremium => Premium > 0;
}

/// <summary>
/// Reads the map of a stage and checks it against the rules of the loader: XML tiles, each tile for one kind of layer,
/// the property that counts first.
/// </summary>
internal sealed class StageMap
{
    private const uint MirroredBit = 0x80000000;

    private static readonly string[] BoardLayers = ["Ground", "Dead", "Fog", "Object", "UnlockPrice"];
    private static readonly Dictionary<string, string> FirstProperty = new() { ["Ground"] = "id", ["Dead"] = "index", ["Object"] = "id" };

    /// <summary>The home camp puts its first gifts here.</summary>
    private static readonly (int X, int Y)[] GiftCells = [(19, 6), (18, 6), (18, 5), (19, 5)];

    private readonly Content content;
    private readonly string path;
    private readonly Dictionary<int, Dictionary<string, string>> tiles = [];
    private readonly Dictionary<string, int[]> layers = [];
    private int width;
    private int height;

    private StageMap(Content content, string path) => (this.content, this.path) = (content, path);

    public Dictionary<(int X, int Y), Cell> Cells { get; } = [];

    public static StageMap Load(Content content, Record stage)
    {
        var map = new StageMap(content, $"Data/Stages/{stage.Text("StageConfig.mapFile")}.tmx");
        if (!content.Files.Exists(map.path))
        {
            content.Report(stage, "StageConfig.mapFile", $"there is no '{map.path}'");
            return map;
        }
        try
        {
            map.Read(stage);
        }
        catch (Exception error) when (error is XmlException or ArgumentNullException or FormatException or OverflowException)
        {
            content.Report(map.path, "whole file", "", $"cannot be read: {error.Message}");
        }
        return map;
    }

    private void Read(Record stage)
    {
        var source = XDocument.Parse(content.Files.Text(path)).Root!;
        (width, height) = ((int)source.Attribute("width")!, (int)source.Attribute("height")!);
        foreach (var tileset in source.Elements("tileset"))
            ReadTileset(tileset);
        foreach (var layer in source.Elements("layer"))
            ReadLayer(layer);
        foreach (var piece in source.Elements("objectgroup").Elements("object"))
            CheckPiece(piece);
        for (var i = 0; i < width * height; i++)
            ReadCell(i % width, height - 1 - i / width, i);
        CheckLands();
        CheckView(stage);
        if (stage.Id == "camp_3")
        {
            foreach (var cell in GiftCells.Where(cell => Cells.GetValueOrDefault(cell) is not { Land: 0 }))
                Report(cell, "has to be open ground for the first gifts");
        }
    }

    private void Report(string place, string text) => content.Report(path, place, "", text);

    /// <summary>The map editor counts the rows from above, the game from below.</summary>
    private void Report((int X, int Y) cell, string text) => Report($"({cell.X}, {height - 1 - cell.Y})", text);

    private void ReadTileset(XElement tileset)
    {
        var file = $"Data/Tilesets/{Path.GetFileName((string?)tileset.Attribute("source") ?? "none")}";
        if (!content.Files.Exists(file))
        {
            Report(file, "is missing; a tileset has to be a file of its own");
            return;
        }
        var source = XDocument.Parse(content.Files.Text(file)).Root!;
        foreach (var image in source.Descendants("image").Select(image => (string)image.Attribute("source")!))
        {
            if (!content.Files.Exists(Path.GetRelativePath(".", Path.Combine("Data/Tilesets", image)).Replace('\\', '/')))
                content.Report(file, image, "", "this picture is missing");
        }
        foreach (var tile in source.Elements("tile"))
        {
            var properties = tile.Elements("properties").Elements("property")
                .ToDictionary(property => (string)property.Attribute("name")!, property => (string)property.Attribute("value")!);
            if (properties.GetValueOrDefault("picture") is { } picture && !content.HasPicture(picture))
                content.Report(file, $"tile {(int)tile.Attribute("id")!}", "picture", $"there is no '{picture}'");
            if (!tiles.TryAdd((int)tileset.Attribute("firstgid")! + (int)tile.Attribute("id")!, properties))
                Report(file, "shares tile numbers with another tileset");
        }
    }

    private void ReadLayer(XElement layer)
    {
        var name = (string)layer.Attribute("name")!;
        var numbers = layer.Elements("data").Elements("tile")
            .Select(tile => long.Parse((string?)tile.Attribute("gid") ?? "0", CultureInfo.InvariantCulture)).ToArray();
        if (numbers.Length != width * height)
            Report(name, "is not stored as XML tiles, one for each cell");
        foreach (var number in numbers.Where(number => number != 0 && (number > int.MaxValue || !tiles.ContainsKey((int)number))).Distinct())
            Report(name, $"tile {number} is unknown, or turned or mirrored");
        if (!layers.TryAdd(name, [.. numbers.Select(number => number > int.MaxValue ? 0 : (int)number)]))
            Report(name, "is there twice");
        if (!BoardLayers.Contains(name))
            return;
        foreach (var number in layers[name].Distinct().Where(tiles.ContainsKey))
        {
            if (layers.FirstOrDefault(other => other.Key != name && other.Value.Contains(number)).Key is { } other)
                Report(name, $"tile {number} is used in the layer {other} as well");
            if (FirstProperty.TryGetValue(name, out var first) && tiles[number].Keys.FirstOrDefault() != first)
                Report(name, $"the first property of tile {number} should be '{first}'");
        }
    }

    /// <summary>A piece of the landscape around the board. It may be mirrored, which the highest bit of its number says.</summary>
    private void CheckPiece(XElement piece)
    {
        var number = (int)((uint)piece.Attribute("gid")! & ~MirroredBit);
        if (tiles.GetValueOrDefault(number)?.ContainsKey("picture") != true)
            Report($"object {(int)piece.Attribute("id")!}", "shows no picture of the landscape");
    }

    private void ReadCell(int x, int y, int index)
    {
        var (ground, dead, fog, item, price) = (At("Ground"), At("Dead"), At("Fog"), At("Object"), At("UnlockPrice"));
        if (ground is null)
        {
            if (dead is not null || fog is not null || item is not null || price is not null)
                Report((x, y), "lies outside the board, yet something is there");
            return;
        }
        var id = item?.GetValueOrDefault("id") ?? "";
        Cells[(x, y)] = new Cell(Number(fog, "index"), Number(fog, "premium_land"), dead is not null, id, price is not null);

        if (content.Find(ground.GetValueOrDefault("id") ?? "", "TileConfig") is null)
            Report((x, y), $"there is no ground '{ground.GetValueOrDefault("id")}'");
        if (dead is not null && id == "")
            Report((x, y), "is dead, but nothing is there");
        if (price is not null && (fog is null || content.Find(price.GetValueOrDefault("currencyId") ?? "", "CurrencyConfig") is null))
            Report((x, y), "a price needs fog and a currency");
        if (id != "" && content.Find(id, "GridObject") is null)
            Report((x, y), $"there is no object '{id}'");
        else if (id != "" && dead is not null && !content.Records[id].Has("MergeConfig"))
            Report((x, y), $"'{id}' is dead, but nothing can wake the last step of a chain");
        else if (id != "" && fog is not null && content.Records[id].Names("GridObject.size").Length > 0
            && (content.Records[id].Number("GridObject.size.x") > 1 || content.Records[id].Number("GridObject.size.y") > 1))
            Report((x, y), $"'{id}' is larger than its cell of fog");
        else if (id != "" && price?.GetValueOrDefault("currencyId") == "gold")
            CheckPrice((x, y), content.Records[id], dead is not null, Number(price, "currencyAmount"));

        Dictionary<string, string>? At(string layer) =>
            layers.TryGetValue(layer, out var numbers) && index < numbers.Length ? tiles.GetValueOrDefault(numbers[index]) : null;

        static int Number(Dictionary<string, string>? properties, string name) =>
            int.Parse(properties?.GetValueOrDefault(name) ?? "0", CultureInfo.InvariantCulture);
    }

    /// <summary>Nobody should pay more for a thing than it holds in coins, or than the shop asks for it. One that sleeps counts as what it becomes.</summary>
    private void CheckPrice((int X, int Y) cell, Record thing, bool isDead, int price)
    {
        var gain = isDead ? content.Records[thing.Text("MergeConfig.next")] : thing;
        var coins = ActionRules.Money(content, gain.Text("TapActionConfig.doubleTapAction"), "gold");
        var worth = gain.Text("ObjectBuyConfig.currency") == "gold" ? gain.Number("ObjectBuyConfig.currencyAmount") : coins;
        if (worth > 0 && worth < price)
            Report(cell, $"'{thing.Id}' costs {price} coins, but is worth {worth}");
    }

    /// <summary>The camera never leaves its rectangle, so all of the board has to be in there.</summary>
    private void CheckView(Record stage)
    {
        if (Cells.Keys.Any(cell => IsOutside(cell.X, width, "x") || IsOutside(cell.Y, height, "y")))
            content.Report(stage, "StageConfig.cameraCenter", "a part of the board is out of the view; it counts from the board's middle, 1.25 to a cell, and cameraSize is all that can be seen around it");

        bool IsOutside(int cell, int cells, string side) =>
            Math.Abs((cell + 0.5 - cells / 2.0) * EntityService.TileSize - stage.Number($"StageConfig.cameraCenter.{side}")) > stage.Number($"StageConfig.cameraSize.{side}") / 2;
    }

    /// <summary>Lands open one after the other, each beside ground that is open by then.</summary>
    private void CheckLands()
    {
        var lands = Cells.Values.Where(cell => cell is { IsPremium: false, Land: > 0 }).Select(cell => cell.Land).Distinct().Order().ToArray();
        if (!lands.SequenceEqual(Enumerable.Range(1, lands.Length)))
            Report("Fog", $"the lands are numbered {string.Join(", ", lands)}");
        if (Cells.Values.Any(cell => cell.IsPremium && cell.Land <= lands.Length + 1))
            Report("Fog", "leave a number free before the land that is bought, or a talk would open it");
        foreach (var sold in Cells.Values.Where(cell => cell.IsPremium).GroupBy(cell => cell.Premium, cell => cell.Land))
        {
            if (sold.Distinct().Order().ToArray() is { Length: > 1 } same)
                Report("Fog", $"the lands {string.Join(" and ", same)} have the same premium_land {sold.Key}; each needs its own");
        }
        foreach (var land in lands)
        {
            if (!Cells.Any(cell => cell.Value.Land == land && Neighbours(cell.Key).Any(beside => Cells.GetValueOrDefault(beside)?.Land < land)))
                Report($"land {land}", "touches nothing that is open by then");
        }

        static (int, int)[] Neighbours((int X, int Y) cell) => [(cell.X + 1, cell.Y), (cell.X - 1, cell.Y), (cell.X, cell.Y + 1), (cell.X, cell.Y - 1)];
    }
}
