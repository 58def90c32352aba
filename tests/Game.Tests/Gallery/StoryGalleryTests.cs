using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Shows what the villagers want and say at several window sizes. The pictures land in artifacts/gallery, to be looked at.</summary>
public sealed class StoryGalleryTests
{
    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(1280, 720)]
    public void The_villagers_have_their_say(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        foreach (var id in (string[])["berries_5", "flower_3", "firewood_4", "firewood_2", "berries_4"])
            GameDriver.Put(id);
        StoryFixture.Task("talk_tea_1", ("berries_5", 1), ("flower_3", 1));
        StoryFixture.Task("talk_fire_2", ("firewood_4", 1), ("firewood_5", 1), ("firewood_2", 2));
        StoryFixture.Task(null, ("berries_2", 3));
        StoryFixture.Order("a", ("firewood_4", 1), ("berries_4", 1));
        StoryFixture.Order("b", ("berries_6", 1), ("firewood_2", 1));
        StoryFixture.Order("c", ("firewood_3", 1));
        StoryFixture.Talk("talk_jam_1", 2, 2);
        StoryFixture.Talk("talk_tea_2", 2, 3);
        Look(game, "tasks", 1);

        UIManager.Instance!.ShowPopup(UIIDs.Popups.ORDER_BOARD);
        Look(game, "orders", 1);
        UIManager.Instance.HideAllPopups();
        UIManager.Instance.ShowPopup(UIIDs.Popups.CONVERSATIONS);
        Look(game, "villagers", 1);
        UIManager.Instance.HideAllPopups();
        game.Run(0.5f);

        DialoguePopup.LoadDialogue("Dialogues/talk_jam_2");
        Look(game, "talk", 5);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Two_huts_become_a_cottage()
    {
        using var game = new GameDriver();
        GameDriver.Put("home_4");
        for (var i = 0; i < 17; i++)
            Look(game, $"house-{i:00}", 0.2f);
        Assert.Empty(game.Faults);
    }

    private static void Look(GameDriver game, string name, float seconds)
    {
        game.Run(seconds);
        game.Picture(GalleryFolder.File($"story-{name}-{Screen.Width * Screen.PixelsPerUnit:0}"));
    }
}
