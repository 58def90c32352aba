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
        game.Run(2);
        var entry = Entries<UITaskEntry>().Last();
        var row = entry.requirementList[0].Need<UITaskRequirementEntry>();
        Assert.Equal("2/3", row.requirementText.Text);

        entry.showButton.Click();
        entry.showButton.Click();
        game.Run(0.1f);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("berries_2"));
        Assert.Equal("2/3", row.requirementText.Text);
        Assert.False(entry.showButton.IsInteractable);

        game.Run(3);
        Assert.Equal("0/1", row.requirementText.Text);
        Assert.True(entry.showButton.IsInteractable);
        Assert.True(row.infoButton.IsActive);
        GameDriver.Put("berries_2");
        game.Run(0.2f);
        Assert.False(row.infoButton.IsActive);
        Assert.Empty(game.Faults);
    }

    /// <summary>However a thing has come to the board, it is marked as soon as it can be taken, and no longer.</summary>
    [Fact]
    public void Only_marked_things_are_given()
    {
        StoryFixture.Task("talk_tea_2", ("mushroom_2", 1));
        GameDriver.Put("mushroom_2");
        GameDriver.Put("mushroom_1");
        GameDriver.Put("mushroom_1");
        game.Run(1);
        var halves = GameDriver.Contexts.game.GetEntitiesWithId("mushroom_1").Where(static half => !half.isDeadObject).ToArray();
        game.Drag(halves[0].gridElement.position, halves[1].gridElement.position);
        game.Run(0.2f);
        Assert.Equal(2, Trios.Length);
        Assert.All(Trios, static trio => Assert.True(IsMarked(trio)));

        var card = Entries<UITaskEntry>().Last();
        card.showButton.Click();
        game.Run(0.1f);
        Assert.False(IsMarked(Assert.Single(Trios)));
        Assert.Empty(game.Faults);

        static bool IsMarked(GameEntity thing) =>
            thing.view.controller.sceneObject.GetInChildren<GeneratorRequirementTickViewController>(includeInactive: true)!.SceneObject.ActiveInHierarchy;
    }

    private static GameEntity[] Trios => [.. GameDriver.Contexts.game.GetEntitiesWithId("mushroom_2")];

    /// <summary>One of the two is there: the card offers a part, and only its button gives it.</summary>
    [Fact]
    public void Only_the_button_gives_and_it_says_how_much()
    {
        StoryFixture.Task("talk_tea_2", ("berries_2", 1), ("mushroom_3", 1));
        game.Run(4);
        var entry = Entries<UITaskEntry>().Last();
        var greenLine = entry.SceneObject.Find("Line")!;
        Assert.Equal("Give", Caption());
        GameDriver.Put("berries_2");
        game.Run(0.5f);
        Assert.Equal("Give 1 of 2", Caption());
        Assert.False(greenLine.ActiveInHierarchy);
        // The mark of a wish reaches over its corner, and all of it can be pressed.
        foreach (var place in (RectTransform[])[entry.requirementList[0].Rect,
            entry.requirementList[1].Need<UITaskRequirementEntry>().infoMark.Rect, entry.taskGiverImage!.Rect])
        {
            game.Touch(place.LocalToScreen(place.Rect.Center + place.Rect.Size * 0.4f));
            game.Run(0.5f);
            Assert.Equal(place == entry.taskGiverImage.Rect, UIManager.Instance!.IsActive(UIIDs.Popups.CONVERSATIONS));
            Assert.True(UIManager.Instance.HasActivePopup);
            UIManager.Instance.HideAllPopups();
            game.Run(1);
        }
        var berry = GameDriver.Contexts.game.GetEntitiesWithId("berries_2").Single();
        game.Drag(WorldCamera.Main!.WorldToScreen(berry.position.value), entry.container.Rect.LocalToScreen(entry.container.Rect.Rect.Center));
        game.Run(1);
        Assert.Single(GameDriver.Contexts.game.GetEntitiesWithId("berries_2"));

        game.Press("Give 1 of 2");
        game.Run(2);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("berries_2"));
        Assert.Equal("Give", Caption());
        GameDriver.Put("mushroom_3");
        game.Run(0.5f);
        Assert.Equal("Give", Caption());
        Assert.True(entry.IsReady && greenLine.ActiveInHierarchy);
        Assert.Empty(game.Faults);

        string Caption() => entry.showButton.SceneObject.GetInChildren<Label>()!.Text;
    }

    [Fact]
    public void A_small_wish_shows_who_wrote_it()
    {
        GameDriver.Contexts.action.ExecuteAction("ask_tansy_gerald", new());
        game.Run(1);
        var faces = Entries<VillagerCard>().Last().SceneObject.GetAllInChildren<Image>().Select(static image => image.Sprite);
        Assert.Contains(ActorData.GetActorData("tansy").sprite, faces);
    }

    /// <summary>However quickly somebody taps, only what could be seen is given.</summary>
    [Theory]
    [InlineData(8, 0.15f)]
    [InlineData(5, 0.25f)]
    [InlineData(3, 0.4f)]
    public void Quick_taps_leave_the_next_wish_alone(int taps, float pace)
    {
        var task = GameDriver.Contexts.quest.CreateEntity();
        task.AddCreateQuestCmd("task_tea_3_a");
        task.AddQuestGiver("talk_tea_3");
        game.Run(4);
        var wishes = task.objectConsumeQuest.objects.Keys.Single();
        foreach (var id in (string[])[wishes, "mushroom_3", "firewood_3"])
            GameDriver.Put(id);
        game.Run(1);
        var give = Entries<UITaskEntry>().Single(entry => entry.Entity == task).showButton.Rect;
        var place = give.LocalToScreen(give.Rect.Center);
        for (var i = 0; i < taps; i++)
        {
            game.Touch(place);
            game.Run(pace);
        }
        game.Run(3);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId(wishes));
        Assert.Single(GameDriver.Contexts.game.GetEntitiesWithId("mushroom_3"));
        Assert.True(Entries<UITaskEntry>().Single(static entry => entry.actorId == "tansy").IsReady);

        game.Touch(place);
        game.Run(1);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("mushroom_3"));
        Assert.Empty(game.Faults);
    }

    /// <summary>Bram's card changes, turns into a talk, or goes; Tansy's and a small wish stay below the finger that reaches for them.</summary>
    [Theory]
    [InlineData(720, 1560)]
    [InlineData(1600, 900)]
    public void Nobody_moves_because_a_neighbour_does(int width, int height)
    {
        game.Host.Resize(width, height);
        StoryFixture.Task("talk_tea_2", ("berries_2", 1));
        StoryFixture.Task(null, ("stone_1", 1));
        game.Run(1);
        var bram = Entries<UITaskEntry>().Single(static entry => entry.actorId == "bram").Entity!;
        var talk = bram.questGiver.conversationId;
        var places = FindPlaces();

        bram.Destroy();
        game.Step();
        StoryFixture.Task(talk, ("berries_3", 1), ("mushroom_3", 1), ("flower_3", 1));
        AssertStill();
        Entries<UITaskEntry>().Single(static entry => entry.actorId == "bram").Entity!.Destroy();
        GameDriver.Contexts.quest.FindConversation(talk)!.isConversationUnlocked = true;
        AssertStill();
        Assert.Equal("bram", Assert.Single(Entries<UIConversationEntry>()).actorId);
        GameDriver.Contexts.quest.FindConversation(talk)!.isConversationUnlocked = false;
        AssertStill();
        Assert.Empty(game.Faults);

        Vector2[] FindPlaces() => [.. Entries<UITaskEntry>().Where(static entry => entry.actorId != "bram")
            .Select(static entry => entry.Rect.LocalToScreen(default))];

        void AssertStill()
        {
            for (var frame = 0; frame < 60; frame++)
            {
                game.Step();
                Assert.Equal(places, FindPlaces());
            }
        }
    }

    /// <summary>
    /// A neighbour that moved under the finger would be worse than a narrow card. Beside the last one there is room, and in a column nobody
    /// stands beside another.
    /// </summary>
    [Theory]
    [InlineData("bram", 720, 1560, false)]
    [InlineData("tansy", 720, 1560, true)]
    [InlineData("bram", 1600, 900, true)]
    public void Whoever_wants_more_gets_a_wider_card_when_nobody_has_to_move_for_it(string villager, int width, int height, bool isFree)
    {
        game.Host.Resize(width, height);
        StoryFixture.Task("talk_tea_2", ("berries_2", 1));
        game.Run(1);
        var task = FindCard().Entity!;
        var talk = task.questGiver.conversationId;
        task.Destroy();
        game.Step();
        StoryFixture.Task(talk, ("berries_3", 1), ("mushroom_3", 1), ("flower_3", 1));
        game.Run(1);
        var first = FindSize();
        Assert.Equal(isFree, first.Width == FindCard().Width);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        game.Run(1);
        Assert.Equal(FindCard().Width, FindSize().Width);
        Assert.Equal(isFree, first == FindSize());

        (float Width, float Scale) FindSize() => (FindCard().Rect.Size.x, FindCard().Transform.LocalScale.x);

        UITaskEntry FindCard() => Entries<UITaskEntry>().Single(entry => entry.actorId == villager);
    }

    /// <summary>A small wish comes just when a villager has got his last thing and thinks of the next.</summary>
    [Theory]
    [InlineData(720, 1560)]
    [InlineData(1600, 900)]
    public void No_card_lies_on_another(int width, int height)
    {
        game.Host.Resize(width, height);
        StoryFixture.Task("talk_tea_2", ("berries_2", 1));
        game.Run(1);
        var first = Entries<UITaskEntry>().First().Entity!;
        var talk = first.questGiver.conversationId;
        first.Destroy();
        game.Step();
        StoryFixture.Task(null, ("stone_1", 1));
        game.Step();
        StoryFixture.Task(talk, ("berries_3", 1));
        game.Run(1);
        var cards = Entries<UITaskEntry>().Select(static card => Rect.FromMinMax(card.Rect.LocalToScreen(card.Rect.Rect.Min), card.Rect.LocalToScreen(card.Rect.Rect.Max))).ToArray();
        Assert.Equal(3, cards.Length);
        Assert.All(cards.Index(), card => Assert.DoesNotContain(cards[(card.Index + 1)..], card.Item.Overlaps));
        Assert.Empty(game.Faults);
    }

    /// <summary>A keeper who never cares for small wishes can still read what the story wants.</summary>
    [Theory]
    [InlineData(600, 1000)]
    [InlineData(1280, 720)]
    public void Small_wishes_wait_for_room(int width, int height)
    {
        game.Host.Resize(width, height);
        for (var i = 0; i < 14; i++)
            StoryFixture.Task(null, ("stone_1", 1));
        game.Run(1);
        StoryFixture.Task("talk_tea_2", ("berries_2", 1), ("mushroom_3", 1));
        game.Run(1);
        var seen = Wishes().Length;
        Assert.InRange(seen, 1, 13);
        Assert.Equal(["bram", "tansy"], Entries<UITaskEntry>().Select(static entry => entry.actorId).OfType<string>().Order());
        Assert.All(Entries<UITaskEntry>(), static entry => Assert.InRange(entry.Transform.LocalScale.x, 0.7f, 1));

        foreach (var wish in Wishes())
            wish.Entity!.Destroy();
        game.Run(1);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        game.Run(1);
        UIManager.Instance.HideAllPopups();
        game.Run(1);
        Assert.Equal(Math.Min(seen, 14 - seen), Wishes().Length);
        Assert.All(Wishes(), static wish => Assert.True(wish.container.ActiveInHierarchy));
        Assert.Empty(game.Faults);

        static UITaskEntry[] Wishes() => [.. Entries<UITaskEntry>().Where(static entry => entry.actorId == null)];
    }

    [Fact]
    public void The_button_that_invites_to_give_leaves_the_things_in_sight()
    {
        StoryFixture.Task("talk_tea_2", ("berries_2", 1));
        game.Run(4);
        var card = Entries<UITaskEntry>().Last();
        var thing = card.requirementList[0].Need<UITaskRequirementEntry>().preview.Rect;
        GameDriver.Put("berries_2");
        for (var frame = 0; frame < 120; frame++)
        {
            game.Step();
            var top = card.showButton.SceneObject.GetAllInChildren<Image>().Max(static part => part.Rect.AreaOnScreen.Max.y);
            Assert.InRange(top - thing.AreaOnScreen.Min.y, float.NegativeInfinity, thing.AreaOnScreen.Height / 4);
        }
        Assert.True(card.IsReady);
    }

    /// <summary>One of the things is lost while the button swells.</summary>
    [Fact]
    public void A_button_that_rests_has_its_own_size()
    {
        StoryFixture.Task(null, ("stone_1", 2));
        StoryFixture.Put("stone_1", 2);
        game.Run(4);
        var give = Entries<UITaskEntry>().Last().give;
        game.RunUntil(() => give.Transform.LocalScale.x > 1.05f, "a breath");
        GameDriver.Contexts.game.GetEntitiesWithId("stone_1")[0].isDestroyed = true;
        game.Run(0.1f);
        Assert.Equal(1, give.Transform.LocalScale.x);
    }

    [Fact]
    public void Villagers_stand_where_they_stood_behind_a_popup_and_after_a_restart()
    {
        StoryFixture.Task("talk_jam_2", ("berries_2", 1));
        StoryFixture.Task("talk_tea_2", ("berries_2", 1));
        game.Run(1);
        // What the first villager wants next is younger than the wishes of the others.
        var first = Entries<UITaskEntry>().First().Entity!;
        var talk = first.questGiver.conversationId;
        first.Destroy();
        StoryFixture.Task(talk, ("berries_3", 1));
        game.Run(1);
        Assert.Equal(["bram", "tansy", "pip"], FindOrder());

        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1);
        UIManager.Instance.HideAllPopups();
        game.Run(1);
        Assert.Equal(["bram", "tansy", "pip"], FindOrder());
        game.Restart();
        game.Run(1);
        Assert.Equal(["bram", "tansy", "pip"], FindOrder());
        Assert.Empty(game.Faults);

        static IEnumerable<string?> FindOrder() =>
            Entries<UIVillagerEntry>().OrderBy(static entry => entry.Rect.LocalToScreen(default).x).Select(static entry => entry.actorId);
    }

    /// <summary>Somebody has written a villager's name wrong.</summary>
    [Fact]
    public void A_wish_of_nobody_costs_only_its_own_card()
    {
        ConfigManager.GetConfigEntity("talk_jam_2")!.conversationConfig.actorId = "pipp";
        StoryFixture.Task("talk_jam_2", ("stone_1", 1));
        StoryFixture.Task("talk_tea_2", ("berries_2", 1));
        game.Run(1);
        Assert.Equal(["bram", "tansy"], Entries<UITaskEntry>().Select(static entry => entry.actorId));
        Assert.Contains("pipp", Assert.Single(game.Faults).Text);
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
