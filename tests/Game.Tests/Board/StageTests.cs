using Hollowmarch.Ecs;
using Hollowmarch.Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Entering, leaving and finding again the stages of the real game.</summary>
public sealed class StageTests
{
    private const string Camp = Constants.Game.CAMP_STAGE;

    private static GameContext Game => GameDriver.Contexts.game;

    private static GameEntity[] Objects => Game.GetGroup(GameMatcher.CampObject).GetEntities();

    [Fact]
    public void The_camp_opens_as_its_map_says_and_later_as_it_was_left()
    {
        using var driver = new GameDriver();
        var map = StageTileMapLoader.Load("Camp", reload: false);
        var open = EntityGrid.GetGridPositions(Vector2Int.Zero, map.size)
            .Where(cell => map.tiles[cell.x, cell.y] is { id: not null, fogIndex: 0 } && map.objects[cell.x, cell.y] != null).ToArray();
        Assert.NotEmpty(open);
        Assert.Equal(open.Length, Objects.Length);
        Assert.All(open, cell => Assert.Equal(map.objects[cell.x, cell.y], At(cell)!.id.value));
        BoardRules.AssertSound(Game);

        var kept = Objects.First(entity => !entity.isDeadObject);
        var (uniqueId, place) = (kept.uniqueId.id, kept.gridElement.position);
        foreach (var entity in Objects.Where(entity => entity != kept))
        {
            entity.RemoveFromGrid();
            entity.isDestroyed = true;
        }
        driver.Step();
        driver.Restart();

        var found = Assert.Single(Objects);
        Assert.Equal((uniqueId, place), (found.uniqueId.id, found.gridElement.position));
        Assert.Same(found, At(place));
        BoardRules.AssertSound(Game);
        Assert.Empty(driver.Faults);
    }

    [Fact]
    public void A_broken_record_costs_only_itself()
    {
        using var driver = new GameDriver();
        var count = Objects.Length;
        Change(record =>
        {
            var objects = (JArray)record["objects"]!;
            objects[0]["Id"]!["value"] = "gone_since";
            objects[1]["GridElement"] = "nonsense";
            ((JObject)objects[2]).Remove("Id");
            // Two objects on the same cells, of which one finds another place, and twice the same.
            objects[4]["GridElement"] = objects[3]["GridElement"]!.DeepClone();
            objects[5]["UniqueId"] = objects[3]["UniqueId"]!.DeepClone();
        });
        driver.Restart(crash: true);

        Assert.Equal(count - 2, Objects.Length);
        Assert.Single(Objects, static entity => entity.isIncomingItem);
        BoardRules.AssertSound(Game);
    }

    [Fact]
    public void A_thing_outlives_what_an_update_has_taken_from_its_kind()
    {
        using var driver = new GameDriver();
        var stone = GameDriver.Put("stone_1");
        var id = stone.uniqueId.id;
        // As if stones had worked like a house, rested like a tree, held a copy like a bubble, and whatever else a thing may do.
        foreach (var type in SavedComponents.BoardObject.Except([typeof(DeadObjectComponent), typeof(IncomingItemComponent), typeof(InObjectStorageComponent)]))
        {
            var index = Game.ComponentTypes.ToList().IndexOf(type);
            if (!stone.HasComponent(index))
                stone.AddComponent(index, (IComponent)Activator.CreateInstance(type)!);
        }
        stone.ReplaceTapCooldown(60);

        driver.Restart();
        driver.Run(3);

        Assert.True(Game.GetEntityWithUniqueId(id) is { hasView: true } thing && thing.CanMerge());
        Assert.Empty(driver.Faults);
    }

