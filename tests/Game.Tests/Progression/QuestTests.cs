using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Tasks, orders and talks in the real camp.</summary>
public sealed class QuestTests
{
    private static Contexts Contexts => GameDriver.Contexts;

    private static QuestContext Quests => Contexts.quest;

    [Fact]
    public void Quests_count_what_happens_to_them_only()
    {
        using var game = new GameDriver();
        var merges = Track(static quest => quest.AddMergeTracker(null, ["Firewood"], null));
        var coins = Track(static quest => quest.AddCurrencyTracker("gold"));
        var lands = Track(static quest => quest.AddZoneUnlockedTracker(-1));
        var otherLand = Track(static quest => quest.AddZoneUnlockedTracker(2));
        var anything = Track(static quest => quest.AddObjectObtainedTracker(["fish_1"], null, null, false));
        var taken = Track(static quest => quest.AddObjectObtainedTracker(["fish_1"], null, null, true));
        var stumps = Track(static quest => quest.AddDoubleTapTracker(null, null, ["OrderOGen"]));

        GameDriver.Put("firewood_1").ReplaceInitiateMergeCmd([GameDriver.Put("firewood_1")]);
        GameDriver.Put("shell_1").ReplaceInitiateMergeCmd([GameDriver.Put("shell_1")]);
        GameServices.Wallet.AddCurrency("gold", 2.9);
        GameServices.Wallet.AddCurrency("gem", 5);
        Contexts.game.GetEntityWithLockedLand(1)!.isUnlock = true;
        var fish = GameDriver.Put("fish_1");
        Contexts.game.GetEntitiesWithId("stump_1")[0].AddExecuteTapAction(false);
        game.Run(0.5f);

        Assert.Equal([2, 2, 1, 0, 1, 1, 1], new[] { merges, coins, lands, otherLand, anything, taken, stumps }.Select(static quest => quest.quest.data.current));
        Assert.False(fish.IsEnabled);
        Assert.Empty(game.Faults);

        static QuestEntity Track(Action<QuestEntity> add)
        {
            var quest = Quests.CreateEntity();
            add(quest);
            quest.AddQuest(new QuestData { goal = 100 });
            return quest;
        }
    }

    [Fact]
    public void What_lies_there_is_handed_in_and_the_rest_stays_wanted()
    {
        using var game = new GameDriver();
        var quest = Ask(("fish_2", 2), ("shell_3", 1));
        quest.AddId("task_fire_2_a");
        var rival = Ask(("fish_2", 1));
        var coins = Gold();
        GameEntity[] fish = [GameDriver.Put("fish_2"), GameDriver.Put("fish_2"), GameDriver.Put("fish_2")];
        game.Run(0.1f);
        Assert.True(rival.quest.data.isComplete);
        Assert.False(quest.quest.data.isComplete);

        // Both at once: nothing can be given twice.
        quest.AddCollectQuestWithAnimation(default);
        rival.AddCollectQuestWithAnimation(default);
        game.RunUntil(() => !rival.IsEnabled && !quest.hasActiveCollectQuestAnimations);
        Assert.All(fish, static entity => Assert.False(entity.IsEnabled));
        Assert.Equal([new("shell_3", 1)], quest.objectConsumeQuest.objects);
        Assert.Equal(coins, Gold());

        // Complete only as long as it lies there.
        var shell = GameDriver.Put("shell_3");
        game.Run(0.1f);
        Assert.True(quest.quest.data.isComplete);
        shell.ReplaceInitiateMergeCmd([GameDriver.Put("shell_3")]);
        game.Run(0.5f);
        Assert.False(quest.quest.data.isComplete);

        GameDriver.Put("shell_3");
        game.Run(0.1f);
        quest.AddCollectQuestWithAnimation(default);
        game.RunUntil(() => !quest.IsEnabled);
        game.Run(0.1f);
        Assert.Equal(coins + 4, Gold());
        Assert.Empty(game.Faults);
    }

