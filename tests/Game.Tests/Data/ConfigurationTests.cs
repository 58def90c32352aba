using System.Diagnostics;
using Hollowmarch.Engine;
using Newtonsoft.Json;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>What the texts of the configuration files become.</summary>
public class ConfigurationTests
{
    public ConfigurationTests()
    {
        Contexts.sharedInstance = null;
        PerRun.End();
    }

    [Theory]
    [InlineData("30", 30, 30)]
    [InlineData("2,8", 2, 8)]
    [InlineData("2,8,99", 2, 8)]
    [InlineData(" 1.5 ", 1.5f, 1.5f)]
    [InlineData("0.5, 1.5", 0.5f, 1.5f)]
    public void A_time_is_a_number_or_a_range_in_any_language(string text, float min, float max)
    {
        using var language = new Language("de-DE");
        var value = Load($$"""{ "GeneratorConfig": { "timeToProduceStr": "{{text}}" } }""").generatorConfig.timeToProduce;

        var draws = Enumerable.Range(0, 200).Select(_ => value.GetValue()).ToList();

        Assert.All(draws, draw => Assert.InRange(draw, min, max));
        Assert.Equal(min != max, draws.Distinct().Count() > 1);
    }

    [Fact]
    public void A_range_of_whole_numbers_leaves_out_its_upper_bound()
    {
        var draws = Enumerable.Range(0, 500).Select(_ => (int)new MinMaxValue(2, 8)).Distinct().Order();

        Assert.Equal([2, 3, 4, 5, 6, 7], draws);
    }

    [Fact]
    public void Records_are_found_by_each_of_their_tags()
    {
        var twice = Load("""{ "ObjectTag": { "tag": " T1, Chest ,T1" } }""", "twice");
        var untagged = Load("""{ "ObjectTag": { "tag": "" } }""", "untagged");
        ObjectTagLookup.Initialize();

        Assert.Equal([twice, twice], ObjectTagLookup.GetEntitiesWithTag("T1"));
        Assert.Equal([twice], ObjectTagLookup.GetEntitiesWithTag("Chest"));
        Assert.Equal([untagged], ObjectTagLookup.GetEntitiesWithTag(""));
        Assert.Null(ObjectTagLookup.GetEntitiesWithTag("t1"));
    }

    [Theory]
    [InlineData("\" a , b\"", new[] { "a", "b" })]
    [InlineData("\"a,,b\"", new[] { "a", "", "b" })]
    [InlineData("\"\"", null)]
    [InlineData("null", null)]
    public void A_conversation_waits_for_each_conversation_of_its_list(string text, string[]? required)
    {
        var record = Load($$"""{ "ConversationConfig": { "requiredConversations": {{text}} } }""");

        Assert.Equal(required, record.conversationConfig.requiredConversationsList);
        foreach (var id in required ?? [])
            Assert.Equal([record], Contexts.sharedInstance.config.GetConversationsWithRequirement(id));
    }

    [Fact]
    public void An_event_runs_on_its_android_dates_and_lines_up_its_rewards()
    {
        var config = Load("""
            { "EventConfig": {
                "teaserDateEpochIos": 1, "eventStartDateIos": 2, "eventEndDateIos": 3,
                "teaserDateEpochAndroid": 10, "eventStartDateAndroid": 20, "eventEndDateAndroid": 30,
                "rewardActions": ["a", "b"], "rewardRequirements": [5, 6, 7], "buyGemCosts": [8, 9] } }
            """).eventConfig;

        Assert.Equal((10, 20, 30), (config.teaserDateEpoch, config.eventStartDate, config.eventEndDate));
        Assert.Equal([("a", 5, 8), ("b", 6, 9)], config.rewards.Select(reward => (reward.actionId, reward.requirement, reward.buyGemCost)));
    }

    [Theory]
    [InlineData("""{ "image": "gold", "object": "chest" }""", "gold", "chest")]
    [InlineData("""{ "image": "gold" }""", "gold", null)]
    [InlineData("null", null, null)]
    [InlineData("null, \"imageSprite\": \"gold\"", "gold", null)] // the record may fill its fields itself
    public void A_picture_is_a_sprite_or_an_object(string image, string? sprite, string? objectId)
    {
        var bonus = Load($$"""{ "DailyBonusRewardConfig": { "imageData": {{image}} } }""", "bonus").dailyBonusRewardConfig;
        var quest = Load($$"""{ "QuestConfig": { "type": "MergeTracker", "imageData": {{image}} } }""", "quest").questConfig;

        Assert.Equal((sprite, objectId), (bonus.imageSprite, bonus.imageObject));
        Assert.Equal((sprite, objectId), (quest.imageSprite, quest.imageObject));
    }

