using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>New players play a long evening and come back for three visits, with all that the game really does.</summary>
public sealed class PlayTests(ITestOutputHelper output)
{
    private const int SampleMinutes = 10;

    /// <summary>Minutes of the evening and of the visits: two hours.</summary>
    private static readonly int[] Sessions = [60, 20, 20, 20];

    /// <summary>PLAYERS asks for more of them, and their curve is written down.</summary>
    [Fact]
    public void New_players_get_along()
    {
        var players = int.TryParse(Environment.GetEnvironmentVariable("PLAYERS"), out var wanted) ? wanted : 1;
        var diaries = Enumerable.Range(1, players).Select(Play).ToArray();
        output.WriteLine("minute: level, energy, free cells, coins, gems, lands (lowest, middle, highest)");
        foreach (var entries in diaries.SelectMany(static diary => diary.Entries).GroupBy(static entry => entry.Minute))
            output.WriteLine($"{entries.Key}: {string.Join(", ", entries.First().Values.Select((_, i) => Spread(entries.Select(entry => entry.Values[i]))))}");
        foreach (var facts in diaries.SelectMany(static diary => diary.Facts).GroupBy(static fact => fact.Key))
            output.WriteLine($"{facts.Key}: {Spread(facts.Select(static fact => fact.Value))}");
    }

    private static string Spread(IEnumerable<double> values)
    {
        var sorted = values.Order().ToArray();
        return $"{sorted[0]:0.#} {sorted[sorted.Length / 2]:0.#} {sorted[^1]:0.#}";
    }

    private static Diary Play(int seed)
    {
        var random = new RandomGenerator(seed);
        using var game = new GameDriver(width: 2436, height: 1400);
        RandomGenerator.Global = new RandomGenerator(seed);
        var keeper = new Keeper(game, seed);
        var diary = new Diary(keeper);
        foreach (var minutes in Sessions)
        {
            if (minutes != Sessions[0])
                Leave(game, keeper, TimeSpan.FromMinutes(random.Range(100, 600)), random.Range(0, 3));
            diary.Follow(minutes, () =>
            {
                var acts = keeper.Act();
                BoardRules.AssertSound(GameDriver.Contexts.game);
                if (game.Faults.FirstOrDefault() is { Text: not null } fault)
                    Assert.Fail($"Player {seed}: {fault.Text} {fault.Exception}");
                return acts;
            });
        }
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
    }

    /// <summary>What a player's time was like.</summary>
    private sealed class Diary(Keeper keeper)
    {
        private double minutes;

        public List<(int Minute, double[] Values)> Entries { get; } = [];

        public Dictionary<string, double> Facts { get; } = [];

        private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

        public void Follow(int length, Func<bool> act)
        {
            var (start, before) = (Time.UtcNow, minutes);
            while (minutes < before + length)
            {
                var (from, level) = (minutes, Player.playerLevel.value);
                var isBusy = act();
                minutes = before + (Time.UtcNow - start).TotalMinutes;
                if (Player.playerLevel.value > level)
                    Facts.TryAdd($"minute of level {level + 1}", minutes);
                if (Player.currency.dict[Constants.Currencies.ENERGY] < 1)
                    Facts.TryAdd("energy first runs out", minutes);
                if (!isBusy)
                    Facts[minutes <= 30 ? "minutes with nothing to do in the first half hour" : "and later"] = Facts.GetValueOrDefault(minutes <= 30 ? "minutes with nothing to do in the first half hour" : "and later") + minutes - from;
                Facts["tightest board"] = Math.Min(Facts.GetValueOrDefault("tightest board", 99), Keeper.FreeCells);
                if ((int)(minutes / SampleMinutes) > (int)(from / SampleMinutes))
                    Entries.Add(((int)minutes, Values()));
            }
            foreach (var (deed, times) in keeper.Deeds)
                Facts[deed] = times;
        }

        private static double[] Values() =>
        [
            Player.playerLevel.value, Player.currency.dict[Constants.Currencies.ENERGY], Keeper.FreeCells,
            Player.currency.dict[Constants.Currencies.GOLD], Player.currency.dict[Constants.Currencies.GEM],
            Player.GetUnlockedLands(Constants.Game.CAMP_STAGE).unlockedIndices.Count,
        ];
    }
}
