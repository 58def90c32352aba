using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Each kind of event that the game tells, with its fields and the act that causes it.</summary>
public sealed class AnalyticsEventTests
{
    private const string Object = "chain_id item_name item_id item_level";

    private const string Common = "player_level level_experience available_tiles occupied_tiles active_conversations ms_timestamp "
        + "fps gem_amount gold_amount energy_amount connection_type batery_level level";

    /// <summary>What a new player's first start tells; the common fields are not there yet.</summary>
    private static readonly (string Kind, string Fields)[] FirstStart =
    [
        ("ofac_iap_status", "type"),
        ("load", "step timeDelta"),
        ("load", "step timeDelta"),
        ("storage_path", "p"),
        ("device_info", "deviceName graphicsDeviceName graphicsDeviceType graphicsDeviceVendor graphicsDeviceVersion graphicsMemorySize "
            + "graphicsMultiThreaded graphicsShaderLevel processorCount processorType systemMemorySize screen_dpi screen_res"),
    ];

    /// <summary>Event, one of its values, all its fields, and what somebody does.</summary>
    private static readonly (string Kind, string Value, string Fields, Action<LanternNight> Act)[] Acts =
    [
        ("merge", "count=2", "item_fid item item_id item_level count", static _ => GameDriver.Put("firewood_1").ReplaceInitiateMergeCmd([GameDriver.Put("firewood_1")])),
        ("discover", "item_id=shell_2", Object, static _ => GameDriver.Put("shell_2")),
        ("ping", "duration", "duration", static night => night.Game.Run(20)),
        ("ui", "type=shop", "type screen", static _ => Find<CampPanel>().shopButton.Click()),
        ("store_funnel", "screen=camp_panel", $"store_type type {Object} screen", static _ => Find<CampPanel>().shopButton.Click()),
        ("ooe_funnel", "step=visible", "step", static _ => UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_ENERGY)),
        ("ooe_funnel", "step=cancel", "step", static night =>
        {
            night.Game.Run(0.5f); // until its price has come
            Find<OutOfEnergyPopup>().CloseButton!.Click();
        }),
        ("dialog", "is_skipped=1", "dialog_id step choice_index time_spent is_skipped", static night =>
        {
            UIManager.Instance!.ShowPopup(UIIDs.Popups.DIALOGUE, new DialoguePopupProperties { dialogueId = "Dialogues/talk_tea_2" });
            night.Game.RunUntil(static () => Find<DialoguePopup>().text.IsAnimating);
            Find<DialoguePopup>().skipButton.Click();
        }),
        ("econ_earn", "amount=5", $"currency type {Object} amount", static _ => Do(static action => action.AddAddCurrency("gold", 5))),
        ("econ_spend", "type=extra_storage", $"currency type {Object} amount", static _ =>
        {
            GameServices.Wallet.AddCurrency("gold", 1000);
            GameServices.Wallet.AddCurrency("gem", 1000);
            Player.isBuyObjectStorageSlot = true;
        }),
        ("split", "currency=gem", $"currency amount {Object} active_conversation active_task", static _ => GameDriver.Put("firewood_3").isSplitCommand = true),
        ("storage", "action=remove", $"{Object} action used_capacity free_capacity storage_capacity", static night =>
        {
            var stored = GameDriver.Put("shell_2");
            night.Game.Step();
            stored.RemoveFromGrid();
            stored.RemoveGridElement();
            stored.isDestroyView = true;
            night.Game.Step();
            stored.isInObjectStorage = true;
            stored.AddRemoveObjectFromStorage(default, default);
        }),
        ("chest", "status=get", "chest_id payload status", static _ => GameDriver.Put("chest_1")),
        ("level_progress", "amount=7", "level_id current_xp amount goal", static _ => Do(static action => action.AddAddXp(7))),
        ("level_up", "level_id", "level_id", static _ =>
        {
            PlayerLevelSystem.AddXp(10000);
            Player.isLevelUpCmd = true;
        }),
        ("conversation_progress", "step=receive", "conversation_id step task_amount", static _ => CreateConversationSystem.CreateConversation("talk_jam_2")),
        ("conversation_progress", "step=complete", "conversation_id step task_amount", static _ => CreateConversationSystem.CompleteConversation("talk_jam_2")),
        ("task_progress", "type=receive", "conversation_id task_id type", static _ =>
        {
            var quest = GameDriver.Contexts.quest.CreateEntity();
            quest.AddQuestGiver("talk_tea_1");
            quest.AddCreateQuestCmd("task_fire_2_a");
        }),
        ("task_progress", "type=complete", "conversation_id task_id type",
            static _ => GameDriver.Contexts.quest.GetEntitiesWithId("task_fire_2_a").First(static quest => quest.questGiver.conversationId == "talk_tea_1").AddCollectQuest(default)),
        ("order_progress", """order_request={"shell_1":2}""", "order_request type", static night =>
        {
            StoryFixture.Order("Shells", ("shell_1", 2));
            GameDriver.Contexts.quest.GetGroup(QuestMatcher.AutoGeneratedOrder).GetEntities()
                .Single(static order => order.objectConsumeQuest.objects.ContainsKey("shell_1")).AddCollectQuest(default);
        }),
        ("energy_booster", "step=start", "step duration action_count", static _ => Do(static action => action.AddAddEnergyBooster(3))),
        ("energy_booster", "step=finish", "step duration action_count", static night => night.Game.Run(3)),
        ("piggy_vault", "step=available", "step amount checkpoint", static _ =>
            Player.ReplaceGoldVault(GeneralVariablesConfig.Instance.goldVaultMaxAmountsParsed[0])),
        ("piggy_vault", "step=buy", "step amount checkpoint", static _ => Player.isOpenGoldVault = true),
        ("daily_reward", "step=pick", "step reward_id currency amount", static _ => Player.AddSelectDailyBonus(0, default)),
        ("daily_reward", "step=visible", "step reward_id currency amount", static _ => DailyBonusTimeSystem.CompleteDailyBonusTimer()),
        ("tutorial_funnel", "time_spent=1.5", "tutorial_group_id step_id time_spent", static _ => AnalyticsUtils.SendTutorialFunnelEvent("first", "merge", 1.5f)),
        ("event_start", "level_index", "level_index", static night =>
        {
            night.GoTo(night.Dates.eventStartTime);
            night.Enter();
        }),
        ("event_reward", "tier_id=0", $"event_name tier_id {Object}", static night => Do(action =>
            action.AddAddEventPoint(ConfigManager.GetConfigEntity(LanternNight.Id)!.eventConfig.rewards[0].requirement))),
        ("event_endgame", "coin_earned=30", "level_index duration merge_count coin_earned gem_earned", static night =>
        {
            Do(static action => action.AddAddCurrency("gold", 30));
            night.Game.Step();
            night.Event.isExitGameEvent = true;
        }),
        ("event_funnel", "step=pre_event", "event_name step", static _ => AnalyticsUtils.SendEventFunnelEvent(LanternNight.Id, "pre_event")),
    ];

    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    [Fact]
    public void Every_event_is_told_once_with_all_its_fields()
    {
        using var night = new LanternNight();
        var game = night.Game;
        for (var i = 0; i < Acts.Length; i++)
        {
            AppServices.Analytics.TrackEvent("act", new Dictionary<string, object?> { ["number"] = i });
            Acts[i].Act(night);
            game.Run(0.5f);
        }
        var told = Told.All(game);
        Told.AssertSound(told);
        Assert.All(told, static one => Assert.Equal("cntqwydgmhud", one.Application));

        var faults = new List<string>();
        var starts = Enumerable.Range(0, Acts.Length + 1).Select(i => told.FindIndex(one => one.Kind == "act" && (string?)one.Fields!["number"] == $"{i}")).ToArray();
        foreach (var ((kind, fields), first) in FirstStart.Zip(told.Where(static told => told.Kind is not ("" or "id_mapping"))))
            Compare(kind, $"{fields} o t", first);
        for (var i = 0; i < Acts.Length; i++)
        {
            var (kind, value, fields, _) = Acts[i];
            var caused = told[(starts[i] + 1)..(i + 1 < Acts.Length ? starts[i + 1] : told.Count)];
            if (caused.Where(told => told.Kind == kind && Has(told, value)).ToArray() is [var one])
                Compare(kind, $"{fields} {Common} o t", one);
            else
                faults.Add($"{kind} with {value}, but: {string.Join('\n', caused)}");
        }
        Assert.Empty(faults.Concat(game.Faults.Select(static fault => $"{fault.Text} {fault.Exception}")));

        void Compare(string kind, string fields, Told told)
        {
            if ((kind, fields) != (told.Kind, told.Names))
                faults.Add($"{kind} {fields}\n, but: {told.Kind} {told.Names}");
        }

        static bool Has(Told told, string value) => value.Split('=') is not [var key, var wanted] || (string?)told.Fields![key] == wanted;
    }

    private static T Find<T>() where T : class => UIManager.Instance!.SceneObject.GetInChildren<T>(includeInactive: true)!;

    private static void Do(Action<ActionEntity> add)
    {
        var action = GameDriver.Contexts.action.CreateEntity();
        add(action);
        action.AddActionInfo(new() { source = "test" });
    }
}
