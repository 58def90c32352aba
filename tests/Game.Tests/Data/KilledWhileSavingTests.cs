using Hollowmarch.Engine;
using Hollowmarch.Framework.Tests;
using Newtonsoft.Json.Linq;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>A child process plays and saves without end, and is killed in the middle.</summary>
public sealed class KilledWhileSavingTests
{
    private const string Saved = "saved ";

    [Fact]
    public async Task The_file_holds_one_moment_of_the_game()
    {
        var runs = await Task.WhenAll(Enumerable.Range(1, 12).Select(static async saves =>
        {
            var folder = Directory.CreateTempSubdirectory("killed-").FullName;
            return (folder, saved: await PlayAndBeKilled(folder, saves));
        }));
        foreach (var (folder, saved) in runs)
        {
            using (new HeadlessHost(options: new AppOptions("killed") { DataPath = folder }))
            {
                var rows = SaveFixture.File();
                var gold = (int)JObject.Parse(rows[DataService.PLAYER_DATA])["Currency"]!["dict"]!["gold"]!;
                Assert.True(gold >= saved);
                Assert.Equal(gold, JObject.Parse(rows["camp_3"])["objects"]!.Count());
                Assert.Equal(gold % 2 == 1, rows.ContainsKey(DataService.CAMP_REWARDS));
            }
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>The child. It is started by the test above and ends only by force.</summary>
    [Fact(Explicit = true)]
    public void Save_until_killed()
    {
        using var save = new SaveFixture(KilledChild.DataPath);
        for (var gold = 1; ; gold++)
        {
            save.AddObject("oak_" + gold, new(gold, 0));
            save.Player.playerDataEntity!.currency.dict["gold"] = gold;
            if (gold % 2 == 1)
                save.Game.SetCampRewards(null, "gift", null);
            else
                save.Game.RemoveCampRewards();
            // Every third time the game goes on meanwhile.
            var aside = gold % 3 == 0;
            save.Data.SaveAll(aside);
            if (!aside)
                Console.WriteLine($"{Saved}{gold}");
        }
    }

    /// <summary>Gives the last state that the child reported as saved.</summary>
    private static async Task<int> PlayAndBeKilled(string folder, int saves)
    {
        var saved = 0;
        await KilledChild.Run(nameof(Save_until_killed), folder, line =>
        {
            if (line.StartsWith(Saved))
                saved = int.Parse(line[Saved.Length..]);
            return saved >= saves;
        });
        return saved;
    }
}