    [Theory]
    [InlineData("")]
    [InlineData(""", "data": {"objects": {}}""")]
    public void A_task_that_asks_for_nothing_can_be_given(string data)
    {
        using var game = new GameDriver();
        ConfigManager.LoadJSON($$$"""{ "nothing": { "CampQuest": {}, "QuestConfig": { "type": "ObjectConsumeQuest", "goal": 1, "nextQuestIds": []{{{data}}} } } }""");
        Quests.CreateEntity().AddCreateQuestCmd("nothing");
        game.Run(0.5f);
        GameDriver.Put("firewood_1");
        game.Run(0.1f);
        var quest = Assert.Single(Quests.GetEntitiesWithId("nothing"));

        quest.AddCollectQuestWithAnimation(default);
        game.Run(0.1f);

        Assert.False(quest.IsEnabled);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void A_task_whose_objects_went_in_the_last_moment_is_open_again_at_the_next_start()
    {
        using var game = new GameDriver();
        StoryFixture.Task("talk_tea_2", ("fish_2", 1));
        var fish = GameDriver.Put("fish_2");
        game.Run(0.1f);
        Assert.True(Task().isComplete);

        fish.RemoveFromGrid();
        fish.isDestroyed = true;
        Contexts.player.autoSave.countdown = 0;
        game.Step();
        game.Restart(crash: true);
        game.Run(0.1f);
        Assert.False(Task().isComplete);

        static QuestData Task() => Quests.GetGroup(QuestMatcher.CampQuest).GetEntities().Single(static quest => quest.objectConsumeQuest.objects.ContainsKey("fish_2")).quest.data;
    }

    /// <summary>What an order of the first chain is worth pays for the second one in time.</summary>
    [Theory]
    [InlineData(4, 0, 3, 2f)]
    [InlineData(4, 1.5f, 3, 3.5f)]
    [InlineData(1, 0, null, 0.75f)]
    [InlineData(2, 0, null, 1.5f)]
    [InlineData(2, 0.5f, 2, 0f)]
    public void An_order_carries_its_worth_on(int level, float carried, int? extra, float left)
    {
        using var game = new GameDriver(enterCamp: false);
        game.RunUntil(static () => Contexts.config.hasGeneralVariablesConfig);
        Assert.Equal(extra, GenerateOrderSystem.GetT2Level(level, carried, out var remainder));
        Assert.Equal(left, remainder);
    }

    [Fact]
    public void Each_maker_has_one_order_and_the_next_one_follows()
    {
        using var game = new GameDriver();
        game.Run(0.1f);
        Assert.Empty(Orders());
        GameDriver.Contexts.player.playerDataEntity!.ReplacePlayerLevel(5); // from here on wood is ordered, as soon as another stump comes
        game.Run(0.1f);
        Assert.Empty(Orders());
        GameDriver.Put("stump_1");
        game.Run(0.1f);
        var order = Assert.Single(Orders());
        game.Restart();
        Assert.Equal(order.autoGeneratedOrder.content, Assert.Single(Orders()).autoGeneratedOrder.content);

        order = Orders()[0];
        var coins = Gold();
        foreach (var id in order.objectConsumeQuest.objects.Keys)
            GameDriver.Put(id);
        game.Run(0.1f);
        Assert.True(order.isOrderReady);
        order.AddCollectQuestWithAnimation(default);
        game.RunUntil(() => !order.IsEnabled);
        game.Run(0.1f);
        Assert.NotSame(order, Assert.Single(Orders()));
        Assert.Equal(coins + 15, Gold());

        static QuestEntity[] Orders() => Quests.GetGroup(QuestMatcher.AutoGeneratedOrder).GetEntities();
    }

    /// <summary>Two quick clicks, a talk that is closed half-way and one that cannot be read: all of them are heard in the end.</summary>
    [Fact]
    public void No_talk_is_lost()
    {
        using var game = new GameDriver();
        string[] ids = ["talk_tea_1", "talk_jam_1", "talk_wheel_1"];
        var talks = Array.ConvertAll(ids, CreateConversationSystem.CreateConversation);
        ConfigManager.GetConfigEntity(ids[2])!.conversationConfig.dialogueAsset = "Dialogues/torn";
        game.Run(0.1f);
        Assert.All(talks, static talk => Assert.True(talk.isConversationUnlocked));

        talks[0].isStartConversation = true;
        talks[1].isStartConversation = true;
        game.Run(1);
        Assert.False(talks[1].isStartConversation);
        Assert.True(talks[0].isStartConversation);

        // The camp is left in the middle of it and entered again.
        game.Restart();
        talks = Array.ConvertAll(ids, static id => Quests.GetEntitiesWithId(id).Single());
        ConfigManager.GetConfigEntity(ids[2])!.conversationConfig.dialogueAsset = "Dialogues/torn";
        foreach (var talk in talks)
        {
            talk.isStartConversation = true;
            game.Run(0.2f);
            StartConversationSystem.OnDialogueFinished(talk);
            game.Run(0.2f);
            UIManager.Instance!.HideAllPopups();
            game.Run(1);
        }
        Assert.Equal(["talk_fire_1", .. ids], Contexts.player.completedConversations.ids);
        Assert.Contains("Dialogues/torn", Assert.Single(game.Faults).ToString());
    }

    [Fact]
    public void Nobody_wants_the_things_of_a_task_that_has_ended_without_them()
    {
        using var game = new GameDriver();
        var shared = GameDriver.Put("fish_2");
        var (ended, open) = (Ask(("fish_2", 1)), Ask(("fish_2", 1)));
        game.Run(0.2f);
        Assert.Equal([ended, open], shared.canBeUsedForQuest.quests);

        ended.AddCollectQuest(Vector2.Zero);
        game.Run(0.2f);
        Assert.Equal([open], shared.canBeUsedForQuest.quests);
        open.Destroy();
        Assert.False(shared.hasCanBeUsedForQuest);
    }

    private static double Gold() => GameServices.Wallet.GetCurrency("gold");

    private static QuestEntity Ask(params (string id, int count)[] wishes)
    {
        var quest = Quests.CreateEntity();
        quest.AddObjectConsumeQuest(new(wishes.Select(static wish => KeyValuePair.Create(wish.id, wish.count))));
        quest.AddQuest(new QuestData { goal = 1 });
        return quest;
    }
}