    [Fact]
    public void A_quest_makes_components_of_its_kind()
    {
        var anyZone = Load("""{ "QuestConfig": { "type": "ZoneUnlockedTracker" } }""", "any").questConfig;
        var consume = Load("""{ "QuestConfig": { "type": "ObjectConsumeQuest", "data": { "objects": { "b": 2, "a": 1 } } } }""", "consume").questConfig;

        Assert.Equal(-1, Assert.IsType<ZoneUnlockedTrackerComponent>(anyZone.GetDataClone()).zoneIndex);
        var first = Assert.IsType<ObjectConsumeQuestComponent>(consume.GetDataClone());
        first.objects.Remove("b");
        Assert.Equal(["b", "a"], ((ObjectConsumeQuestComponent)consume.GetDataClone()).objects.Keys);
        Assert.Equal(QuestComponentsLookup.ObjectConsumeQuest, consume.questClassInfo.index);
    }

    [Fact]
    public void An_action_knows_its_type_its_data_and_its_condition()
    {
        var action = Load("""
            { "ActionConfig": { "actionType": "ExecuteRandomAction", "condition": "HasEmptySpace and HasCurrency('gold', 5)",
                "actionData": { "actions": { "z": 0.5, "a": 2 } }, "destroy": true } }
            """).actionConfig;

        Assert.Equal(ActionComponentsLookup.ExecuteRandomAction, action.actionClassInfo.index);
        var weights = Assert.IsType<ExecuteRandomAction>(action.deserializedActionData).actions;
        Assert.Equal([("z", 0.5f), ("a", 2f)], weights.Select(pair => (pair.Key, pair.Value)));
        Assert.NotNull(action.compiledCondition);
        Assert.True(action.destroy);
    }

    [Theory]
    [InlineData("""{ "GeneratorConfig": { "timeToProduceStr": "3," } }""", "GeneratorConfig")]
    [InlineData("""{ "GeneratorConfig": {} }""", "timeToProduceStr")]
    [InlineData("""{ "ObjectTag": {} }""", "tag")]
    [InlineData("""{ "EventConfig": {} }""", "rewardActions")]
    [InlineData("""{ "EventConfig": { "rewardActions": ["a"], "buyGemCosts": [1] } }""", "EventConfig")]
    [InlineData("""{ "ActionConfig": { "actionType": "Fly" } }""", "'Fly' is not a valid action type!")]
    [InlineData("""{ "ActionConfig": { "actionType": "AddXp", "condition": "1 +" } }""", "ActionConfig")]
    [InlineData("""{ "QuestConfig": { "type": "mergetracker" } }""", "'mergetracker' is not a valid quest type!")]
    [InlineData("""{ "ObjectChain": 3 }""", "ObjectChain")]
    public void A_fault_names_the_record_and_the_component(string components, string fault)
    {
        var error = Assert.ThrowsAny<JsonException>(() => Load(components, "oak_7"));

        Assert.Contains("oak_7", error.Message);
        Assert.Contains(fault, error.Message);
    }

    [Fact]
    public void Files_add_to_each_others_records()
    {
        using var host = new HeadlessHost();
        var first = ConfigManager.LoadJSON("""{ "oak": { "ObjectChain": { "id": "wood", "level": 1 } }, "elm": {} }""");
        var second = ConfigManager.LoadJSON("""
            { "oak": { "ObjectChain": { "id": "other" }, "Id": { "value": "x" }, "objectconfig": {}, "ObjectConfig": { "sellCost": "2.5" } }, "ash": {} }
            """);

        Assert.Equal(["oak", "elm"], first.Select(record => record.id.value));
        Assert.Equal(["ash"], second.Select(record => record.id.value));
        var oak = ConfigManager.GetConfigEntity("oak")!;
        Assert.Equal(("wood", 2.5), (oak.objectChain.id, oak.objectConfig.sellCost));
        Assert.Null(ConfigManager.GetConfigEntity("oak "));
        Assert.Null(ConfigManager.GetConfigEntity(""));
    }

    [Fact]
    public void A_quest_belongs_to_the_first_chain_that_leads_to_it()
    {
        var records = ConfigManager.LoadJSON($$"""
            { "a": {{Quest("b", start: true)}}, "b": {{Quest("c")}}, "c": {{Quest("a")}}, "d": {{Quest("c", start: true)}}, "e": {{Quest("gone")}} }
            """);
        Constants.ResourceKey.ProcessQuests(records);

        Assert.Equal(["a", "a", "a", "d", null], records.Select(record => record.hasQuestChain ? record.questChain.chainStartQuestId : null));

        static string Quest(string next, bool start = false) =>
            $$"""{ "QuestConfig": { "type": "MergeTracker", "nextQuestIds": ["{{next}}"], "isChainStart": {{(start ? "true" : "false")}} } }""";
    }

