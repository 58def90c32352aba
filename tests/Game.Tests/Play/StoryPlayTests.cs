using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>New keepers play the story by their own hands: a long first evening, then two or three short visits a day, each with a look at the river while it is lit.</summary>
public sealed class StoryPlayTests(ITestOutputHelper output)
{
    private const string LastOfFirstChapter = "talk_fire_4";
    private const string LastTalk = "talk_lodge_5";
    private const int LongestStay = 10;
    private const int LongestSearch = 1;
    private const double HalfHour = 0.5 / 24;
    private const int LongestBreak = 12;

    private static readonly Dictionary<string, Habit> Habits = new()
    {
        ["steady"] = new(Minutes: 14, HoursBetween: [6, LongestBreak, 6], LongestArc: 16),
        ["builder"] = new(Minutes: 20, HoursBetween: [11.7], LongestArc: 16, IsBuilder: true),
        ["brief"] = new(Minutes: 7, HoursBetween: [11.9], LongestArc: 40, IsKeen: false),
    };

    private static Contexts Contexts => GameDriver.Contexts;

    private static List<string> Heard => Contexts.player.completedConversations.ids;

    /// <summary>
    /// PLAYERS asks for so many of them who go on to the end, and for ten DAYS at least; FIRST tells the first one's number. The day on
    /// which each chapter ends is written down, and what they have by then. CAMP is a folder where one keeper's camp is stored after so
    /// many DAYS, one if nothing is said. HABIT is one of those above.
    /// </summary>
    [Fact]
    public void Keepers_get_through_the_story()
    {
        var isLong = int.TryParse(Environment.GetEnvironmentVariable("PLAYERS"), out var players);
        var first = int.TryParse(Environment.GetEnvironmentVariable("FIRST"), out var seed) ? seed : 1;
        var days = int.TryParse(Environment.GetEnvironmentVariable("DAYS"), out var wanted) ? wanted : (int?)null;
        if (Environment.GetEnvironmentVariable("CAMP") is { Length: > 0 } folder)
        {
            Play(first, LastOfFirstChapter, days ?? 1, folder);
            return;
        }
        for (seed = first; seed < first + (isLong ? players : 1); seed++)
            Play(seed, isLong ? LastTalk : LastOfFirstChapter, isLong ? days ?? LongestStay : 0);
    }

