using Hollowmarch.Ecs;
using Hollowmarch.Engine;
using Hollowmarch.Game.Tests;
using Quorvel.Framework;
using Quorvel.Pinegrove;

namespace Hollowmarch.Desktop.Tests;

/// <summary>
/// A camp with something to do, and where to do it. The game's twin without a window sets it up, saves it, and knows
/// where each cell is seen: as a part of the window, from its lower left corner.
/// </summary>
internal sealed class CampPlan
{
    private static readonly string[] Objects = ["firewood_1", "firewood_1", "firewood_2", "firewood_2", "mushroom_1", "stone_1"];

    private readonly Vector2Int[] cells;
    private readonly Vector2Int fog;
    private readonly Vector2Int garden;

    public CampPlan(string folder)
    {
        using var game = new GameDriver();
        GameDriver.Contexts.player.currency.dict["gold"] = 1000;
        while (!PricedFog().Any())
        {
            UnlockFogActionSystem.UnlockNextFog();
            game.Step();
        }
        var free = FromTheMiddle(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Empty)).ToList();
        // What stands below a cell may hold a speech bubble in front of it.
        cells = [.. free.Where(cell => free.Contains(cell - new Vector2Int(0, 1))).Take(Objects.Length)];
        foreach (var (id, cell) in Objects.Zip(cells))
            GameServices.Entity.CreateCampObject(id, cell, isDead: false);
        garden = free.Except(cells).First();
        GameServices.Entity.CreateCampObject("garden_2", garden, isDead: false);
        game.Step();
        game.Restart();

        fog = PricedFog().First();
        game.Host.Quit();
        foreach (var file in Directory.GetFiles(game.DataFolder))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
    }

    /// <summary>Two merges and a swap.</summary>
    public (Vector2 From, Vector2 To)[] Drags { get; private set; } = [];

    /// <summary>A tile that can be cleared for gold, with two taps.</summary>
    public Vector2 Fog { get; private set; }

    /// <summary>Gives berries at its first taps.</summary>
    public Vector2 Garden { get; private set; }

    /// <summary>How many rows a window shows depends on its size.</summary>
    public void LookAt(string save, int width, int height)
    {
        using var game = new GameDriver(save, width, height);
        Drags = [.. cells.Select(PlaceOf).Chunk(2).Select(static pair => (pair[0], pair[1]))];
        (Fog, Garden) = (PlaceOf(fog), PlaceOf(garden));
    }

    /// <summary>What the save does not tell of all that was done; null when it tells everything.</summary>
    public string? FindMissing(SavedCamp camp)
    {
        var finds = camp.Objects.Count(static entry => entry.Id == "berries_2");
        (string What, bool IsThere)[] deeds =
        [
            ("the first merge", camp.Objects.Contains((cells[1], "firewood_2"))),
            ("the second merge", camp.Objects.Contains((cells[3], "firewood_3"))),
            ("the swap", camp.Objects.Contains((cells[5], "mushroom_1")) && camp.Objects.Any(static entry => entry.Id == "stone_1")),
            ($"one find in place of {finds}", finds == 1),
            ("the clear tile", camp.ClearTiles.Contains(fog)),
        ];
        var missing = string.Join(", ", deeds.Where(static deed => !deed.IsThere).Select(static deed => deed.What));
        return missing == "" ? null : missing;
    }

    /// <summary>Where the notice of the first start has its button.</summary>
    public static Vector2 FindAccept(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height, enterCamp: false, acceptsTerms: false);
        NoticeDialog? notice = null;
        game.RunUntil(() => (notice = Scene.Current.FindByName("ComplianceCanvas")?.GetInChildren<NoticeDialog>()) != null, "the notice");
        game.Run(1);
        var point = notice!.acceptButton.Rect.LocalToScreen(Vector2.Zero);
        return new Vector2(point.x / Screen.Width, point.y / Screen.Height);
    }

    private static IEnumerable<Vector2Int> PricedFog() =>
        FromTheMiddle(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.FogClearRequirement, GameMatcher.Unlockable));

    private static IEnumerable<Vector2Int> FromTheMiddle(Matcher<GameEntity> tiles) =>
        GameDriver.Contexts.game.GetGroup(tiles).GetEntities().Select(static tile => tile.gridElement.position)
            .OrderBy(static cell => (PlaceOf(cell) - new Vector2(0.5f, 0.5f)).LengthSquared());

    private static Vector2 PlaceOf(Vector2Int cell)
    {
        var point = GameDriver.ScreenPoint(cell);
        return new Vector2(point.x / Screen.Width, point.y / Screen.Height);
    }
}
