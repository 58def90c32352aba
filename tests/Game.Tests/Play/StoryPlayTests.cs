using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>New keepers play the story by their own hands: a long first evening, then three short visits a day.</summary>
public sealed class StoryPlayTests(ITestOutputHelper output)
{
    private const string LastOfFirstChapter = "talk_fire_4";
    private const string LastTalk = "talk_lodge_5";
    private const int LongestArc = 16;

    private static Contexts Contexts => GameDriver.Contexts;

    private static List<string> Heard => Contexts.player.completedConversations.ids;

    /// <summary>PLAYERS asks for so many of them who go on to the end. The day on which each chapter ends is written down, and what they have by then.</summary>
    [Fact]
    public void Keepers_get_through_the_story()
    {
        var isLong = int.TryParse(Environment.GetEnvironmentVariable("PLAYERS"), out var players);
        var first = int.TryParse(Environment.GetEnvironmentVariable("FIRST"), out var seed) ? seed : 1;
        for (seed = first; seed < first + (isLong ? players : 1); seed++)
            Play(seed, isLong ? LastTalk : LastOfFirstChapter);
    }

    private void Play(int seed, string lastTalk)
    {
        using var game = new GameDriver(width: 2436, height: 1400, hasTutorial: true);
        RandomGenerator.Global = new RandomGenerator(seed);
        // No longer frame counts in full.
        var keeper = new Keeper(game, seed) { LongFrame = 0.33f };
        var start = Time.UtcNow;
        var diary = new OrderedDictionary<string, double>();
        for (var visit = 0; !Heard.Contains(lastTalk); visit++)
        {
            Assert.True(Days() < LongestArc, $"Keeper {seed} is stuck after {Heard.LastOrDefault()}: {Wishes()}");
            if (visit > 0)
                Leave(game, keeper, TimeSpan.FromHours(visit % 3 == 1 ? 12 : 6));
            var end = Time.UtcNow.AddMinutes(visit == 0 ? 60 : 14);
            for (var idle = 0; Time.UtcNow < end && idle < 5 && !Heard.Contains(lastTalk);)
            {
                idle = keeper.Act() ? 0 : idle + 1;
                BoardRules.AssertSound(Contexts.game);
                if (game.Faults.FirstOrDefault() is { Text: not null } fault)
                    Assert.Fail($"Keeper {seed}: {fault.Text} {fault.Exception}");
                Write();
            }
        }
        output.WriteLine($"Keeper {seed}: {string.Join(", ", diary.Select(static entry => $"{entry.Key} {entry.Value:0.##}"))}");
        output.WriteLine($"Keeper {seed}: {string.Join(", ", keeper.Deeds.Select(static deed => $"{deed.Key} {deed.Value}"))}");

        double Days() => (Time.UtcNow - start).TotalDays;

        void Write()
        {
            var player = Contexts.player.playerDataEntity!;
            foreach (var chapter in Heard.Select(static talk => talk.Split('_')).Where(static talk => talk[0] == "talk").GroupBy(static talk => talk[1]))
                diary.TryAdd($"{chapter.Key} {chapter.Count()}", Days());
            var today = $"day {(int)Days() + 1}";
            diary[$"{today} talks"] = Heard.Count(static talk => talk.StartsWith("talk_", StringComparison.Ordinal));
            diary[$"{today} level"] = player.playerLevel.value;
            diary[$"{today} lands"] = player.GetUnlockedLands(Constants.Game.CAMP_STAGE).unlockedIndices.Count;
            diary[$"{today} coins"] = player.currency.dict[Constants.Currencies.GOLD];
            diary[$"{today} gems"] = player.currency.dict[Constants.Currencies.GEM];
            diary[$"{today} taps"] = keeper.Deeds.GetValueOrDefault("work");
        }
    }

    private static void Leave(GameDriver game, Keeper keeper, TimeSpan time) => keeper.Leave("minimised", () =>
    {
        game.Host.Pause(true);
        game.Host.PassTime(time);
        game.Host.Pause(false);
    });

    private static string Wishes() => string.Join("; ", Contexts.quest.GetGroup(QuestMatcher.ObjectConsumeQuest).GetEntities()
        .Select(static quest => $"{(quest.hasId ? quest.id.value : "an order")} wants {string.Join(", ", quest.objectConsumeQuest.objects)}"));
}
