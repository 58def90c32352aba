namespace Quorvel.Pinegrove;

/// <summary>
/// The mist over a locked cell. The cells of a land melt into one even bank: first the edges of all its cells are drawn,
/// then their bodies, then row by row what stands in it. A land that opens earlier lies over the later ones.
/// </summary>
public sealed class Mist : Behaviour
{
    private const int OrdersOfBank = 200;
    private const int HighestRow = 50;

    private const float Cell = EntityService.TileSize;
    private const float Shift = 0.06f;
    private const float SkirtHeight = 0.7f;
    private const float SkirtDrop = 0.8f * Cell;

    /// <summary>Closes the gap above a tile two rows below.</summary>
    private const float LongSkirtDrop = 1.05f * Cell;

    private const float SwellShift = 0.2f;
    private const float Billowing = 1.25f;

    /// <summary>Open ground beside the mist has to look like ground, so the mist leans over no more of it than its gaps need.</summary>
    private const float Narrow = 0.92f;
    private const float FadedAlpha = 0.6f;

    private static readonly string[] Shapes = ["a", "b", "c", "d"];
    private static readonly string[] Clearings = ["thin-a", "thin-b", "thin-c"];
    private static readonly string[] DuskClearings = ["dusk-a", "dusk-b", "dusk-c"];
    private static readonly string[] Swells = ["swell-a", "swell-b"];
    private static readonly string[] Woods = ["wood-a", "hut", "wood-c", "swell-a", "wood-b", "deer", "wood-d", "swell-b", "mill", "wood-c"];

    private static readonly Color ShapeColor = Color.FromHex("b2b6dc");
    private static readonly Color DuskShapeColor = Color.FromHex("9a92d2");
    private static readonly Color PremiumShapeColor = Color.FromHex("e6cfb5");

    /// <summary>Body and edge by depth. The swells and woods have the colour of the edge.</summary>
    private static readonly (Color body, Color edge)[] Colors =
    [
        (Color.FromHex("fffdf3"), Color.FromHex("ffefb8")),
        (Color.FromHex("fffdf3"), Color.FromHex("ffefb8")),
        (Color.FromHex("dddff5"), Color.FromHex("f0f1fc")),
        (Color.FromHex("cbe2d9"), Color.FromHex("f0faf5")),
    ];

    public MistPart cover;

    /// <summary>Hangs over the soil where the board ends. Below thin mist the soil is seen, or the skirt would look like one more cell.</summary>
    public MistPart skirt;

    /// <summary>A clearing, a swell or a wood.</summary>
    public SpriteRenderer detail = null!;

    /// <summary>Moves the detail if it is a swell.</summary>
    public DriftingWisp drift = null!;

    /// <summary>The thing that lies on the cell.</summary>
    public SpriteRenderer hint = null!;

    /// <summary>Says that it will have to be woken.</summary>
    public SpriteRenderer asleep = null!;

    /// <summary>The wisps in a clearing have the colour of the mist around it, and in the evening that is another one.</summary>
    public bool isDusk;

    /// <summary>Lays the mist anew, as its neighbours and the lands opened so far demand.</summary>
    public void Spread(GameEntity tile, Color tint)
    {
        var map = MistMap.Of(tile);
        var cell = tile.gridElement.position;
        var (depth, bank) = (map.DepthOf(tile), map.BankOf(tile));
        var order = -(bank + 1) * OrdersOfBank;
        var (body, edge) = (tint, tint * Colors[(int)depth].edge);
        if (!tile.isPremiumLandTile)
            body *= Colors[(int)depth].body;

        var isInside = map.IsInside(cell, bank);
        if (isInside)
            ShowCore(map, cell, bank);
        else
            ShowShape(cover, cell, Offset(Dice(cell), Shift), depth == MistDepth.Far && Dice(cell) % 5 < 3 && map.HasRoomAround(cell) ? Billowing : Narrow);
        cover.edge.SceneObject.SetActive(!isInside);
        ShowSkirt(map, cell, depth);
        foreach (var part in (ReadOnlySpan<MistPart>)[cover, skirt])
        {
            part.edge.Color = edge;
            part.body.Color = body;
            part.edge.Order = order;
            part.body.Order = order + 1;
        }

        var row = order + 2 + 2 * (HighestRow - cell.y);
        ShowDetail(map, cell, depth, bank, row, edge);
        ShowHint(tile, depth, row);
    }

    /// <summary>Differs from cell to cell, so that the mist does not look stamped.</summary>
    internal static Sprite Shape(Vector2Int cell, string part = "") => Picture(Shapes[Dice(cell) % Shapes.Length] + part);

    private static Sprite Picture(string name) => Resources.LoadSprite($"tiles@mist-{name}");

