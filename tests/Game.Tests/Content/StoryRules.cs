namespace Hollowmarch.Game.Tests;

/// <summary>Tasks and talks: everything can be reached, and whatever is asked for can be made by then.</summary>
internal static class StoryRules
{
    private const string HomeStage = "camp_3";

    /// <summary>Coins that a task of the camp pays at least for each first step of a chain in it.</summary>
    private const double LeastPay = 0.8;

    public static void Check(Content content, Dictionary<string, StageMap> maps)
    {
        var talks = content.With("ConversationConfig").ToArray();
        var circles = talks.Where(talk => Ways.Circle(talk.Id, id => Required(content, id)) is not null).ToArray();
        foreach (var talk in circles)
            content.Report(talk, "ConversationConfig.requiredConversations", $"runs in a circle: {Ways.Circle(talk.Id, id => Required(content, id))}");
        if (circles.Length > 0)
            return;

        var fillers = content.With("Tuning").SelectMany(record => record.Names("Tuning.loopedFillerConversations")).ToHashSet();
        var intros = content.With("StageConfig").ToDictionary(stage => stage.Text("StageConfig.introConversation"), stage => stage.Id);
        var stages = talks.ToDictionary(talk => talk.Id, talk => fillers.Contains(talk.Id) ? HomeStage : StageOf(content, talk, intros));
        CheckTasks(content, stages);
        CheckQueues(content, talks.Where(talk => !fillers.Contains(talk.Id)), stages);
        foreach (var talk in talks)
        {
            CheckBeginning(content, talk, intros, fillers);
            if (stages[talk.Id] is not { } stage)
                content.Report(talk, "ConversationConfig.requiredConversations", "does not lead back to the first talk of one stage");
            else if (maps.TryGetValue(stage, out var map))
                CheckWishes(content, talk, map, Over(talk, stage));
        }
        foreach (var (stage, map) in maps)
        {
            var lands = map.Cells.Values.Where(cell => cell is { Land: > 0, IsPremium: false }).Select(cell => cell.Land).Distinct().Count();
            var opened = Opened(content, talks.Where(talk => stages[talk.Id] == stage && !fillers.Contains(talk.Id)));
            if (opened < lands)
                content.Report("Data/GameData/Conversations.json", stage, "", $"the talks open {opened} of {lands} lands");
        }
        CheckLandsForSale(content, maps.Values);
        foreach (var live in content.With("EventConfig"))
            TrackRules.Check(content, live, talks.Where(talk => stages[talk.Id] == live.Text("EventConfig.stageId")));

        // Fillers come when the story has ended.
        Record[] Over(Record talk, string stage)
        {
            var before = fillers.Contains(talk.Id) ? stages.Keys.Except(fillers) : Ways.Reach(talk.Id, id => Required(content, id));
            return [.. before.Where(id => stages.GetValueOrDefault(id) == stage).Select(id => content.Records[id])];
        }
    }

    private static void CheckLandsForSale(Content content, IEnumerable<StageMap> maps)
    {
        var sold = maps.SelectMany(map => map.Cells.Values).Where(cell => cell.IsPremium).Select(cell => cell.Land).ToHashSet();
        foreach (var action in content.With("ActionConfig").Where(static action => action.Text("ActionConfig.actionType") == "UnlockFog"
            && (bool?)action["ActionConfig.actionData.next"] != true))
        {
            if (action.Number("ActionConfig.actionData.fogIndex") is var land && !sold.Contains((int)land))
                content.Report(action, "ActionConfig.actionData.fogIndex", $"land {land} is not for sale, and after it no talk could open another one; write \"next\": true");
        }
        var products = content.With("ShopProductConfig").SelectMany(product => EconomyRules.OpenedLands(content, product).Select(land => (Land: land, product.Id)))
            .ToLookup(sale => sale.Land, sale => sale.Id);
        foreach (var land in sold)
        {
            if (products[land].Count() != 1)
                content.Report("Data/GameData/ShopProducts.json", $"land {land}", "",
                    $"is for sale, so the rewardActions of one product should name its UnlockFog; {products[land].Count()} do");
        }
    }

