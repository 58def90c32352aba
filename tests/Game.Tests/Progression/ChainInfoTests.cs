using Hollowmarch.Engine;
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

    /// <summary>Opened from a wish it answers which of them is meant, and how to come by it.</summary>
    [Fact]
    public void It_marks_what_somebody_wants_and_names_the_best_thing_here_that_gives_it()
    {
        using var game = new GameDriver();
        GameDriver.Contexts.player.playerDataEntity!.discoveryBook.discoveredObjects.AddRange(["pier_1", "pier_2"]);
        GameDriver.Contexts.quest.CreateEntity().AddObjectConsumeQuest(new() { ["fish_3"] = 1, ["fish_5"] = 0 });
        ChainInfoPopup.Show(ConfigManager.GetConfigEntity("fish_3")!.objectChain.id);
        game.Run(0.6f);
        var popup = UIManager.Instance!.SceneObject.GetInChildren<ChainInfoPopup>()!;
        Assert.Equal(["LVL3"], popup.SceneObject.GetAllInChildren<Label>().Where(static label => label is { Text: "Wanted", IsActive: true })
            .Select(static label => label.SceneObject.GetInParents<ChainInfoEntry>()!.level.Text));
        Assert.True(Names("pier_2"));
        var pier = GameDriver.Put("pier_1");
        ChainInfoPopup.Show("Fish");
        Assert.True(Names("pier_1"));

        // A press on its picture leads there.
        GameDriver.Contexts.game.cameraEntity!.Show(new Vector2(20, 0), Constants.Game.ZOOM);
        game.Run(0.6f);
        Assert.False(WorldCamera.Main!.View.Contains(pier.position.value));
        var picture = popup.SceneObject.GetAllInChildren<ObjectPreview>()[0].Rect;
        game.Touch(picture.LocalToScreen(picture.Rect.Center));
        game.Run(1.5f);
        Assert.True(UIManager.Instance.IsBoardInSight && WorldCamera.Main.View.Contains(pier.position.value));

        bool Names(string id) => popup.SceneObject.GetAllInChildren<Label>().Exists(label => label.Text.Contains(ConfigManager.GetConfigEntity(id)!.info.name!));
    }
}
