using System.Diagnostics;
using Hollowmarch.Framework.Tests;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>
/// Child processes buy without end, and are killed at any moment. Whoever goes on with their saves finds what was paid for,
/// neither less nor more.
/// </summary>
public sealed class KilledWhileBuyingTests
{
    private const string Product = "starter_pack";
    private const string Folder = "folder";
    private const string Asks = "asks";
    private const string Got = "got";

    [Fact]
    public Task Every_purchase_arrives_once() => Kill(times: 1);

    /// <summary>The same, for some minutes.</summary>
    [Fact(Explicit = true)]
    public Task Two_hundred_times() => Kill(times: 34);

    /// <summary>The child. It is started by the tests above and ends only by force.</summary>
    [Fact(Explicit = true)]
    public void Buy_until_killed()
    {
        using var game = new GameDriver(KilledChild.DataPath);
        game.Run(0.5f);
        Assert.Empty(game.Faults);
        Console.WriteLine($"{Folder} {game.DataFolder}");
        var bought = Count();
        Console.WriteLine($"{Got} {bought}");
        while (true)
        {
            Console.WriteLine($"{Asks} {++bought}");
            GameServices.Shop.Purchase(Product);
            game.Run(0.4f);
            Console.WriteLine($"{Got} {bought}");
            game.Run(0.2f);
            // The store gives one a day.
            game.Host.PassTime(TimeSpan.FromDays(1));
        }
    }

    /// <summary>Everything that comes with the pack has to agree on how often it was bought.</summary>
    private static int Count()
    {
        var bought = GameDriver.Contexts.player.playerDataEntity!.GetPurchaseAmount(Product);
        var bedrolls = GameDriver.Contexts.game.GetGroup(GameMatcher.CampObject).GetEntities().Count(static item => item.id.value == "home_1");
        Assert.Equal(bought, bedrolls);
        Assert.Equal(ConfigManager.GetConfigEntity("gem")!.currencyConfig.initialAmount + 10 * bought, GameServices.Wallet.GetCurrency("gem"));
        return bought;
    }

    /// <summary>Six players at a time, because most of it is the start of their programs.</summary>
    private static async Task Kill(int times)
    {
        var random = new Random(1);
        string[] saves = [.. Enumerable.Range(0, 6).Select(static _ => Directory.CreateTempSubdirectory("killed-").FullName)];
        for (; times > 0; times--)
        {
            var deaths = await Task.WhenAll(saves.Select(save => BuyAndBeKilled(save, random.Next(3), random.NextDouble() * 30)));
            Delete(saves);
            saves = [.. deaths.Select(static words => words[Folder])];
            foreach (var words in deaths)
            {
                using var game = new GameDriver(words[Folder]);
                game.Run(0.5f);
                Assert.Empty(game.Faults);
                Assert.InRange(Count(), int.Parse(words[Got]), int.Parse(words[Asks]));
            }
        }
        Delete(saves);

        static void Delete(string[] folders) => Array.ForEach(folders, static folder => Directory.Delete(folder, recursive: true));
    }

    /// <summary>Gives the last that the child has said of each thing.</summary>
    private static async Task<Dictionary<string, string>> BuyAndBeKilled(string save, int purchases, double milliseconds)
    {
        var words = new Dictionary<string, string>();
        await KilledChild.Run(nameof(Buy_until_killed), save, line =>
        {
            if (line.Split(' ') is [Folder or Asks or Got, _] said)
                words[said[0]] = said[1];
            if (!line.StartsWith(Asks) || purchases-- != 0)
                return false;
            var moment = Stopwatch.StartNew();
            while (moment.Elapsed.TotalMilliseconds < milliseconds)
                Thread.SpinWait(50);
            return true;
        });
        return words;
    }
}