    [Theory]
    [InlineData(3600, 3600)]
    [InlineData(-600, -600)]
    public void An_absence_is_counted_once(int away, float expected)
    {
        using var driver = new GameDriver();
        var chest = GameDriver.Put("chest_1");
        chest.AddChestTimer(0, 1e6f);
        var id = chest.uniqueId.id;
        GameDriver.Contexts.player.CreateEntity().AddSpecialPack("starter_pack", 1e6f, 0);

        driver.Restart(TimeSpan.FromSeconds(away));
        Assert.InRange(Timer(), expected - 5, expected + 5);

        driver.Host.Pause(true);
        driver.Host.PassTime(TimeSpan.FromSeconds(100));
        driver.Host.Pause(false);
        driver.Step();
        StageGameStateSystem.AddOfflineTime();
        StageGameStateSystem.AddOfflineTime();

        Assert.InRange(Timer(), expected + 95, expected + 105);
        // A pack belongs to the player, whatever stages are loaded.
        Assert.InRange(GameDriver.Contexts.player.GetEntityWithSpecialPack("starter_pack")!.specialPack.timer, expected + 95, expected + 105);

        float Timer() => Game.GetEntityWithUniqueId(id)!.chestTimer.timer;
    }

    /// <summary>A land opened in the last moment is known to the player and to the stage, even after a crash.</summary>
    [Fact]
    public void Leaving_a_stage_saves_stage_and_player_together()
    {
        using var driver = new GameDriver();
        var player = GameDriver.Contexts.player.playerDataEntity!;
        player.GetUnlockedLands(Camp).unlockedIndices.Add(1);
        var moved = Objects.First(entity => !entity.isDeadObject);
        var id = moved.uniqueId.id;
        var free = CampGridHelper.GetPlaceableEmptyCell(moved.gridElement.position, moved.gridElement.size)!.Value;
        moved.RemoveFromGrid();
        moved.PlaceToGrid(free);

        StageGameStateSystem.ChangeStage("lantern_night");
        driver.RunUntil(() => Game is { hasStage: true, stage.id: "lantern_night" });
        Assert.DoesNotContain(Objects, entity => entity.uniqueId.id == id);
        driver.Restart(crash: true);

        Assert.Equal([1], GameDriver.Contexts.player.playerDataEntity!.GetUnlockedLands(Camp).unlockedIndices);
        Assert.Equal(free, Game.GetEntityWithUniqueId(id)!.gridElement.position);
        Assert.Null(Game.GetEntityWithLockedLand(1));
        Assert.NotNull(Game.GetEntityWithLockedLand(2));
    }

    /// <summary>The clock of an event is the server's, and however often the game asks for it, the absence counts once.</summary>
    [Fact]
    public void The_stage_of_an_event_waits_for_the_time_of_the_server()
    {
        using var driver = new GameDriver();
        StageGameStateSystem.ChangeStage("lantern_night");
        driver.RunUntil(() => Game is { hasStage: true, stage.id: "lantern_night" } && driver.IsInCamp);
        driver.EnterCamp();
        driver.RunUntil(() => GameDriver.Contexts.player.isServerTimeFetched);
        var item = Objects[0];
        item.AddChestTimer(0, 1e6f);

        driver.Host.Pause(true);
        driver.Host.PassTime(TimeSpan.FromSeconds(1000));
        driver.Host.Pause(false);
        driver.Step();
        StageGameStateSystem.AddOfflineTime();
        driver.RunUntil(() => GameDriver.Contexts.player.isServerTimeFetched);
        driver.Run(0.1f);

        Assert.InRange(item.chestTimer.timer, 995, 1005);
        Assert.False(UIManager.Instance!.HasActivePopup);
    }

    [Fact]
    public void Rewards_that_wait_fall_on_the_camp_once()
    {
        using var driver = new GameDriver();
        var before = Objects.Length;
        StageGameStateSystem.ChangeStage("lantern_night");
        driver.RunUntil(() => Game is { hasStage: true, stage.id: "lantern_night" } && driver.IsInCamp);
        Game.SetCampRewards([new CampRewardData { objects = new() { ["firewood_4"] = 2 } }], "stone_3", null);

        for (var visit = 0; visit < 2; visit++)
        {
            StageGameStateSystem.ChangeStage(Camp);
            driver.RunUntil(() => !driver.IsInCamp);
            driver.EnterCamp();
        }

        Assert.Equal(before + 3, Objects.Length);
        Assert.Equal(2, Objects.Count(entity => entity.id.value == "firewood_4"));
        BoardRules.AssertSound(Game);
    }