    private static void ShowShape(MistPart part, Vector2Int cell, Vector2 place, float width, float height = 0)
    {
        var scale = new Vector2(width, height > 0 ? height : width);
        Show(part.edge, Shape(cell, "-edge"), place, scale);
        Show(part.body, Shape(cell), place, scale);
    }

    private static void Show(SpriteRenderer renderer, Sprite sprite, Vector2 place, Vector2? scale = null)
    {
        renderer.SceneObject.SetActive(true);
        renderer.Sprite = sprite;
        renderer.Size = scale is { } factor && factor != Vector2.One ? sprite.Size * factor : null;
        renderer.Transform.LocalPosition = place;
    }

    /// <summary>Nobody sees the outline here. Two such cells side by side share one picture, which saves drawing.</summary>
    private void ShowCore(MistMap map, Vector2Int cell, int bank)
    {
        var isLeft = cell.x % 2 == 0;
        var isPair = map.IsInside(cell + (isLeft ? new Vector2Int(1, 0) : new Vector2Int(-1, 0)), bank);
        var core = Picture("core");
        Show(cover.body, core, isPair ? new Vector2(Cell / 2, 0) : Vector2.Zero, new Vector2(isPair ? (core.Size.x + Cell) / core.Size.x : 1, 1));
        cover.body.SceneObject.SetActive(isLeft || !isPair);
    }

    private void ShowSkirt(MistMap map, Vector2Int cell, MistDepth depth)
    {
        var isLowest = depth > MistDepth.Near && map.TileAt(cell + new Vector2Int(0, -1)) == null;
        if (isLowest)
        {
            var drop = map.TileAt(cell + new Vector2Int(0, -2)) == null ? SkirtDrop : LongSkirtDrop;
            ShowShape(skirt, cell - Vector2Int.One, new Vector2(0, -drop), 1, SkirtHeight);
        }
        skirt.edge.SceneObject.SetActive(isLowest);
        skirt.body.SceneObject.SetActive(isLowest);
    }

    private void ShowDetail(MistMap map, Vector2Int cell, MistDepth depth, int bank, int row, Color color)
    {
        var dice = Dice(cell);
        if (depth <= MistDepth.Near)
        {
            var clearings = isDusk ? DuskClearings : Clearings;
            Show(detail, Picture(clearings[dice % clearings.Length]), Vector2.Zero);
            drift.Settle(Vector2.Zero, drifts: false);
            (detail.Color, detail.Order) = (Color.White, row);
            return;
        }
        var isEven = (cell.x + cell.y) % 2 == 0;
        var isShown = map.IsInBank(cell + new Vector2Int(1, 0), bank) && (isEven || dice % 3 == 0);
        detail.SceneObject.SetActive(isShown);
        if (!isShown)
            return;
        var kinds = depth == MistDepth.Far && isEven ? Woods : Swells;
        var (kind, place) = (kinds[dice % kinds.Length], new Vector2(Cell / 2, 0) + Offset(dice, SwellShift));
        Show(detail, Picture(kind), place);
        drift.Settle(place, drifts: Swells.Contains(kind));
        (detail.Color, detail.Order) = (color, depth == MistDepth.Far ? row : row + 1);
    }

    private void ShowHint(GameEntity tile, MistDepth depth, int row)
    {
        var isShown = depth < MistDepth.Far && tile.lockedTile.deadObjectId is { Length: > 0 };
        hint.SceneObject.SetActive(isShown);
        asleep.SceneObject.SetActive(isShown && depth <= MistDepth.Near && tile.lockedTile.deadIndex > 0);
        asleep.Order = row + 2;
        if (!isShown || !ConfigManager.TryGetConfigEntity(tile.lockedTile.deadObjectId!, out var thing) || thing is not { hasInfo: true, info.image: { } image })
            return;
        var sprite = Resources.LoadSprite(image);
        var isShape = depth == MistDepth.Waiting;
        hint.Sprite = isShape ? sprite.Icon : sprite;
        hint.Look = isShape ? Look.White : Look.Normal;
        hint.Color = !isShape ? Color.White.WithAlpha(FadedAlpha) : tile.isPremiumLandTile ? PremiumShapeColor : isDusk ? DuskShapeColor : ShapeColor;
        hint.Order = isShape ? row : row + 1;
    }

    /// <summary>Always the same number on the same cell.</summary>
    private static int Dice(Vector2Int cell)
    {
        var hash = (uint)(cell.x * 73856093) ^ (uint)(cell.y * 19349663);
        hash = (hash ^ (hash >> 13)) * 0x5bd1e995;
        return (int)((hash ^ (hash >> 15)) & 0xffffff);
    }

    /// <summary>Up to the given distance each way.</summary>
    private static Vector2 Offset(int dice, float distance) => new((dice / 16 % 9 - 4) * distance / 4, (dice / 256 % 9 - 4) * distance / 4);
}

public readonly record struct MistPart(SpriteRenderer edge, SpriteRenderer body);
