using System.Diagnostics;
using Hollowmarch.Framework.Tests;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>
/// A child process buys without end, and is killed at any moment. Each next one finds what was paid for, neither less nor
/// more, and goes on with the same save.
/// </summary>
public sealed class KilledWhileBuyingTests
{
    private const string Product = "starter_pack";
    private const string Folder = "folder";
    private const string Has = "has";
    private const string Asks = "asks";
    private const string Got = "got";

    [Fact]
    public Task Every_purchase_arrives_once() => KillAndStart(players: 3, kills: 2);

    /// <summary>The same, for some minutes.</summary>
    [Fact(Explicit = true)]
    public Task Two_hundred_times() => KillAndStart(players: 4, kills: 50);

    /// <summary>The child. It is started by the tests above and ends only by force.</summary>
    [Fact(Explicit = true)]
    public void Buy_until_killed()
    {
        using var game = new GameDriver(KilledChild.DataPath);
        game.Run(0.5f);
        Assert.Empty(game.Faults);
        Console.WriteLine($"{Folder} {game.DataFolder}");
        var bought = Count();
        Console.WriteLine($"{Has} {bought}");
        while (true)
        {
            GameServices.Shop.Purchase(Product);
            game.Run(0.4f);
            Console.WriteLine($"{Asks} {++bought}");
            game.Press("Take it");
            Console.WriteLine($"{Got} {bought}");
            game.Run(0.2f);
        }
    }

    /// <summary>Everything that comes with the pack has to agree on how often it was bought.</summary>
    private static int Count()
    {
        var bought = GameDriver.Contexts.player.playerDataEntity!.GetPurchaseAmount(Product);
        var chests = GameDriver.Contexts.game.GetGroup(GameMatcher.CampObject).GetEntities().Count(static item => item.id.value == "energy_chest_1");
        Assert.Equal(bought, chests);
        Assert.Equal(ConfigManager.GetConfigEntity("gem")!.currencyConfig.initialAmount + 60 * bought, GameServices.Wallet.GetCurrency("gem"));
        return bought;
    }

    private static Task KillAndStart(int players, int kills) => Task.WhenAll(Enumerable.Range(1, players).Select(async seed =>
    {
        var random = new Random(seed);
        var (folder, least, most) = (Directory.CreateTempSubdirectory("killed-").FullName, 0, 0);
        for (var kill = 0; kill <= kills; kill++)
        {
            var words = await BuyAndBeKilled(folder, random.Next(3), random.NextDouble() * 30);
            Directory.Delete(folder, recursive: true);
            folder = words[Folder];
            var has = int.Parse(words[Has]);
            Assert.InRange(has, least, most);
            (least, most) = (int.Parse(words.GetValueOrDefault(Got, words[Has])), int.Parse(words[Asks]));
        }
        Directory.Delete(folder, recursive: true);
    }));

    /// <summary>Gives the last that the child has said of each thing.</summary>
    private static async Task<Dictionary<string, string>> BuyAndBeKilled(string save, int purchases, double milliseconds)
    {
        var words = new Dictionary<string, string>();
        await KilledChild.Run(nameof(Buy_until_killed), save, line =>
        {
            if (line.Split(' ') is [Folder or Has or Asks or Got, _] said)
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