    /// <summary>The saved story meets content that has changed since: quests, tasks and objects are gone, and a task is new.</summary>
    [Fact]
    public void The_story_goes_on_after_the_content_has_changed()
    {
        using var driver = new GameDriver();
        Change(static record =>
        {
            record["completedConversationData"] = JObject.Parse("""{ "CompletedConversations": { "ids": ["talk_tea_3"] } }""");
            record["stageQuests"] = JArray.Parse("""
                [
                  { "Id": { "value": "task_tea_4_b" }, "CampQuest": {}, "Quest": { "data": { "goal": 1 } }, "QuestGiver": { "conversationId": "talk_tea_4" },
                    "ObjectConsumeQuest": { "objects": { "mushroom_2": 1, "gone_a": 1, "gone_b": 2 } } },
                  { "Id": { "value": "task_fire_2_a" }, "CampQuest": {}, "Quest": { "data": { "goal": 1 } }, "QuestGiver": { "conversationId": "gone" },
                    "ObjectConsumeQuest": { "objects": { "mushroom_2": 1 } } },
                  { "Id": { "value": "gone" }, "CampQuest": {}, "Quest": { "data": {} } }
                ]
                """);
            record["stageConversations"] = JArray.Parse("""
                [
                  { "Id": { "value": "talk_tea_4" }, "Conversation": { "requiredTasks": ["gone", "task_tea_4_b"], "completedTasks": ["gone"] } },
                  { "Id": { "value": "filler_pip" }, "Conversation": { "requiredTasks": ["task_filler_pip_a"], "completedTasks": [] } },
                  { "Id": { "value": "gone" }, "Conversation": { "requiredTasks": [], "completedTasks": [] } },
                  { "Id": { "value": "filler_wick" }, "Conversation": null }
                ]
                """);
        });
        GameServices.Data.DB.Set(DataService.EVENT_DATA, """[{ "GameEvent": { "eventId": "gone", "eventEndTime": 5 } }]""", flush: false);
        GameServices.Data.DB.Set(DataService.VERSION, """{ "version": "0.9.5" }""", flush: true);
        driver.Restart(crash: true);

        // Everybody who wants something is seen, and nothing of what is gone.
        Assert.Equal(2, UIManager.Instance!.SceneObject.GetAllInChildren<UITaskEntry>().Count);
        Assert.Empty(UIManager.Instance.SceneObject.GetAllInChildren<UIGameEventEntry>());
        var quests = GameDriver.Contexts.quest;
        var quest = Assert.Single(quests.GetEntitiesWithId("task_tea_4_b"));
        Assert.Equal([new("mushroom_2", 1), new("tree_3", 1)], quest.objectConsumeQuest.objects);
        var waiting = Assert.Single(quests.GetEntitiesWithId("talk_tea_4"));
        Assert.Equal(["task_tea_4_b", "task_tea_4_a", "task_tea_4_c", "task_tea_4_d"], waiting.conversation.requiredTasks);
        Assert.Equal(["task_tea_4_a"], waiting.conversation.completedTasks);
        Assert.False(waiting.isConversationUnlocked);
        Assert.True(Assert.Single(quests.GetEntitiesWithId("filler_pip")).isConversationUnlocked);
        Assert.Empty(quests.GetEntitiesWithId("gone"));

        // Whoever has heard the third part must have heard the first ones, and the next parts are open.
        Assert.Equal(["talk_tea_3", "talk_tea_2", "talk_tea_1", "talk_fire_4"], GameDriver.Contexts.player.completedConversations.ids.Take(4));
        Assert.True(Assert.Single(quests.GetEntitiesWithId("talk_jam_1")).isConversationUnlocked);
    }

    /// <summary>The talks that an update brings come even if nothing of the first game after it was saved.</summary>
    [Theory]
    [InlineData("in play")]
    [InlineData("on the way into the camp")]
    public void The_first_game_after_an_update_may_end_at_once(string when)
    {
        using var driver = new GameDriver();
        Change(static record =>
        {
            record["completedConversationData"] = JObject.Parse("""{ "CompletedConversations": { "ids": ["talk_tea_3"] } }""");
            record["stageConversations"] = new JArray();
        });
        GameServices.Data.DB.Set(DataService.VERSION, """{ "version": "0.9.5" }""", flush: true);
        driver.Restart(crash: true, enterCamp: false);
        driver.RunUntil(() => when == "in play" ? driver.IsInCamp : Game.hasStage);

        driver.Restart(crash: when == "in play");

        Assert.Single(GameDriver.Contexts.quest.GetEntitiesWithId("talk_jam_1"));
    }

