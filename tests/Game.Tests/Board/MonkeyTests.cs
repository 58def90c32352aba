using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class MonkeyTests
{
    private const int Width = 6;
    private const int Height = 5;

    /// <summary>Two objects of a step are worth one of the next, so nothing that hands can do changes the sum.</summary>
    private static int Worth => Meadow.Context.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject).NoneOf(GameMatcher.Destroyed)).GetEntities()
        .Select(static entity => entity.id.value.Split('_')).Where(static id => id[0] is "firewood" or "stone").Sum(static id => 1 << int.Parse(id[1]));

    /// <summary>Hands that grab, drop and split at random, often before the last move has ended.</summary>
    [Fact]
    public void Wild_hands_lose_nothing()
    {
        var (moves, random) = Plan(1500);
        using var meadow = new Meadow(Width, Height);
        GameDriver.Contexts.player.currency.dict["gem"] = 1e6;
        for (var move = 0; move < moves; move++)
        {
            if (Meadow.Objects.Count < 8)
                Fill(meadow, ref random);
            var before = Worth;
            Vector2 from = Anywhere(ref random), to = Anywhere(ref random);
            var touched = Meadow.Objects.Keys.ElementAt(random.Range(0, Meadow.Objects.Count));
            if (random.Range(0, 10) > 0)
                from = touched;
            meadow.Drag(from.x, from.y, random.Range(0, 6) == 0 ? from.x : to.x, to.y, frames: random.Range(1, 4));
            if (random.Range(0, 12) == 0 && Meadow.Grid.Get(EntityGrid.OBJECTS, touched, out var split))
                split.isSplitCommand = true;
            for (var frames = random.Range(0, 12); frames > 0; frames--)
                meadow.Game.Step(random.Range(0.001f, 0.05f));
            BoardRules.AssertSound(Meadow.Context);
            Assert.True(Worth == before, $"{before} became {Worth} in move {move}.");
        }
        Assert.Empty(meadow.Faults);
    }

    /// <summary>A restless player in the real camp, who taps everything, opens lands and clears tiles, and now and then closes the game.</summary>
    [Fact]
    public void The_camp_outlives_a_wild_player()
    {
        var (moves, random) = Plan(300);
        using var game = new GameDriver();
        for (var move = 1; move <= moves; move++)
        {
            foreach (var id in (string[])["gold", "gem", "energy"])
                GameDriver.Contexts.player.currency.dict[id] = 1000;
            if (random.Range(0, 40) == 0)
                UnlockFogActionSystem.UnlockNextFog();
            Vector2 from = AnyPoint(ref random), to = AnyPoint(ref random);
            if (random.Range(0, 2) == 0)
                game.Touch(from);
            else
                game.Drag(from, to, random.Range(1, 5));
            for (var frames = random.Range(0, 20); frames > 0; frames--)
                game.Step(random.Range(0.001f, 0.05f));
            if (random.Range(0, 5) == 0)
                UIManager.Instance!.HideAllPopups();
            BoardRules.AssertSound(GameDriver.Contexts.game);
            if (move % 150 != 0)
                continue;
            game.Run(1);
            var before = Standing();
            game.Restart();
            Assert.Equal(before, Standing());
        }
        Assert.Empty(game.Faults.Select(static fault => $"{fault.Text} {fault.Exception}"));
    }

    /// <summary>MONKEY_MOVES asks for more moves than usual, MONKEY_SEED for others.</summary>
    private static (int Moves, RandomGenerator Random) Plan(int usualMoves) =>
        (Setting("MONKEY_MOVES", usualMoves), new RandomGenerator(Setting("MONKEY_SEED", 7)));

    private static int Setting(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out var value) ? value : usual;

    private static Vector2 AnyPoint(ref RandomGenerator random) => new(random.Range(0f, Screen.Width), random.Range(0f, Screen.Height));

    private static List<string> Standing() => [.. GameDriver.Contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement))
        .GetEntities().Select(static entity => $"{entity.gridElement.position} {entity.id.value} {entity.isDeadObject}").Order()];

    /// <summary>Cells and places between them, also beyond the edge.</summary>
    private static Vector2 Anywhere(ref RandomGenerator random) => new(random.Range(-1f, Width), random.Range(-1f, Height));

    private static void Fill(Meadow meadow, ref RandomGenerator random)
    {
        string[] kinds = ["firewood_1", "firewood_2", "firewood_3", "stone_1", "stone_2"];
        foreach (var cell in EntityGrid.GetGridPositions(Vector2Int.Zero, Meadow.Grid.Size))
        {
            if (!Meadow.Grid.Get(EntityGrid.OBJECTS, cell, out _) && random.Range(0, 10) > 1)
                GameServices.Entity.CreateCampObject(kinds[random.Range(0, kinds.Length)], cell, isDead: random.Range(0, 5) == 0);
        }
        meadow.Game.Step();
    }
}
