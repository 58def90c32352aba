using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class StartTests
{
    [Fact]
    public void ANewPlayerReachesTheCampAndFindsEverythingAgain()
    {
        using var game = new GameDriver();
        var player = GameDriver.Contexts.player.playerDataEntity!;
        Assert.Equal(1, player.playerLevel.value);
        player.currency.dict[Constants.Currencies.GOLD] = 4321;

        game.Restart(TimeSpan.FromHours(1));

        player = GameDriver.Contexts.player.playerDataEntity!;
        Assert.Equal(4321, player.currency.dict[Constants.Currencies.GOLD]);
        Assert.Empty(game.Faults);
    }
}