    [Fact]
    public void An_object_knows_what_merges_into_it()
    {
        using var host = new HeadlessHost();
        var records = ConfigManager.LoadJSON("""
            { "twig": { "MergeConfig": { "next": "branch" } }, "branch": { "MergeConfig": { "next": "" } }, "lost": { "MergeConfig": { "next": "gone" } }, "stone": {} }
            """);
        Constants.ResourceKey.ProcessBoardObjects(records);

        Assert.Equal([null, "twig", null, null], records.Select(record => record.hasSplitResultConfig ? record.splitResultConfig.splitObjectId : null));
    }

    [Fact]
    public void The_files_of_the_game_are_loaded_one_a_frame()
    {
        using var host = new HeadlessHost();
        var (files, isLoaded) = (new List<int>(), false);
        new ContentLoader().LoadGameData((file, count, _) => files.Add(file), () => isLoaded = true, error => throw error);

        for (var i = 0; i < 20 && !isLoaded; i++)
            host.Step();

        Assert.True(isLoaded);
        Assert.Equal(Enumerable.Range(0, 16), files);
        Assert.NotEmpty(GeneralVariablesConfig.Instance.loopedFillerConversationList);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_fault_in_a_file_stops_the_developer_and_not_the_player(bool isDeveloper)
    {
        var (content, actions) = CreateContent(Constants.ResourceKey.ACTIONS_DATA);
        File.WriteAllText(actions, """{ "fly": { "ActionConfig": { "actionType": "Fly" }, "Info": {} }, "xp": { "ActionConfig": { "actionType": "AddXp" } } }""");
        using var host = new HeadlessHost(options: new AppOptions("content") { ContentPath = content });
        var (isLoaded, fault) = (false, "");
        new ContentLoader { StopsAtContentFaults = isDeveloper }.LoadGameData(null, () => isLoaded = true, error => fault = error.Message);
        host.Run(0.5f);

        Assert.Equal(!isDeveloper, isLoaded);
        if (isDeveloper)
            Assert.All(["Data/GameData/Actions", "fly", "ActionConfig"], name => Assert.Contains(name, fault));
        else
            Assert.Equal((false, true, true), (ConfigManager.GetConfigEntity("fly")!.hasActionConfig, ConfigManager.GetConfigEntity("fly")!.hasInfo, ConfigManager.GetConfigEntity("xp")!.hasActionConfig));
        Directory.Delete(content, recursive: true);
    }

    [Fact]
    public void The_first_picture_lives_while_a_file_is_slow()
    {
        var (content, slow) = CreateContent(Constants.ResourceKey.QUESTS);
        File.Delete(slow);
        Process.Start("mkfifo", slow).WaitForExit(); // whoever reads a pipe waits for its writer
        using var host = new HeadlessHost(options: new AppOptions("content") { ContentPath = content });
        var (isLoaded, longest) = (false, TimeSpan.Zero);
        new ContentLoader().LoadGameData(onComplete: () => isLoaded = true);
        new Thread(() =>
        {
            Thread.Sleep(2000);
            File.WriteAllText(slow, "{}");
        }).Start();

        while (!isLoaded)
        {
            var start = Stopwatch.GetTimestamp();
            host.Step();
            longest = TimeSpan.FromTicks(Math.Max(longest.Ticks, Stopwatch.GetElapsedTime(start).Ticks));
        }

        Assert.InRange(longest.TotalSeconds, 0, 1);
        Directory.Delete(content, recursive: true);
    }

    /// <summary>A folder of content without records, and the path of one of its files.</summary>
    private static (string Folder, string File) CreateContent(string name)
    {
        var folder = Directory.CreateTempSubdirectory("content-").FullName;
        Directory.CreateDirectory(Path.Combine(folder, Constants.ResourceKey.GAME_DATA_FOLDER));
        foreach (var file in Constants.ResourceKey.DATA_FILES)
            File.WriteAllText(Path.Combine(folder, file.path + ".json"), "{}");
        return (folder, Path.Combine(folder, name + ".json"));
    }

    private static ConfigEntity Load(string components, string id = "record") =>
        Assert.Single(ConfigManager.LoadJSON($$"""{ "{{id}}": {{components}} }"""));
}
