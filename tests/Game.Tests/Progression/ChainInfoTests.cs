using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class ChainInfoTests
{
    [Fact]
    public void A_chain_names_its_makers_in_the_camp_or_else_the_simplest()
    {
        using var game = new GameDriver();
        Assert.EndsWith(" Clay Pit", MakersOfPottery());
        foreach (var id in (string[])["wheel_2", "wheel_1"])
            GameServices.Entity.CreateCampObject(id, Vector2.Zero, isDead: false, spawnInIncomingItems: false);
        game.Step();
        Assert.Matches("^From [^,]+ Clay Pit, [^,]+ Potter's Wheel$", MakersOfPottery());

        string MakersOfPottery()
        {
            ChainInfoPopup.Show("Pottery");
            game.Run(0.6f);
            var text = UIManager.Instance!.SceneObject.GetAllInChildren<Label>().Single(static label => label.SceneObject.Name == "Makers").Text;
            UIManager.Instance.HideAllPopups();
            game.Run(0.6f);
            return text!;
        }
    }
}
