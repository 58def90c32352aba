using Newtonsoft.Json.Linq;
using Quorvel.Framework;
using Quorvel.Framework.Analytics;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>An analytics event as the collector got it; installs and logins have neither name nor fields.</summary>
internal sealed record Told(string Application, string Kind, JObject? Fields)
{
    public string Names => string.Join(' ', Fields!.Properties().Select(static property => property.Name));

    /// <summary>Everything that a game has told so far, in the order of its arrival.</summary>
    public static List<Told> All(GameDriver game)
    {
        game.Host.Await(static () => !QVA.HasPendingEvents());
        var name = Path.GetFileNameWithoutExtension(StandInCollector.FileName);
        return [.. Directory.GetFiles(game.DataFolder, name + "*").OrderByDescending(static file => file.Length).SelectMany(File.ReadAllLines).Select(QVJson.Parse)
            .Select(static told => new Told((string)told["a"]!, (string?)told["d"]!["ev"] ?? "", told["p"] as JObject))];
    }

    /// <summary>However long somebody plays, nothing is told twice or late.</summary>
    /// <param name="restarts">An event that is on its way when the game closes is sent again.</param>
    public static void AssertSound(IReadOnlyList<Told> all, int restarts = 0)
    {
        var inPlay = all.Where(static told => told.Fields?.ContainsKey("ms_timestamp") == true).ToArray();
        Assert.InRange(inPlay.Length - inPlay.Select(static told => $"{told.Kind} {told.Fields}").Distinct().Count(), 0, restarts);
        var times = inPlay.Select(static told => (long)told.Fields!["ms_timestamp"]!).ToArray();
        Assert.Equal(times.Order(), times);
    }
}