    /// <summary>Two talks of one villager, open at the same time, look like a mistake: one has to lead to the other.</summary>
    private static void CheckQueues(Content content, IEnumerable<Record> story, Dictionary<string, string?> stages)
    {
        foreach (var own in story.GroupBy(talk => (stages[talk.Id], Actor: talk.Text("ConversationConfig.actorId"))))
        {
            var earlier = new List<string>();
            foreach (var talk in own)
            {
                foreach (var other in earlier.Where(other => !Leads(other, talk.Id) && !Leads(talk.Id, other)))
                    content.Report(talk, "ConversationConfig.requiredConversations", $"{own.Key.Actor} may wait with '{other}' at the same time");
                earlier.Add(talk.Id);
            }
        }

        bool Leads(string first, string second) => Ways.Reach(second, id => Required(content, id)).Contains(first);
    }

    /// <summary>A task belongs to one talk. Stages that take turns may share theirs.</summary>
    private static void CheckTasks(Content content, Dictionary<string, string?> stages)
    {
        var owners = new Dictionary<(string? Stage, string Task), string>();
        foreach (var talk in content.With("ConversationConfig"))
        {
            var start = talk.Text("ConversationConfig.requiredTaskChainId");
            if (content.Find(start, "QuestConfig") is { } first && (bool?)first["QuestConfig.isChainStart"] != true)
                content.Report(talk, "ConversationConfig.requiredTaskChainId", $"'{start}' starts no chain");
            foreach (var task in Tasks(content, talk))
            {
                var key = (stages[talk.Id], task.Id);
                if (!owners.TryAdd(key, talk.Id))
                    content.Report(talk, "ConversationConfig.requiredTaskChainId", $"'{task.Id}' belongs to '{owners[key]}' as well");
                if (task.Has("QuestChain") && task.Text("QuestChain.chainStartQuestId") != start)
                    content.Report(task, "QuestChain", $"should name '{start}'");
            }
        }
        var given = owners.Keys.Select(owner => owner.Task).ToHashSet();
        foreach (var task in content.With("QuestConfig"))
        {
            if (task.Text("QuestConfig.type") != "ObjectConsumeQuest" || !task.Has("CampQuest"))
                content.Report(task, "QuestConfig", "only deliveries with CampQuest can be seen and finished");
            if (task.Text("QuestConfig.imageData.object") is { Length: > 0 } shown
                && (!task.Names("QuestConfig.data.objects").Contains(shown) || task.Text("Info.name") != content.Find(shown, "Info")?.Text("Info.name")))
                content.Report(task, "QuestConfig.imageData", "name and picture should be those of a thing that it asks for");
            if (task.Number("QuestConfig.goal") < 1)
                content.Report(task, "QuestConfig.goal", "with 0 the task is finished at once");
            if (task["QuestConfig.data.objects"] is not Newtonsoft.Json.Linq.JObject { Count: > 0 })
                content.Report(task, "QuestConfig.data", "asks for nothing");
            foreach (var wanted in task.Names("QuestConfig.data.objects").Where(wanted => content.Find(wanted, "GeneratorConfig") != null || content.Find(wanted, "TimedChestConfig") != null))
                content.Report(task, "QuestConfig.data", $"asks for '{wanted}', which would go with all that is in it");
            // Small wishes come as gifts of talks; no talk waits for them.
            if ((bool?)task["CampQuest.isMainQuest"] == false)
                continue;
            if (task["QuestConfig.nextQuestIds"] is null)
                content.Report(task, "QuestConfig.nextQuestIds", "should be a list, if only an empty one");
            if (task.FileOf("QuestConfig") == "Data/GameData/StageQuests.json" && !task.Has("QuestChain"))
                content.Report(task, "QuestConfig", "needs QuestChain in this file");
            if (!given.Contains(task.Id))
                content.Report(task, "QuestConfig", "no talk gives this task");
            if (task.FileOf("QuestConfig") == "Data/GameData/Quests.json" && CountSteps(content, task) is var steps && ActionRules.Money(content, task.Text("QuestConfig.rewardAction"), "gold") is var coins
                && coins < steps * LeastPay)
                content.Report(task, "QuestConfig.rewardAction", $"pays {coins} coins for the work of {steps} first steps");
        }
    }

