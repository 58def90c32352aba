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
        // The mark of a wish reaches over its corner, and all of it can be pressed.
        foreach (var place in (RectTransform[])[entry.requirementList[0].Rect, entry.requirementList[1].Need<UITaskRequirementEntry>().infoMark.Rect, entry.taskGiverImage!.Rect])
        {
            game.Touch(place.LocalToScreen(place.Rect.Center + place.Rect.Size * 0.4f));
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

        game.Press("Give 1 of 2");
        game.Run(2);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("berries_2"));
        Assert.False(Entries<UITaskEntry>().Last().showButton.IsActive);
        Assert.Empty(game.Faults);
    }

    /// <summary>However a thing has come to the board, it is marked as soon as it can be taken, and no longer.</summary>
    [Fact]
    public void Only_marked_things_are_given()
    {
        StoryFixture.Task("talk_tea_2", ("mushroom_2", 1));
        StoryFixture.Put("mushroom_2", 1);
        StoryFixture.Put("mushroom_1", 2);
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

    [Fact]
    public void Only_what_is_dropped_on_a_card_is_given_and_only_if_it_is_wanted()
    {
        StoryFixture.Task("talk_tea_2", ("berries_2", 2), ("mushroom_3", 1));
        foreach (var (id, count) in (ReadOnlySpan<(string, int)>)[("berries_2", 2), ("mushroom_3", 1), ("stone_1", 1)])
            StoryFixture.Put(id, count);
        game.Run(1);
        var card = Entries<UITaskEntry>().Last();
        var (kept, given, mushroom, stone) = (Find("berries_2")[0], Find("berries_2")[1], Find("mushroom_3")[0], Find("stone_1")[0]);
        foreach (var thing in (GameEntity[])[stone, given])
        {
            game.Drag(WorldCamera.Main!.WorldToScreen(thing.position.value), card.container.Rect.LocalToScreen(card.container.Rect.Rect.Center));
            game.Run(0.3f);
            Assert.Equal(thing == stone ? "Tansy wants: Berry Sprig, Fairy Ring" : null, FloatingTextManager.Instance.SceneObject.GetInChildren<AnswerText>()?.text.Text);
            game.Run(3);
        }
        Assert.Equal([kept], Find("berries_2"));
        Assert.Equal([stone], Find("stone_1"));
        Assert.True(card.IsReady);
        Assert.All([kept, mushroom], thing => Assert.Equal([card.Entity!], thing.canBeUsedForQuest.quests));
        BoardRules.AssertSound(GameDriver.Contexts.game);
        Assert.Empty(game.Faults);

        static GameEntity[] Find(string id) => [.. GameDriver.Contexts.game.GetEntitiesWithId(id).OrderBy(static thing => thing.CreationIndex)];
    }

    [Fact]
    public void What_is_dropped_on_the_button_of_the_orders_opens_them_and_stays()
    {
        StoryFixture.Order("1", ("berries_2", 1));
        StoryFixture.Put("stone_1", 1);
        game.Run(1);
        var stone = GameDriver.Contexts.game.GetEntitiesWithId("stone_1").Single();
        var (cell, button) = (stone.gridElement.position, Entries<UIOrderBoardButton>().Single().SceneObject.Rect);
        game.Drag(WorldCamera.Main!.WorldToScreen(stone.position.value), button.LocalToScreen(button.Rect.Center));
        game.Run(1);
        Assert.True(UIManager.Instance!.IsActive(UIIDs.Popups.ORDER_BOARD));
        Assert.Equal(cell, stone.gridElement.position);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void No_hint_proposes_to_merge_what_a_villager_waits_for()
    {
        // Nothing else of the camp could merge.
        Array.ForEach(GameDriver.Contexts.game.GetGroup(GameMatcher.CampObject).GetEntities(), static thing => thing.isDestroyed = true);
        StoryFixture.Task("talk_tea_3", ("mushroom_3", 2));
        StoryFixture.Put("mushroom_3", 2);
        Assert.Equal(0, Hinted());
        Array.ForEach(GameDriver.Contexts.quest.GetGroup(QuestMatcher.QuestGiver).GetEntities(), static quest => quest.Destroy());
        Assert.Equal(2, Hinted());
        Assert.Empty(game.Faults);

        int Hinted()
        {
            game.Run(Constants.Game.MERGE_HINT_WAIT_TIME + 1);
            return GameDriver.Contexts.game.GetGroup(GameMatcher.MergeHint).Count;
        }
    }

    [Fact]
    public void The_first_note_speaks_for_itself_and_later_ones_wait_for_a_tap()
    {
        Assert.Equal([true, false], new[] { "bram_pudding", "pip_bed" }.Select(Speaks));

        bool Speaks(string note)
        {
            GameDriver.Contexts.action.ExecuteAction($"ask_{note}", new());
            game.Run(2);
            return Entries<SelectedObjectPanel>().Single().descriptionText.Text == ConfigManager.GetConfigEntity($"wish_{note}")!.info.description;
        }
    }

    [Fact]
    public void The_writer_of_a_small_wish_says_a_word_with_the_thing_that_it_brings()
    {
        GameDriver.Contexts.action.ExecuteAction("ask_tansy_gerald", new());
        StoryFixture.Put("flower_2", 1);
        game.Run(1);
        Entries<UITaskEntry>().Last().showButton.Click();
        game.RunUntil(static () => GameDriver.Contexts.game.GetEntitiesWithId("tree_1").Any(static tree => !tree.isDeadObject), "the seedling");
        game.Run(0.5f);
        Assert.Contains(Entries<SelectedObjectPanel>().Single().descriptionText.Text, ActorData.GetActorData("tansy").thanks);
    }

    [Fact]
    public void A_live_event_says_once_that_it_has_begun()
    {
        const string News = "Lantern Night has begun";
        GameEventCommands.CreateGameEvent("event_lantern_wish");
        game.Run(2);
        Assert.NotEqual(News, Words());
        GameEventCommands.SkipEventTeaser("event_lantern_wish");
        game.RunUntil(static () => Words() == News, "the announcement");
        game.Run(5);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1);
        UIManager.Instance.HideAllPopups();
        game.Run(3);
        Assert.NotEqual(News, Words());
        Assert.Empty(game.Faults);

        static string Words() => Entries<SelectedObjectPanel>().Single().titleText.Text;
    }

    [Fact]
    public void The_next_order_takes_the_place_of_the_last_and_the_board_keeps_its_size()
    {
        StoryFixture.Order("1", ("fish_6", 1));
        StoryFixture.Order("2", ("fish_5", 1));
        StoryFixture.Put("garden_3", 1);
        game.Run(0.2f);
        var order = Orders().Single(static order => order.autoGeneratedOrder.ogenChainId is not ("1" or "2"));
        foreach (var (id, count) in order.objectConsumeQuest.objects)
            StoryFixture.Put(id, count);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.ORDER_BOARD);
        game.Run(2);
        game.Press("Give");
        for (var frame = 0; frame < 180; frame++)
        {
            game.Step();
            Assert.Equal(3, Entries<OrderBoardPopup>().Single().orderList.Length);
        }
        Assert.DoesNotContain(order, Orders());
        Assert.Equal(Orders().ToHashSet(), Entries<OrderBoardPopup>().Single().SceneObject.GetAllInChildren<UITaskEntry>().Select(static note => note.Entity!).ToHashSet());
        Assert.Empty(game.Faults);

        static QuestEntity[] Orders() => GameDriver.Contexts.quest.GetGroup(QuestMatcher.AutoGeneratedOrder).GetEntities();
    }

    [Fact]
    public void A_second_tap_gives_nothing_to_the_order_that_moves_under_the_finger()
    {
        StoryFixture.Order("1", ("berries_2", 1));
        StoryFixture.Order("2", ("mushroom_3", 1));
        StoryFixture.Order("3", ("fish_6", 1));
        StoryFixture.Order("4", ("fish_5", 1)); // two lines, also without the first
        StoryFixture.Put("berries_2", 1);
        StoryFixture.Put("mushroom_3", 1);
        game.Run(0.2f);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.ORDER_BOARD);
        game.Run(1);
        var button = Entries<OrderBoardPopup>().Single().SceneObject.GetAllInChildren<UIGiveButton>().MinBy(static give => give.SceneObject.GetInParents<UITaskEntry>()!.Entity!.autoGeneratedOrder.ogenChainId)!.Rect;
        var place = button.LocalToScreen(button.Rect.Center);
        game.Touch(place);
        game.RunUntil(static () => GameDriver.Contexts.quest.GetEntityWithAutoGeneratedOrder("1") == null, "the end of the first order");

        game.Run(0.8f);
        game.Touch(place);
        game.Run(0.3f);
        Assert.Single(GameDriver.Contexts.game.GetEntitiesWithId("mushroom_3"));
        game.Touch(place);
        game.Run(1);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("mushroom_3"));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void While_a_note_drops_off_the_one_below_it_can_be_given()
    {
        foreach (var (i, id) in new[] { "berries_2", "fish_6", "mushroom_3", "fish_5" }.Index())
            StoryFixture.Order($"{i}", (id, 1));
        StoryFixture.Put("berries_2", 1);
        StoryFixture.Put("mushroom_3", 1);
        game.Run(0.2f);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.ORDER_BOARD);
        game.Run(1.5f);
        var notes = Entries<OrderBoardPopup>().Single().SceneObject.GetAllInChildren<UITaskEntry>().ToDictionary(static note => note.Entity!.autoGeneratedOrder.ogenChainId);
        // The next order of the same maker, which keeps the others where they are.
        var first = notes["0"].Entity!;
        first.Destroy();
        StoryFixture.Order("0", ("berries_3", 1));
        game.Run(0.15f);
        Assert.Equal(5, Entries<OrderBoardPopup>().Single().SceneObject.GetAllInChildren<UITaskEntry>().Count());
        var below = notes["2"].showButton.Rect;
        game.Touch(below.LocalToScreen(below.Rect.Center));
        game.Run(0.2f);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("mushroom_3"));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Whoever_reaches_for_a_new_button_gives_at_once()
    {
        StoryFixture.Order("1", ("berries_2", 1));
        game.Run(0.2f);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.ORDER_BOARD);
        game.Run(1);
        StoryFixture.Put("berries_2", 1);
        game.Run(0.05f);
        var give = Entries<OrderBoardPopup>().Single().SceneObject.GetAllInChildren<UIGiveButton>().Single();
        game.Touch(give.Rect.LocalToScreen(give.Rect.Rect.Center));
        game.Run(0.1f);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("berries_2"));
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
    public void Who_wants_something_else_stays_and_says_so_at_once()
    {
        game.Run(1);
        var first = Entries<UITaskEntry>().Single();
        var (face, talk) = (first.taskGiverImage!.Transform.Position, first.Entity!.questGiver.conversationId);
        first.Entity.Destroy();
        game.Step();
        StoryFixture.Task(talk, ("berries_3", 1), ("mushroom_3", 1));
        for (var frame = 0; frame < 60; frame++)
        {
            game.Step();
            var shown = Entries<UITaskEntry>().Single(static entry => entry.container.ActiveInHierarchy);
            Assert.InRange(Vector2.Distance(face, shown.taskGiverImage!.Transform.Position), 0, 0.3f);
            Assert.True(frame < 10 || shown != first);
        }
        Assert.Empty(game.Faults);
    }

    /// <summary>The talk is narrower than the task before it.</summary>
    [Fact]
    public void Who_comes_in_moves_nobody_before_the_hand_rests()
    {
        StoryFixture.Task("talk_tea_2", ("berries_2", 1));
        StoryFixture.Put("firewood_2", 1);
        game.Run(1);
        var neighbour = Entries<UITaskEntry>().Last();
        var before = neighbour.Transform.Position;
        game.Press("Give");
        for (var frame = 0; frame < 240; frame++)
        {
            game.Host.Hover(new Vector2(200 + frame % 5, 900));
            game.Step();
            Assert.Equal(before, neighbour.Transform.Position);
        }
        Assert.Single(Entries<UIConversationEntry>());

        game.Run(1);
        Assert.NotEqual(before, neighbour.Transform.Position);
    }

    [Fact]
    public void Cards_close_up_when_the_hand_rests_and_a_tap_just_then_does_not_mean_them()
    {
        StoryFixture.Task("talk_tea_2", ("berries_2", 2));
        StoryFixture.Put("berries_2", 1);
        game.Run(1);
        var (first, second) = (Entries<UITaskEntry>().First(), Entries<UITaskEntry>().Last());
        var before = second.Transform.Position;
        var give = second.showButton.Rect;
        var goal = give.LocalToScreen(give.Rect.Center) + first.Rect.LocalToScreen(default) - second.Rect.LocalToScreen(default);
        first.Entity!.Destroy();
        for (var frame = 0; frame < 90; frame++)
        {
            game.Host.Hover(goal + new Vector2(frame % 5, 0));
            game.Step();
            Assert.Equal(before, second.Transform.Position);
        }

        game.RunUntil(() => give.Rect.Contains(give.ScreenToLocal(goal)), "the card below the finger");
        game.Touch(goal);
        game.Run(0.5f);
        Assert.Single(GameDriver.Contexts.game.GetEntitiesWithId("berries_2"));
        game.Touch(goal);
        game.Run(0.5f);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("berries_2"));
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