    private void Play(int seed, string lastTalk, int days, string? campFolder = null)
    {
        // A stored camp ends a few hours ago: whoever opens it comes back, and its clocks go on.
        using var game = new GameDriver(width: 2436, height: 1400, hasTutorial: true,
            start: campFolder == null ? null : DateTime.UtcNow.AddDays(-days).AddHours(-LongestBreak - 1));
        RandomGenerator.Global = new RandomGenerator(seed);
        // No longer frame counts in full.
        var habit = Habits[Environment.GetEnvironmentVariable("HABIT") ?? "steady"];
        var keeper = new Keeper(game, seed) { LongFrame = 0.33f, IsKeen = habit.IsKeen, IsBuilder = habit.IsBuilder };
        var start = Time.UtcNow;
        var before = new Dictionary<string, int>();
        var diary = new OrderedDictionary<string, double>();
        var (emptyVisits, fullVisits, lastGiven, earned) = (0, 0, start, 0.0);
        Contexts.action.GetGroup(ActionMatcher.AddCurrency).EntityAdded += (_, gift, _, _) => earned += gift.addCurrency.id == Constants.Currencies.GOLD ? gift.addCurrency.amount : 0;
        for (var visit = 0; !IsDone(); visit++)
        {
            Assert.True((Days() < habit.LongestArc || Heard.Contains(lastTalk)) && fullVisits < 2 && (Time.UtcNow - lastGiven).TotalDays < LongestSearch,
                $"Keeper {seed} is stuck on day {Days():0.0} after {Heard.LastOrDefault()}: {Wishes()}; there are {Things()}; since the last visit: {Deeds(before)}");
            before = new Dictionary<string, int>(keeper.Deeds);
            if (visit > 0)
                Leave(game, keeper, TimeSpan.FromHours(habit.HoursBetween[visit % habit.HoursBetween.Length]));
            var (known, isOver) = (News(), Heard.Contains(lastTalk));
            Stay(visit == 0 ? 60 : habit.Minutes);
            fullVisits = Keeper.FreeCells == 0 ? fullVisits + 1 : 0;
            if (visit > 0 && !isOver)
                Judge(isEmpty: News() == known);
            if (visit > 0 && Night is { } night)
            {
                keeper.Leave("going to the river", () => Travel(game, () => night.isEnterGameEvent = true, isHome: false));
                Stay(5);
                keeper.Leave("going home", () => Travel(game, () => night.isExitGameEvent = true, isHome: true));
            }
        }
        output.WriteLine($"Keeper {seed}: {string.Join(", ", diary.Select(static entry => $"{entry.Key} {entry.Value:0.##}"))}");
        output.WriteLine($"Keeper {seed}: {string.Join(", ", keeper.Deeds.Select(static deed => $"{deed.Key} {deed.Value}"))}");
        output.WriteLine($"Keeper {seed}: {Things()}");

        if (campFolder != null)
        {
            game.Store(campFolder);
            output.WriteLine($"The camp is stored in {campFolder}.");
        }

        string Deeds(Dictionary<string, int> before) =>
            string.Join(", ", keeper.Deeds.Select(deed => $"{deed.Key} {deed.Value - before.GetValueOrDefault(deed.Key)}"));

        bool IsDone() => Heard.Contains(lastTalk) && Days() >= days;

        void Stay(int minutes)
        {
            var end = Time.UtcNow.AddMinutes(minutes);
            for (var idle = 0; Time.UtcNow < end && idle < 5 && !IsDone();)
            {
                var given = keeper.Deeds.GetValueOrDefault("deliver");
                idle = keeper.Act() ? 0 : idle + 1;
                if (keeper.Deeds.GetValueOrDefault("deliver") > given && Contexts.game.stage.id == Constants.Game.CAMP_STAGE)
                {
                    diary["longest hours without a delivery"] = Math.Max(diary.GetValueOrDefault("longest hours without a delivery"), (Time.UtcNow - lastGiven).TotalHours);
                    lastGiven = Time.UtcNow;
                }
                if (idle > 0 && Days() < HalfHour)
                    diary["idle in the first half hour"] = diary.GetValueOrDefault("idle in the first half hour") + 1;
                BoardRules.AssertSound(Contexts.game);
                if (game.Faults.FirstOrDefault() is { Text: not null } fault)
                    Assert.Fail($"Keeper {seed}: {fault.Text} {fault.Exception}");
                Write();
            }
        }

        // Story talks and lands: what a visit is remembered for.
        static int News() => Heard.Count(IsStory) + Contexts.player.playerDataEntity!.GetUnlockedLands(Constants.Game.CAMP_STAGE).unlockedIndices.Count;

        void Judge(bool isEmpty)
        {
            emptyVisits = isEmpty ? emptyVisits + 1 : 0;
            diary["visits without a talk or a land"] = diary.GetValueOrDefault("visits without a talk or a land") + (isEmpty ? 1 : 0);
            diary["in a row"] = Math.Max(diary.GetValueOrDefault("in a row"), emptyVisits);
        }

        double Days() => (Time.UtcNow - start).TotalDays;

        void First(string what, bool hasCome)
        {
            if (hasCome)
                diary.TryAdd($"minutes to the first {what}", (Time.UtcNow - start).TotalMinutes);
        }

        void Write()
        {
            // The river has talks of its own.
            if (Contexts.game.stage.id != Constants.Game.CAMP_STAGE)
                return;
            var player = Contexts.player.playerDataEntity!;
            First("task", keeper.Deeds.ContainsKey("deliver"));
            if (FeatureLock.Get(FeatureLock.Feature.Shop).IsUnlocked)
            {
                First("card", true);
                diary.TryAdd("coins earned before it", earned);
            }
            First("level-up", player.playerLevel.value > 1);
            First("end of energy", player.currency.dict[Constants.Currencies.ENERGY] < 1);
            foreach (var chapter in Heard.Select(static talk => talk.Split('_')).Where(static talk => talk[0] == "talk").GroupBy(static talk => talk[1]))
                diary.TryAdd($"{chapter.Key} {chapter.Count()}", Days());
            var today = $"day {(int)Days() + 1}";
            diary[$"{today} talks"] = Heard.Count(IsStory);
            diary[$"{today} level"] = player.playerLevel.value;
            diary[$"{today} lands"] = player.GetUnlockedLands(Constants.Game.CAMP_STAGE).unlockedIndices.Count;
            diary[$"{today} coins"] = player.currency.dict[Constants.Currencies.GOLD];
            diary[$"{today} gems"] = player.currency.dict[Constants.Currencies.GEM];
            diary[$"{today} taps"] = keeper.Deeds.GetValueOrDefault("work");
            diary[$"{today} small talks"] = Heard.Count(static talk => !IsStory(talk));
            diary[$"{today} different ones"] = Heard.Where(static talk => !IsStory(talk)).Distinct().Count();
            diary[$"{today} finished things"] = Keeper.FinishedThings;
            diary[$"{today} free cells"] = Keeper.FreeCells;
        }
    }

    private static bool IsStory(string talk) => talk.StartsWith("talk_", StringComparison.Ordinal);

    /// <summary>The live event that can be visited now.</summary>
    private static PlayerEntity? Night =>
        Contexts.player.GetGroup(PlayerMatcher.AllOf(PlayerMatcher.GameEvent, PlayerMatcher.GameEventStarted).NoneOf(PlayerMatcher.GameEventEnded)).GetEntities().FirstOrDefault();

    private static void Travel(GameDriver game, Action ask, bool isHome)
    {
        ask();
        game.RunUntil(() => Contexts.game is { hasStage: true } && Contexts.game.stage.id == Constants.Game.CAMP_STAGE == isHome && game.IsInCamp, "the end of the way");
        game.EnterCamp();
    }

    private static void Leave(GameDriver game, Keeper keeper, TimeSpan time) => keeper.Leave("minimised", () =>
    {
        game.Host.Pause(true);
        game.Host.PassTime(time);
        game.Host.Pause(false);
    });

    private static string Things() => string.Join(", ", Contexts.game.GetGroup(GameMatcher.CampObject.NoneOf(GameMatcher.Destroyed)).GetEntities()
        .CountBy(static thing => $"{thing.id.value}{(thing.isDeadObject ? " asleep" : "")}{(thing.hasGridElement ? "" : " put away")}").Select(static thing => $"{thing.Value} {thing.Key}"))
        + $", {Keeper.FreeCells} free cells, {string.Join(", ", Contexts.player.playerDataEntity!.currency.dict)}";

    private static string Wishes() => string.Join("; ", Contexts.quest.GetGroup(QuestMatcher.ObjectConsumeQuest).GetEntities()
        .Select(static quest => $"{(quest.hasId ? quest.id.value : "an order")} wants {string.Join(", ", quest.objectConsumeQuest.objects)}"));

    private sealed record Habit(int Minutes, double[] HoursBetween, int LongestArc, bool IsKeen = true, bool IsBuilder = false);
}
