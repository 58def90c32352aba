using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>New players play for an evening and come back later, with all that the game really does.</summary>
public sealed class PlayTests(ITestOutputHelper output)
{
    /// <summary>PLAYERS asks for so many of them, who play for two hours each. What their time was like is written down.</summary>
    [Fact]
    public void New_players_get_along()
    {
        var isLong = int.TryParse(Environment.GetEnvironmentVariable("PLAYERS"), out var players);
        int[] minutes = isLong ? [60, 20, 20, 20] : [15, 5];
        var diaries = Enumerable.Range(1, isLong ? players : 1).Select(seed => Play(seed, minutes)).ToArray();
        foreach (var entries in diaries.SelectMany(static diary => diary.Entries).GroupBy(static entry => entry.Key))
        {
            var values = entries.Select(static entry => entry.Value).Order().ToArray();
            output.WriteLine($"{entries.Key}: {values[0]:0.#}, {values[values.Length / 2]:0.#}, {values[^1]:0.#}");
        }
    }

    /// <summary>Chests need a free cell to open, and older versions let a camp fill up with them.</summary>
    [Fact]
    public void A_camp_full_of_chests_gets_going_again()
    {
        using var game = new GameDriver(width: 2436, height: 1400);
        foreach (var thing in GameDriver.Contexts.game.GetGroup(GameMatcher.Draggable).GetEntities().Where(static thing => !thing.isDeadObject && !thing.isRequireEnergy))
        {
            thing.RemoveFromGrid();
            thing.isDestroyed = true;
        }
        game.Step();
        while (Keeper.FreeCells > 0)
        {
            GameDriver.Put("chest_1");
            game.Step();
        }
        var keeper = new Keeper(game, 1);
        for (var end = Time.UtcNow.AddMinutes(5); Time.UtcNow < end && !keeper.Deeds.ContainsKey("deliver");)
            keeper.Act();
        Assert.Contains("deliver", keeper.Deeds.Keys);
    }

    private static Diary Play(int seed, int[] sessions)
    {
        var random = new RandomGenerator(seed);
        using var game = new GameDriver(width: 2436, height: 1400, hasTutorial: true);
        RandomGenerator.Global = new RandomGenerator(seed);
        var keeper = new Keeper(game, seed);
        var diary = new Diary();
        foreach (var minutes in sessions)
        {
            if (diary.Minutes > 0)
                Leave(game, keeper, TimeSpan.FromMinutes(random.Range(100, 600)), random.Range(0, 3));
            for (var end = diary.Minutes + minutes; diary.Minutes < end;)
            {
                var time = Time.UtcNow;
                var isBusy = keeper.Act();
                BoardRules.AssertSound(GameDriver.Contexts.game);
                if (game.Faults.FirstOrDefault() is { Text: not null } fault)
                    Assert.Fail($"Player {seed}: {fault.Text} {fault.Exception}");
                diary.Write((Time.UtcNow - time).TotalMinutes, isBusy);
            }
        }
        var told = Told.All(game);
        Told.AssertSound(told, sessions.Length - 1);
        foreach (var kind in told.CountBy(static told => told.Kind))
            diary.Entries[$"events of \"{kind.Key}\""] = kind.Value;
        foreach (var (deed, times) in keeper.Deeds)
            diary.Entries[$"times to {deed}"] = times;
        return diary;
    }

    private static void Leave(GameDriver game, Keeper keeper, TimeSpan time, int way)
    {
        if (way == 0)
        {
            keeper.Leave("minimised", () =>
            {
                game.Host.Pause(true);
                game.Host.PassTime(time);
                game.Host.Pause(false);
            });
        }
        else
        {
            keeper.Leave(way == 1 ? "closed" : "crashed", () =>
            {
                GameServices.Data.SaveAll();
                game.Restart(time, crash: way == 2);
            });
        }
        // However it was left, there is something to do again.
        Assert.True(keeper.Act());
    }

    private sealed class Diary
    {
        public double Minutes { get; private set; }

        public Dictionary<string, double> Entries { get; } = new() { ["fewest free cells"] = double.MaxValue };

        private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

        public void Write(double minutes, bool isBusy)
        {
            var ten = (int)(Minutes / 10);
            Minutes += minutes;
            var energy = Player.currency.dict[Constants.Currencies.ENERGY];
            if (energy < 1)
                Entries.TryAdd("minute in which energy first runs out", Minutes);
            Entries.TryAdd($"minute of level {Player.playerLevel.value}", Minutes);
            Entries["fewest free cells"] = Math.Min(Entries["fewest free cells"], Keeper.FreeCells);
            var idle = $"minutes with nothing to do in half hour {(int)(Minutes / 30) + 1}";
            Entries[idle] = Entries.GetValueOrDefault(idle) + (isBusy ? 0 : minutes);
            if ((int)(Minutes / 10) == ten)
                return;
            var time = $"after {ten + 1}0 minutes";
            Entries[$"{time} level"] = Player.playerLevel.value;
            Entries[$"{time} energy"] = energy;
            Entries[$"{time} free cells"] = Keeper.FreeCells;
            Entries[$"{time} coins"] = Player.currency.dict[Constants.Currencies.GOLD];
            Entries[$"{time} gems"] = Player.currency.dict[Constants.Currencies.GEM];
            Entries[$"{time} lands"] = Player.GetUnlockedLands(Constants.Game.CAMP_STAGE).unlockedIndices.Count;
        }
    }
}
