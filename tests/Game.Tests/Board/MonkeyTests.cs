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

    /// <summary>
    /// Hands that grab, drop, tap and split at random, often before the last move has ended. MONKEY_MOVES asks for more
    /// of them, MONKEY_SEED for others.
    /// </summary>
    [Fact]
    public void Wild_hands_lose_nothing()
    {
        var moves = int.Parse(Environment.GetEnvironmentVariable("MONKEY_MOVES") ?? "1500");
        var random = new RandomGenerator(int.Parse(Environment.GetEnvironmentVariable("MONKEY_SEED") ?? "7"));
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
