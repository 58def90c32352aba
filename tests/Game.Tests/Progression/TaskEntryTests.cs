using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>The cards of tasks. In a new camp it holds one: Bram wants a bundle of twigs.</summary>
public sealed class TaskEntryTests : IDisposable
{
    private readonly GameDriver game = new();

    public TaskEntryTests() => game.RunUntil(static () => Entries<UITaskEntry>().Any(), "the first task");

    private static IEnumerable<T> Entries<T>() where T : class => UIManager.Instance!.SceneObject.GetAllInChildren<T>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Objects_on_their_way_count_until_they_land()
    {
        StoryFixture.Task("talk_tea_2", ("berries_2", 3));
        StoryFixture.Put("berries_2", 2);
        game.Run(1);
        var entry = Entries<UITaskEntry>().Last();
        var row = entry.requirementList[0].Need<UITaskRequirementEntry>();
        Assert.Equal("2/3", row.requirementText.Text);

        entry.showButton.Click();
        entry.showButton.Click();
        game.Run(0.1f);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("berries_2"));
        Assert.Equal("2/3", row.requirementText.Text);

        game.Run(3);
        Assert.Equal("0/1", row.requirementText.Text);
        Assert.True(row.infoButton.IsActive);
        StoryFixture.Put("berries_2", 1);
        game.Run(0.2f);
        Assert.False(row.infoButton.IsActive);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Only_the_button_gives_a_part_away_and_the_face_leads_to_the_villagers()
    {
        StoryFixture.Task("talk_tea_2", ("berries_2", 1), ("mushroom_3", 1));
        StoryFixture.Put("berries_2", 1);
        game.Run(1);
        var entry = Entries<UITaskEntry>().Last();
        foreach (var place in (RectTransform[])[entry.requirementList[0].Rect, entry.taskGiverImage!.Rect])
        {
            game.Touch(place.LocalToScreen(place.Rect.Center));
            game.Run(0.5f);
            Assert.Single(GameDriver.Contexts.game.GetEntitiesWithId("berries_2"));
            Assert.True(UIManager.Instance!.HasActivePopup);
            if (place != entry.taskGiverImage.Rect)
                UIManager.Instance.HideAllPopups();
            game.Run(0.5f);
        }
        Assert.True(UIManager.Instance!.IsActive(UIIDs.Popups.CONVERSATIONS));
        UIManager.Instance.HideAllPopups();
        game.Run(1);

        game.Press("Give");
        game.Run(2);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("berries_2"));
        Assert.False(Entries<UITaskEntry>().Last().showButton.IsActive);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Behind_a_popup_villagers_keep_their_places()
    {
        StoryFixture.Task("talk_tea_2", ("berries_2", 1));
        game.Run(1);
        var first = Entries<UITaskEntry>().First().Entity!;
        var talk = first.questGiver.conversationId;
        // What the first villager wants next is younger than the second one's wish, and takes the place of the former one.
        first.Destroy();
        StoryFixture.Task(talk, ("berries_3", 1));
        game.Run(1);
        var before = Entries<UITaskEntry>().Select(static entry => entry.actorId).ToArray();
        Assert.Equal(2, before.Distinct().Count());

        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1);
        UIManager.Instance.HideAllPopups();
        game.Run(1);
        Assert.Equal(before, Entries<UITaskEntry>().Select(static entry => entry.actorId));
    }

    [Fact]
    public void What_a_villager_says_next_takes_the_place_of_the_task()
    {
        StoryFixture.Task("talk_tea_2", ("berries_2", 1));
        StoryFixture.Put("firewood_2", 1);
        game.Run(1);
        game.Press("Give");
        game.RunUntil(static () => Entries<UIConversationEntry>().Any(), "Bram's next talk");
        game.Run(1);

        Assert.Equal(["bram", "tansy"], Entries<UIVillagerEntry>().OrderBy(static entry => entry.container.Transform.Position.x).Select(static entry => entry.actorId));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void An_entry_leaves_also_when_a_talk_covers_the_column()
    {
        GameDriver.Contexts.quest.GetGroup(QuestMatcher.CampQuest).GetEntities().Single().Destroy();
        game.Step();
        DialoguePopup.LoadDialogue("Dialogues/talk_fire_1");
        game.Run(2);
        UIManager.Instance!.HideAllPopups();
        game.Run(1);
        Assert.Empty(Entries<UITaskEntry>());
        Assert.Empty(game.Faults);
    }
}
