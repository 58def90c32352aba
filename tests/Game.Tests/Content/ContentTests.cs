using System.Xml.Linq;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public class ContentTests
{
    private const string Records = "Data/GameData";
    private const string Talk = "Dialogues/talk_fire_2.json";
    private const string Camp = "Data/Stages/Camp.tmx";
    private const string Merge = "Tutorial/Groups/Merge.json";
    private const string LevelUp = "Tutorial/Groups/LevelUp.json";

    /// <summary>What somebody has made elsewhere, or the content of this repository.</summary>
    private static readonly ContentFiles Asked = new(Environment.GetEnvironmentVariable("CONTENT"));

    private static readonly Lazy<IReadOnlyList<Fault>> OwnFaults = new(static () => Content.Check(Asked));

    [Fact]
    public void The_content_has_no_fault()
    {
        if (OwnFaults.Value.Count > 0)
            Assert.Fail(string.Join('\n', OwnFaults.Value));
    }

    /// <summary>Each row spoils one place of the real content.</summary>
    [Theory]
    // records that do not fit their classes
    [InlineData($"{Records}/CampObjects.json", "\"Draggable\"", "\"Dragable\"", "CampObjects.json: firewood_1.Dragable: there is no 'Dragable'")]
    [InlineData($"{Records}/CampObjects.json", "\"sellCost\"", "\"sellPrice\"", "CampObjects.json: firewood_1.ObjectConfig: Could not find member 'sellPrice'")]
    [InlineData($"{Records}/CampObjects.json", "\"level\": 1", "\"level\": \"one\"", "CampObjects.json: firewood_1.ObjectChain: Could not convert string to integer")]
    [InlineData($"{Records}/Actions.json", "\"AddXp\"", "\"AddExperience\"", "Actions.json: add_xp_1.ActionConfig.actionData: there is no 'AddExperience'")]
    [InlineData($"{Records}/General.json", "\"hintCooldownMin\"", "\"hintCoolDown\"", "General.json: general.Tuning: Could not find member 'hintCoolDown'")]
    [InlineData($"{Records}/General.json", "\"hintCooldownMin\"", "\"test\"", "General.json: general.GeneralVariablesConfig: 'hintCooldownMin' is missing")]
    [InlineData($"{Records}/Tiles.json", "\"grass_b\"", "\"grass_a\"", "Tiles.json: whole file: cannot be read")]
    [InlineData($"{Records}/Tiles.json", "\"grass_b\"", "\"grass_b\": {}, \"firewood_1\"", "Tiles.json: firewood_1.Prefab: stands in Data/GameData/CampObjects.json as well")]
    [InlineData($"{Records}/Tiles.json", "{", "{{", "Data/GameData: the rest: was not looked at; mend these faults first")]
    [InlineData($"{Records}/CampObjects.json", "\"next\": \"firewood_2\"", "\"nxt\": 1, \"next\": \"firewood_9\"", "CampObjects.json: firewood_1.MergeConfig.next: there is no 'firewood_9'")]
    // names that lead nowhere
    [InlineData($"{Records}/CampObjects.json", "\"next\": \"firewood_2\"", "\"next\": \"firewood_9\"", "CampObjects.json: firewood_1.MergeConfig.next: there is no 'firewood_9'")]
    [InlineData($"{Records}/CampObjects.json", "objects@firewood_1", "objects@firewood", "CampObjects.json: firewood_1.Info.image: there is no picture")]
    [InlineData("Art/objects/firewood_1.svg", "0 0 128 128", "0 0 64 64", "CampObjects.json: firewood_1.Prefab.name: Art/objects/firewood_1.svg should have viewBox=")]
    [InlineData($"{Records}/CampObjects.json", "Prefabs/Objects/firewood_1", "Prefabs/Objects/firewood", "CampObjects.json: firewood_1.Prefab.name: there is no picture")]
    [InlineData($"{Records}/Actions.json", "Sounds/Camp/General/Bubble-Tap", "Sounds/Camp/General/Bubble", "Actions.json: sound_bubble.ActionConfig.actionData: there is no sound")]
    [InlineData($"{Records}/CampObjects.json", "ContextUI/GeneratorContextUI", "ContextUI/GeneratorUI", "CampObjects.json: campfire_1.ContextUIConfig.prefabs: there is no bubble")]
    [InlineData($"{Records}/CampObjects.json", "ContextUI/GeneratorContextUI", "ContextUI/TapStockContextUI", "CampObjects.json: campfire_1.ContextUIConfig.prefabs: 'Prefabs/ContextUI/TapStockContextUI' needs TapActionConfig")]
    [InlineData($"{Records}/Actions.json", "\"actions\": {\"spawn_firewood_1\": 70", "\"actions\": {\"tap_stump_1\": 70", "Actions.json: tap_stump_1.ActionConfig.actionData: runs in a circle")]
    // numbers without a meaning
    [InlineData($"{Records}/CampObjects.json", "{\"x\": 1, \"y\": 1}", "{\"x\": 0, \"y\": 1}", "CampObjects.json: firewood_1.GridObject.size: should be 1 to 4 cells")]
    [InlineData($"{Records}/CampObjects.json", "{\"x\": 1, \"y\": 1}", "{\"x\": 1000, \"y\": 1000}", "CampObjects.json: firewood_1.GridObject.size: should be 1 to 4 cells")]
    [InlineData($"{Records}/CampObjects.json", "\"tapCost\": ", "\"tapCost\": -", "tapCost: should not be below 0")]
    [InlineData($"{Records}/Actions.json", "\"objects\": {\"firewood_1\": ", "\"objects\": {\"firewood_1\": 1000", "ActionConfig.actionData.objects: should give 1 to 100")]
    [InlineData($"{Records}/Actions.json", "{\"spawn_firewood_1\": 70", "{\"spawn_firewood_1\": -70", "ActionConfig.actionData.actions: a chance of 0 or less never comes")]
    [InlineData($"{Records}/CampObjects.json", "\"level\": 1", "\"level\": 99999999999", "CampObjects.json: firewood_1.ObjectChain")]
    [InlineData(Camp, "<layer", "<layer <", "Camp.tmx: whole file: cannot be read")]
    [InlineData(Camp, " width=", " breadth=", "Camp.tmx: whole file: cannot be read")]
    // chains, actions and prices
    [InlineData($"{Records}/CampObjects.json", "\"next\": \"firewood_3\"", "\"next\": \"firewood_2\"", "CampObjects.json: firewood_2.MergeConfig.next: 'firewood_2' is the next of firewood_1 and firewood_2")]
    [InlineData($"{Records}/CampObjects.json", "\"next\": \"firewood_4\"", "\"next\": \"firewood_1\"", "CampObjects.json: firewood_3.MergeConfig.next: runs in a circle: firewood_3 > firewood_1")]
    [InlineData($"{Records}/Conversations.json", "\"requiredConversations\": \"talk_fire_1\"", "\"requiredConversations\": \"talk_fire_3\"", "Conversations.json: talk_fire_2.ConversationConfig.requiredConversations: runs in a circle")]
    [InlineData($"{Records}/CampObjects.json", "\"Tappable\": {}", "\"Discoverable\": {}", "CampObjects.json: firewood_1.Info.description: can only be read with Tappable")]
    [InlineData($"{Records}/CampObjects.json", "\"sellCost\": ", "\"sellCost\": 9999", "ObjectConfig.sellCost: pays back all that the shop asks")]
    [InlineData($"{Records}/CampObjects.json", "{\"id\": \"Berries\", \"level\": 3}", "{\"id\": \"Berries\", \"level\": 4}", "CampObjects.json: berries_3.OrderRequirementConfig: is missing")]
    [InlineData($"{Records}/Conversations.json", "embers, 10 coins", "embers, 100 coins", "Conversations.json: talk_fire_2.Info.description: says '100 coins', but it is 10")]
    [InlineData($"{Records}/CampObjects.json", "tap for 5 coins", "tap for 50 coins", "CampObjects.json: coin_1.Info.description: should say that a tap gives 5")]
    [InlineData($"{Records}/CampObjects.json", "\"hint\": \"Tap me!\"", "\"sellCostCurrency\": \"gold\"", "CampObjects.json: stump_1.ObjectConfig.sellCostCurrency: whoever sells the last maker")]
    [InlineData($"{Records}/CampObjects.json", ", \"sellCost\": 150, \"sellCostCurrency\": \"gold\"", "", "CampObjects.json: patch_6.ObjectConfig.sellCostCurrency: is missing: this comes again and again")]
    [InlineData($"{Records}/Actions.json", "{\"spawn_coin_3\": 40", "{\"spawn_chest_1\": 40", "CampObjects.json: patch_5.GeneratorConfig.action: brings 'chest_1' by itself")]
    // numbers that nobody would want to play with
    [InlineData($"{Records}/General.json", "        120,\n        10,", "        10,\n        120,", "General.json: general.GeneralVariablesConfig: 'energyRefillCost' is 120, but should be 1 to 50 gems")]
    [InlineData($"{Records}/General.json", "\"300, 800, 1500\",\n        11,\n        9,", "\"300, 800, 1500\",\n        9,\n        11,", "General.json: general.GeneralVariablesConfig: 'dupeUnlockLevel' is 11, but level 9 tells of it")]
    [InlineData($"{Records}/General.json", "        3,\n        2,\n        0.75", "        2,\n        3,\n        0.75", "General.json: general.GeneralVariablesConfig: 'autoGeneratedOrderMinT1Level': orders take 2 taps and give 3 energy back")]
    [InlineData($"{Records}/General.json", "        120,\n        240,", "        240,\n        120,", "General.json: general.GeneralVariablesConfig: 'hintCooldownMin' is above 'hintCooldownMax'")]
    [InlineData($"{Records}/PlayerLevels.json", "[12, 25, ", "[12, 250, ", "PlayerLevels.json: player_level_config.PlayerLevelConfig.requiredXp: falls from 250 to 45")]
    [InlineData($"{Records}/CampObjects.json", "\"actions\": [\"add_xp_1\"]", "\"actions\": [\"add_gems_3\"]", "CampObjects.json: firewood_1.MergeConfig.actions: each merge pays for 21 taps, but takes 2")]
    [InlineData($"{Records}/CampObjects.json", "{\"gem\": 4, \"gold\": 130}", "{\"gem\": 130, \"gold\": 4}", "CampObjects.json: firewood_4.DuplicateObjectConfig.costs: 130 gems or 4 coins")]
    [InlineData($"{Records}/CampObjects-ShopPrices.json", "\"currencyAmount\": 600", "\"currencyAmount\": 6", "CampObjects-ShopPrices.json: home_3.ObjectBuyConfig.currencyAmount: is 6, next to nothing beside 'home_4'")]
    [InlineData($"{Records}/CampObjects-ShopPrices.json", "\"currencyAmount\": 80", "\"currencyAmount\": 8", "CampObjects-ShopPrices.json: firewood_4.ObjectBuyConfig.currencyAmount: is 8, less than 'firewood_3' costs")]
    [InlineData($"{Records}/CampObjects.json", "\"tapCost\": 1,", "\"tapCost\": 5,", "CampObjects.json: stump_1.TapActionConfig.tapCost: should be 1 for the first maker of a chain")]
    [InlineData($"{Records}/ShopProducts.json", "\"duration\": 172800", "\"duration\": 48", "ShopProducts.json: starter_pack.TimedShopProductConfig.duration: is 48 seconds")]
    // numbers and gifts in texts
    [InlineData($"{Records}/CampObjects.json", "{\"firewood_1\": 2}", "{\"firewood_1\": 3}", "CampObjects.json: campfire_1.Info.description: says 'Two twigs', but it is 3")]
    [InlineData($"{Records}/CampObjects.json", "{\"firewood_1\": 2}", "{\"firewood_1\": 3}", "talk_fire_2.json: s4_embers.text: says 'Two twigs make 5 coins', but no fire does that")]
    [InlineData($"{Records}/CampObjects.json", "{\"firewood_1\": 2}", "{\"firewood_1\": 3}", "StepTemplates.cs: feed_1.text: says 'Two twigs make 5 coins', but no fire does that")]
    [InlineData($"{Records}/CampObjects.json", "\"timeToProduceStr\": \"300\"", "\"timeToProduceStr\": \"60000\"", "CampObjects.json: campfire_2.Info.description: says 'five minutes', but it is 60000 seconds")]
    [InlineData($"{Records}/CampObjects.json", "\"action\": \"add_gold_6\"", "\"action\": \"add_gold_15\"", "CampObjects.json: home_3.Info.description: says '6 coins', but it is 15 or 90")]
    [InlineData($"{Records}/CampObjects.json", "\"tapChargeDuration\": 900", "\"tapChargeDuration\": 90", "CampObjects.json: tree_3.Info.description: says '15 minutes', but it is 90 seconds or 360 seconds")]
    [InlineData($"{Records}/DailyBonuses.json", "\"add_gold_30\"", "\"add_gold_12\"", "DailyBonuses.json: daily_more_coins.Info.name: says '30 coins', but it is 12")]
    [InlineData($"{Records}/Actions.json", "[\"spawn_home_1\", \"add_gold_20\"]", "[\"spawn_chest_1\", \"add_gold_20\"]", "Conversations.json: talk_fire_4.Info.description: announces 'bedroll', but reward_talk_fire_4 does not give it")]
    [InlineData($"{Records}/Actions.json", "opens in half an hour", "opens in an hour", "Actions.json: reward_level_7.Info.description: says 'an hour', but it is 1800 seconds")]
    // products
    [InlineData($"{Records}/ShopProducts.json", "\"androidBundleId\": \"coins_small\"", "\"androidBundleId\": \"gems_small\"", "ShopProducts.json: coins_small.IAPConfig.androidBundleId: 'gems_small' is gems_small, which would be sold")]
    [InlineData($"{Records}/ShopProducts.json", "\"stageId\": \"camp_3\"", "\"stageId\": \"lantern_night\"", "starter_pack.TimedShopProductConfig: needs an unlockEpoch within 'event_lantern_night'")]
    [InlineData($"{Records}/ShopProducts.json", "\"stageId\": \"camp_3\"", "\"stageId\": \"\"", "starter_pack.ShopProductConfig.stageId: is missing: a thing that is bought")]
    [InlineData($"{Records}/ShopProducts.json", "\"Prefab\": {\"name\": \"Prefabs/Lands/picture\"}", "\"Draggable\": {}", "ShopProducts.json: land_willow_isle.Prefab: is missing")]
    [InlineData($"{Records}/Actions.json", "\"fogIndex\": ", "\"fogIndex\": 9", "ShopProducts.json: land 20: is for sale, so the rewardActions of one product should name its UnlockFog; 0 do")]
    [InlineData("Data/Tilesets/fog.tsx", "value=\"14\"/>", "value=\"14\"/><property name=\"premium_land\" type=\"int\" value=\"1\"/>", "Camp.tmx: Fog: the lands 14 and 20 have the same premium_land 1")]
    [InlineData($"{Records}/Actions.json", "{\"next\": true}", "{\"fogIndex\": 3}", "Actions.json: open_next_land.ActionConfig.actionData.fogIndex: land 3 is not for sale")]
    // live events and their stages
    [InlineData($"{Records}/Stages.json", "{\"x\": -0.625", "{\"x\": 160", "Stages.json: lantern_night.StageConfig.cameraCenter: a part of the board is out of the view")]
    [InlineData($"{Records}/GameEvents.json", "\"host\"", "\"iconPrefab\": \"Prefabs/Events/honey_fair_icon\", \"host\"", "event_lantern_night.EventConfig.iconPrefab: there is no template 'Prefabs/Events/honey_fair_icon'")]
    [InlineData($"{Records}/GameEvents.json", "\"repeatAfter\": ", "\"repeatAfter\": 9", "event_lantern_wish.EventConfig: takes place at the same time as 'event_lantern_night'")]
    [InlineData($"{Records}/GameEvents.json", "\"rewardRequirements\": [", "\"rewardRequirements\": [9", "event_lantern_night.EventConfig.rewardRequirements: add up to")]
    [InlineData($"{Records}/GameEvents.json", "\"rewardActions\": [", "\"rewardActions\": [\"add_xp_1\", ", "event_lantern_night.EventConfig: rewardRequirements and buyGemCosts need as many entries")]
    [InlineData($"{Records}/Stages.json", "\"backgroundScene\": \"LanternNight\"", "\"backgroundScene\": \"Lantern\"", "lantern_night.StageConfig.backgroundScene: there is no map 'Lantern'")]
    // tasks and talks
    [InlineData($"{Records}/Stages.json", "talk_fire_1", "talk_smoke_1", "Stages.json: camp_3.StageConfig.introConversation: there is no 'talk_smoke_1'")]
    [InlineData($"{Records}/StageQuests.json", "\"QuestChain\": {\"chainStartQuestId\": \"task_lantern_2_a\"}", "\"Tappable\": {}", "StageQuests.json: task_lantern_2_a.QuestConfig: needs QuestChain in this file")]
    [InlineData($"{Records}/Conversations.json", "\"requiredConversations\": \"talk_fire_1\", ", "", "Conversations.json: talk_fire_2.ConversationConfig.requiredConversations: nothing ever begins this talk")]
    [InlineData($"{Records}/Conversations.json", "talk_wheel_3, talk_jam_4", "talk_wheel_3", "talk_river_1.ConversationConfig.requiredConversations: pip may wait with 'talk_jam_4' at the same time")]
    [InlineData($"{Records}/Quests.json", "\"firewood_2\": 1", "\"fish_2\": 1", "Quests.json: task_fire_2_a.QuestConfig.data: asks for 'fish_2', but with 0 lands open nothing makes Fish")]
    [InlineData($"{Records}/Quests.json", "\"firewood_2\": 1", "\"firewood_2\": 3", "Quests.json: task_fire_2_a.QuestConfig.rewardAction: pays 4 coins for the work of 6 first steps")]
    [InlineData($"{Records}/Quests.json", "\"firewood_2\": 1", "\"campfire_1\": 1", "Quests.json: task_fire_2_a.QuestConfig.data: asks for 'campfire_1', which would go with all that is in it")]
    [InlineData($"{Records}/Quests.json", "{\"firewood_2\": 1}", "{}", "Quests.json: task_fire_2_a.QuestConfig.data: asks for nothing")]
    [InlineData("Art/scenes/lantern-night.svg", "2166 1218", "1125 2436", "talk_lantern_1.json: background: 'Prefabs/Backgrounds/lantern-night' should be 2166 x 1218")]
    [InlineData(Talk, "\"next_statement\": \"s2\"", "\"next_statement\": \"s3\"", "talk_fire_2.json: s2: is never reached")]
    [InlineData(Talk, "\"bram\"", "\"bran\"", "talk_fire_2.json: s1.actors: there is no actor 'bran'")]
    [InlineData(Talk, "\"surprised\"", "\"cross\"", "talk_fire_2.json: s1.actors: 'bram' cannot look 'cross'")]
    [InlineData(Talk, "It caught!", "It caught, and I tell you, it took only four tries, two matches, one borrowed match and a very long and heartfelt talk with the wood!", "talk_fire_2.json: s1.text: ")]
    // maps
    [InlineData(Camp, "name=\"Fog\"", "name=\"Object\"", "Camp.tmx: Object: is there twice")]
    [InlineData(Camp, "../Tilesets/fog.tsx", "../Tilesets/mist.tsx", "Camp.tmx: Data/Tilesets/mist.tsx: is missing")]
    [InlineData(Camp, "<tile gid=\"52\"/>", "<tile gid=\"2147483700\"/>", "Camp.tmx: Object: tile 2147483700 is unknown, or turned or mirrored")]
    [InlineData(Camp, "<tile gid=\"1\"/>", "<tile gid=\"0\"/>", "(13, 4): lies outside the board, yet something is there")]
    [InlineData("Data/Tilesets/prices.tsx", "value=\"48\"", "value=\"73\"", "Camp.tmx: (24, 15): 'coin_4' costs 73 coins, but is worth 72")]
    [InlineData("Data/Tilesets/prices.tsx", "value=\"48\"", "value=\"81\"", "Camp.tmx: (22, 15): 'fish_3' costs 81 coins, but is worth 80")]
    [InlineData("Data/Tilesets/ground.tsx", "name=\"id\"", "name=\"ground\"", "Camp.tmx: Ground: the first property of tile 1 should be 'id'")]
    // tutorial
    [InlineData(Merge, "\\\"mergedObjectId\\\":\\\"firewood_1\\\"", "\\\"mergedObjectId\\\":\\\"twig\\\"", "Merge.json: OnMergedTriggerTutorialNode.mergedObjectId: there is no object 'twig'")]
    [InlineData(Merge, "ExitTutorialNode", "EndTutorialNode", "Merge.json: Quorvel.Tutorial.EndTutorialNode: there is no such node")]
    [InlineData(Merge, "\\\"mergedObjectId\\\"", "\\\"mergeObjectId\\\"", "Merge.json: OnMergedTriggerTutorialNode.mergeObjectId: the node knows nothing of it")]
    [InlineData(Merge, "\\\"id\\\":\\\"merge_1\\\"", "\\\"id\\\":\\\"merge_2\\\"", "Merge.json: StepTutorialNode.id: there is no step 'merge_2' to be seen")]
    [InlineData(Merge, "[\\\"merged\\\"]", "[\\\"merged\\\",\\\"soon\\\"]", "Merge.json: StepTutorialNode: would count as done though nobody has seen it")]
    [InlineData(Merge, "Quorvel.Tutorial.OnDelayedCall", "Quorvel.Tutorial.OnApplicationStarted", "Merge.json: OnApplicationStartedTriggerTutorialNode: shows 'merge_1' before the game is there")]
    [InlineData(LevelUp, ",\\\"opened\\\"", "", "LevelUp.json: EntryTutorialNode: needs a trigger that leads straight to the exit")]
    [InlineData(LevelUp, "ExitTutorialNode", "WaitForPopupQueueEndTutorialNode", "LevelUp.json: WaitForPopupQueueEndTutorialNode.clearStep: holds itself")]
    [InlineData(LevelUp, "\\\"popupId\\\":\\\"level_up_popup\\\"", "\\\"popupId\\\":\\\"level_popup\\\"", "LevelUp.json: OnPopupOpenedTriggerTutorialNode.popupId: there is no popup 'level_popup'")]
    public void A_planted_fault_is_named_by_file_record_and_component(string file, string text, string replacement, string finding)
    {
        // A slip in the content would fail all rows, and its own message would be lost among theirs.
        if (OwnFaults.Value.Count > 0)
            return;

        var faults = Content.Check(new ContentFiles().With(file, text, replacement));

        Assert.Contains(faults, fault => fault.ToString().Contains(finding, StringComparison.Ordinal));
    }

    [Fact]
    public void Every_picture_can_be_read()
    {
        Assert.All(Asked.In("Art", "*.svg"), static file => Assert.Equal("svg", XDocument.Parse(Asked.Text(file)).Root!.Name.LocalName));
    }

    [Fact]
    public void Every_sound_has_its_key_and_can_be_heard()
    {
        var files = Asked.In("Sounds", "*.ogg").Concat(Asked.In("Sounds", "*.wav")).ToList();
        Assert.Equal(Constants.Audio.Clips.Values.Order(), files.Select(static file => Path.ChangeExtension(file, null)).Order());
        Assert.All(files, static file => Assert.True(new SoundClip(file, () => Asked.Open(file)).Length > 0, "there is no sound in it"));
    }
}