    /// <summary>Each step of a chain is made of two of the one before.</summary>
    private static double CountSteps(Content content, Record task) => (task["QuestConfig.data.objects"] as Newtonsoft.Json.Linq.JObject ?? []).Properties()
        .Sum(wanted => (int)wanted.Value * Math.Pow(2, (content.Find(wanted.Name, "ObjectChain")?.Number("ObjectChain.level") ?? 1) - 1));

    private static void CheckBeginning(Content content, Record talk, Dictionary<string, string> intros, HashSet<string> fillers)
    {
        var (hasTasks, required) = (talk.Text("ConversationConfig.requiredTaskChainId") != "", Required(content, talk.Id));
        if (intros.ContainsKey(talk.Id))
        {
            if (hasTasks || required.Length > 0)
                content.Report(talk, "ConversationConfig", "the first talk of a stage plays by itself and asks for nothing");
        }
        else if (fillers.Contains(talk.Id))
        {
            if (!hasTasks || required.Length > 0)
                content.Report(talk, "ConversationConfig", "a filler has tasks and waits for no talk");
        }
        else if (required.Length == 0)
        {
            content.Report(talk, "ConversationConfig.requiredConversations", "nothing ever begins this talk");
        }
        foreach (var filler in required.Intersect(fillers))
            content.Report(talk, "ConversationConfig.requiredConversations", $"waits for the filler '{filler}'");
    }

    /// <summary>
    /// Whatever a talk's tasks ask for comes from makers that the player surely has by then: those on ground that opened
    /// without a price, and gifts of earlier talks.
    /// </summary>
    private static void CheckWishes(Content content, Record talk, StageMap map, Record[] over)
    {
        var opened = Opened(content, over);
        var makers = map.Cells.Values.Where(cell => cell is { IsDead: false, HasPrice: false, Object: not "" } && cell.Land <= opened).Select(cell => cell.Object)
            .Concat(over.SelectMany(earlier => Gives(content, earlier.Text("ConversationConfig.completeAction"))))
            .Select(id => content.Find(id, "GridObject")).OfType<Record>().Where(record => record.Names("ObjectTag.tag").Contains("OGenerator"));
        var chains = makers.SelectMany(maker => Gives(content, maker.Text("TapActionConfig.tapAction"))).Select(id => Chain(content, id)).ToHashSet();
        foreach (var task in Tasks(content, talk))
        {
            foreach (var wanted in task.Names("QuestConfig.data.objects").Where(wanted => !chains.Contains(Chain(content, wanted))))
                content.Report(task, "QuestConfig.data", $"asks for '{wanted}', but with {opened} lands open nothing makes {Chain(content, wanted)}");
        }
    }

    private static string? StageOf(Content content, Record talk, Dictionary<string, string> intros) =>
        Ways.Reach(talk.Id, id => Required(content, id)).Append(talk.Id).Where(intros.ContainsKey).ToArray() is [var intro] ? intros[intro] : null;

    private static string[] Required(Content content, string talk) =>
        content.Find(talk, "ConversationConfig")?.Names("ConversationConfig.requiredConversations") ?? [];

    public static IEnumerable<Record> Tasks(Content content, Record talk)
    {
        var start = talk.Text("ConversationConfig.requiredTaskChainId");
        return Ways.Reach(start, id => content.Find(id, "QuestConfig")?.Names("QuestConfig.nextQuestIds") ?? []).Prepend(start)
            .Distinct().Select(id => content.Find(id, "QuestConfig")).OfType<Record>();
    }

    private static int Opened(Content content, IEnumerable<Record> talks) => talks
        .SelectMany(talk => ActionRules.Effects(content, talk.Text("ConversationConfig.completeAction")))
        .Count(effect => effect.Text("ActionConfig.actionType") == "UnlockFog");

    private static IEnumerable<string> Gives(Content content, string action) =>
        ActionRules.Effects(content, action).SelectMany(effect => effect.Names("ActionConfig.actionData.objects"));

    private static string Chain(Content content, string id) => content.Find(id, "ObjectChain")?.Text("ObjectChain.id") ?? id;
}
