using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class ChainInfoTests
{
    [Fact]
    public void A_chain_shows_all_its_steps_and_ticks_those_that_the_player_knows()
    {
        using var game = new GameDriver();
        GameDriver.Contexts.player.playerDataEntity!.discoveryBook.discoveredObjects.Add("pottery_2");
        ChainInfoPopup.Show("Pottery");
        game.Run(0.6f);
        var steps = UIManager.Instance!.SceneObject.GetAllInChildren<ChainInfoEntry>();
        Assert.Equal(["LVL1", "LVL2", "LVL3", "LVL4", "LVL5", "LVL6"], steps.Select(static step => step.level.Text));
        Assert.Equal(["Bowl"], steps.Where(static step => step.discoveredState.ActiveInHierarchy).Select(static step => step.title.Text));
    }
}