    /// <summary>An update puts the tasks of a talk into another order, while a player stands anywhere between them.</summary>
    [Fact]
    public void Whatever_order_an_update_gives_the_tasks_each_is_asked_for_once()
    {
        const string Before = "abcd";
        using var driver = new GameDriver();
        StageGameStateSystem.ChangeStage("lantern_night");
        driver.RunUntil(() => Game is { hasStage: true, stage.id: "lantern_night" } && driver.IsInCamp);
        var talks = (from after in Orders(Before) from done in Enumerable.Range(0, Before.Length) select (id: $"{after}{done}_", after, done)).ToArray();
        ConfigManager.LoadJSON(new JObject(
            from talk in talks
            from record in talk.after.Select((task, i) => new JProperty(talk.id + task, JObject.FromObject(new
            {
                CampQuest = new { isMainQuest = true },
                QuestChain = new { chainStartQuestId = talk.id + talk.after[0] },
                QuestConfig = new { type = "ObjectConsumeQuest", goal = 1, nextQuestIds = talk.after.Skip(i + 1).Take(1).Select(next => talk.id + next) },
            }))).Append(new(talk.id, JObject.FromObject(new { ConversationConfig = new { requiredTaskChainId = talk.id + talk.after[0], actorId = "pip" } })))
            select record).ToString());
        Change(record =>
        {
            record["stageConversations"] = JArray.FromObject(talks.Select(static talk => new
            {
                Id = new { value = talk.id },
                Conversation = new { requiredTasks = Before.Select(task => talk.id + task), completedTasks = Before[..talk.done].Select(task => talk.id + task) },
            }));
            record["stageQuests"] = JArray.FromObject(talks.Select(static talk => new
            {
                Id = new { value = talk.id + Before[talk.done] },
                CampQuest = new { isMainQuest = true },
                Quest = new { data = new { goal = 1 } },
                QuestGiver = new { conversationId = talk.id },
            }));
        });
        StageGameStateSystem.ChangeStage(Camp);
        driver.RunUntil(() => Game is { hasStage: true, stage.id: Camp } && driver.IsInCamp);

        var quests = GameDriver.Contexts.quest;
        var asked = new List<string>();
        while (quests.GetGroup(QuestMatcher.QuestGiver).GetEntities() is { Length: > 0 } tasks)
        {
            asked.AddRange(tasks.Select(static task => task.id.value));
            Assert.DoesNotContain(tasks, task => quests.FindConversation(task.questGiver.conversationId)!.isConversationUnlocked);
            foreach (var task in tasks)
                task.AddCollectQuest(default);
            driver.Run(0.1f);
        }
        Assert.Equal(talks.SelectMany(static talk => Before[talk.done..].Select(task => talk.id + task)).Order(), asked.Order());
        Assert.All(talks, talk => Assert.True(quests.FindConversation(talk.id)!.isConversationUnlocked));
        Assert.Empty(driver.Faults);

        static IEnumerable<string> Orders(string tasks) =>
            tasks.Length < 2 ? [tasks] : tasks.SelectMany((first, i) => Orders(tasks.Remove(i, 1)).Select(rest => first + rest));
    }

    /// <summary>Saved games may hold with the player what belongs to a stage by now.</summary>
    [Fact]
    public void Leaving_a_stage_leaves_the_player()
    {
        using var driver = new GameDriver();
        var players = GameDriver.Contexts.player;
        var player = players.playerDataEntity!;
        players.shopObjectOfferEntity?.Destroy();
        players.completedConversationsEntity!.Destroy();
        player.AddShopObjectOffer([]);
        player.AddCompletedConversations(["talk_fire_1"]);
        GameServices.Data.SaveAll();
        var held = Objects.First(static entity => entity is { isDraggable: true, hasGridElement: true });
        var place = GameDriver.ScreenPoint(held.gridElement.position);
        driver.Host.Touch(0, place);
        driver.Run(0.3f);
        driver.Host.Move(0, place + new Vector2(90, 30));
        driver.Step();
        Assert.True(held.isPickUp);

        StageGameStateSystem.ChangeStage("lantern_night");
        driver.RunUntil(() => Game is { hasStage: true, stage.id: "lantern_night" } && driver.IsInCamp);

        Assert.Same(player, players.playerDataEntity);
        Assert.False(player.hasShopObjectOffer || player.hasCompletedConversations);
        Assert.Empty(driver.Faults);
    }

