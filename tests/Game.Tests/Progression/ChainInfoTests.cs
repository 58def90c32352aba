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
        Assert.EndsWith(" Clay Pit", MakersOf("Pottery"));
        // A boathouse finds a bedroll now and then, days later.
        Assert.Equal("They come as gifts", MakersOf("Home"));
        foreach (var id in (string[])["wheel_2", "wheel_1"])
            GameServices.Entity.CreateCampObject(id, Vector2.Zero, isDead: false, spawnInIncomingItems: false);
        game.Step();
        Assert.Matches("^From [^,]+ Clay Pit, [^,]+ Potter's Wheel$", MakersOf("Pottery"));

        string MakersOf(string chain)
        {
            ChainInfoPopup.Show(chain);
            game.Run(0.6f);
            var text = UIManager.Instance!.SceneObject.GetAllInChildren<Label>().Single(static label => label.SceneObject.Name == "Makers").Text;
            UIManager.Instance.HideAllPopups();
            game.Run(0.6f);
            return text!;
        }
    }

    [Fact]
    public void The_step_that_somebody_asks_for_stands_out()
    {
        using var game = new GameDriver();
        GameDriver.Contexts.quest.CreateEntity().AddObjectConsumeQuest(new() { ["pottery_3"] = 1 });
        ChainInfoPopup.Show("Pottery");
        game.Run(0.6f);
        var marked = UIManager.Instance!.SceneObject.GetAllInChildren<ChainInfoEntry>()
            .Where(static step => step.SceneObject.GetAllInChildren<Image>().Any(static image => image.SceneObject.Parent!.Name == "Asker"));
        Assert.Equal(["Mug"], marked.Select(static step => step.title.Text));
    }
}
