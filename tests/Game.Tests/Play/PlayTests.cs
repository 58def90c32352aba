using System.Diagnostics;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class PlayTests(ITestOutputHelper output)
{
    [Fact]
    public void Two_hours_of_play()
    {
        var watch = Stopwatch.StartNew();
        using var game = new GameDriver(width: 2436, height: 1400);
        output.WriteLine($"start {watch.Elapsed}");
        var keeper = new Keeper(game, 1);
        var start = Time.Now;
        var idle = 0;
        for (var minute = 1; minute <= 60; minute++)
        {
            while (Time.Now - start < minute * 60)
                idle += keeper.Act() ? 0 : 1;
            var player = GameDriver.Contexts.player.playerDataEntity!;
            output.WriteLine($"{minute} {watch.Elapsed.TotalSeconds:F1} level {player.playerLevel.value} energy {player.currency.dict["energy"]} gold {player.currency.dict["gold"]} gem {player.currency.dict["gem"]} free {Keeper.FreeCells} idle {idle} frames {Time.FrameCount} {string.Join(' ', keeper.Deeds)}");
            idle = 0;
            Assert.Empty(game.Faults.Select(f => $"{f.Text} {f.Exception}"));
        }
    }
}
