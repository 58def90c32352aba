using System.Diagnostics;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>New keepers play the story from the first twig to the letter in the lodge: a long first evening, then three short visits a day.</summary>
public sealed class StoryPlayTests(ITestOutputHelper output)
{
    private const string LastTalk = "talk_lodge_5";
    private const int LongestArc = 20;

    private static Contexts Contexts => GameDriver.Contexts;

    private static List<string> Heard => Contexts.player.completedConversations.ids;

    [Fact]
    public void Keepers_hear_the_whole_first_arc()
    {
        var players = int.TryParse(Environment.GetEnvironmentVariable("PLAYERS"), out var asked) ? asked : 1;
        for (var seed = 1; seed <= players; seed++)
        {
            var watch = Stopwatch.StartNew();
            var chapters = Play(seed);
            output.WriteLine($"Keeper {seed}: {string.Join(", ", chapters.Select(static chapter => $"{chapter.Key} {chapter.Value:0.0}"))} ({watch.Elapsed.TotalSeconds:0} s)");
        }
    }

    /// <summary>The day on which each chapter ends.</summary>
    private static OrderedDictionary<string, double> Play(int seed)
    {
        using var game = new GameDriver(width: 2436, height: 1400);
        RandomGenerator.Global = new RandomGenerator(seed);
        var keeper = new Keeper(game, seed) { LongFrame = 0.33f };
        var start = Time.UtcNow;
        var chapters = new OrderedDictionary<string, double>();
        for (var visit = 0; !Heard.Contains(LastTalk); visit++)
        {
            var day = (Time.UtcNow - start).TotalDays;
            Assert.True(day < LongestArc, $"Keeper {seed} is stuck after {Heard.LastOrDefault()}: {Open()}");
            if (visit > 0)
                keeper.Leave("minimised", () => { game.Host.Pause(true); game.Host.PassTime(TimeSpan.FromHours(visit % 3 == 1 ? 12 : 6)); game.Host.Pause(false); });
            var end = Time.UtcNow.AddMinutes(visit == 0 ? 60 : 14);
            for (var idle = 0; Time.UtcNow < end && idle < 5;)
            {
                idle = keeper.Act() ? 0 : idle + 1;
                if (game.Faults.FirstOrDefault() is { Text: not null } fault)
                    Assert.Fail($"Keeper {seed}: {fault.Text} {fault.Exception}");
                foreach (var talk in Heard)
                    chapters[talk.Split('_')[1]] = chapters.GetValueOrDefault(talk.Split('_')[1], (Time.UtcNow - start).TotalDays);
            }
            Console.Error.WriteLine(string.Join(" ", keeper.Deeds.Select(d => $"{d.Key}:{d.Value}")));
            Console.Error.WriteLine($"day {day:0.0} level {Contexts.player.playerDataEntity!.playerLevel.value} talks {Heard.Count} free {Keeper.FreeCells} gold {Contexts.player.currency.dict["gold"]} gem {Contexts.player.currency.dict["gem"]} {Open()}");
        }
        Console.Error.WriteLine(string.Join(", ", keeper.Deeds));
        return chapters;
    }

    private static string Open() => string.Join("; ", Contexts.quest.GetGroup(QuestMatcher.ObjectConsumeQuest).GetEntities()
        .Select(static quest => $"{(quest.hasId ? quest.id.value : "order")} wants {string.Join(", ", quest.objectConsumeQuest.objects)}"));
}