    /// <summary>Whatever lands or is made in that moment is neither seen on the next stage nor a fault.</summary>
    [Theory]
    [InlineData("spawn_tree_1")]
    [InlineData("open_next_land")]
    [InlineData(null)]
    public void Whoever_leaves_while_something_comes_leaves_in_peace(string? gift)
    {
        using var driver = new GameDriver();
        var twigs = Objects.Where(static entity => entity is { id.value: "firewood_1", isDeadObject: false }).Take(2).Select(static twig => twig.gridElement.position).ToArray();
        for (var frames = 0; frames < 16; frames++)
        {
            if (gift != null)
                GameDriver.Contexts.action.ExecuteAction(gift, new() { source = "collect_quest" });
            else
                driver.Drag(twigs[0], twigs[1], frames: 2);
            for (var i = 0; i < frames; i++)
                driver.Step();
            StageGameStateSystem.ChangeStage("lantern_night");
            driver.RunUntil(static () => Game is { hasStage: true, stage.id: "lantern_night" });
            Assert.DoesNotContain(Objects, static entity => entity.id.value is "firewood_2" or "tree_1");
            driver.Restart(crash: true);
        }
        Assert.Equal([], driver.Faults.Select(static fault => fault.Exception?.ToString() ?? fault.Text));
    }

    [Fact]
    public void The_offer_of_the_stage_replaces_one_that_was_kept_with_the_player()
    {
        using var driver = new GameDriver();
        var players = GameDriver.Contexts.player;
        players.shopObjectOfferEntity?.Destroy();
        players.CreateEntity().AddShopObjectOffer([]);
        GameServices.Data.SaveAll();
        var offer = GameServices.Data.DB;
        var player = JObject.Parse(offer.Get("player_data")!);
        player["ShopObjectOffer"] = JObject.Parse(offer.Get(Camp)!)["shopObjectOffers"]!["ShopObjectOffer"]!.DeepClone();
        offer.Set("player_data", player.ToString(Formatting.None), flush: true);

        driver.Restart(crash: true);

        Assert.NotSame(players.playerDataEntity, GameDriver.Contexts.player.shopObjectOfferEntity);
        Assert.Empty(driver.Faults);
    }

    [Fact]
    public void A_stage_that_cannot_be_built_says_why_and_is_tried_once()
    {
        using var driver = new GameDriver();
        ConfigManager.LoadJSON("""{ "nowhere": { "StageConfig": { "mapFile": "Nowhere", "backgroundScene": "Camp" } } }""");
        var count = Objects.Length;

        StageGameStateSystem.ChangeStage("nowhere");
        driver.RunUntil(() => Scene.Current.FindByName("StartErrorScreen") != null);
        driver.Run(1);

        Assert.Contains("Nowhere", Scene.Current.FindByName("StartErrorScreen")!.Find("Reason")!.Need<Label>().Text);
        Assert.Single(driver.Faults);
        driver.Restart();
        Assert.Equal(count, Objects.Length);
    }

    private static GameEntity? At(Vector2Int cell) => Game.stageGridEntity!.grid.grid.Get(EntityGrid.OBJECTS, cell, out var entity) ? entity : null;

    /// <summary>Saves the game and changes the record of the camp.</summary>
    private static void Change(Action<JObject> change)
    {
        GameServices.Data.SaveAll();
        var record = JObject.Parse(GameServices.Data.DB.Get(Camp)!);
        change(record);
        GameServices.Data.DB.Set(Camp, record.ToString(Formatting.None), flush: true);
    }
}
