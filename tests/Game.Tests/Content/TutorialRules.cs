using Newtonsoft.Json.Linq;

namespace Hollowmarch.Game.Tests;

/// <summary>Tutorial graphs: their nodes, the links between them and what they name.</summary>
internal static class TutorialRules
{
    private const string NodePrefix = "Quorvel.Tutorial.";

    private static readonly string[] Triggers =
    [
        .. new[]
        {
            "AnyGridElementChanged", "ApplicationStarted", "ConversationReady", "DailyQuestClaimed", "DailyQuestCompleted", "DelayedCall", "Discovery",
            "GameStateChanged", "GeneratorCollected", "IncomingItemPlaced", "LevelUpReady", "LevelUp", "Merged", "NewConversation", "ObjectDoubleTapped",
            "PopupClosed", "PopupOpened", "StepButtonClicked", "TilePurchased", "TileTapped",
        }.Select(name => $"On{name}TriggerTutorialNode"),
        "OnDupeExpiredTutorialNode",
    ];

    private static readonly string[] Conditions =
    [
        .. new[]
        {
            "HasActivePopup", "HasCurrency", "HasEmptySpace", "HasIncomingItem", "HasObject", "IsGameState", "IsPopupQueueEmpty", "IsStage",
            "IsStorageFull", "IsTutorialGroupCompleted",
        }.Select(name => $"{name}ConditionTutorialNode"),
    ];

    /// <summary>What each kind of node may lead to.</summary>
    private static readonly Dictionary<string, string[]> Links = new()
    {
        ["entry"] = ["trigger"],
        ["step"] = ["trigger"],
        ["trigger"] = ["condition", "step", "exit", "wait"],
        ["condition"] = ["condition", "step", "exit", "wait"],
        ["wait"] = ["condition", "step", "exit"],
        ["exit"] = [],
    };

    public static void Check(Content content)
    {
        var groups = new HashSet<string>();
        var asked = content.With("Tuning")
            .SelectMany(record => new[] { "Tuning.tutorial_object_generation_groupId", "Tuning.tutorial_first_mission_groupId" }.Select(field => (File: "Data/GameData/General.json", Group: record.Text(field))))
            .Concat(content.With("Tuning").SelectMany(Locks).Select(group => (File: "Data/GameData/General.json", Group: group)))
            .Where(ask => ask.Group != "").ToList();
        var steps = new HashSet<string>();
        var described = content.Files.Text("Tutorial/steps.md");
        foreach (var path in content.ReadJson("Tutorial/Graphs.json")?["graphs"]?.Select(graph => $"{graph["asset"]}.json") ?? [])
        {
            var nodes = ReadNodes(content, path);
            foreach (var (kind, node) in nodes.Values)
            {
                if (kind == "EntryTutorialNode" && !groups.Add((string)node["id"]!))
                    content.Report(path, (string)node["id"]!, "", "two groups have this name");
                if (kind == "StepTutorialNode" && !steps.Add((string)node["id"]!))
                    content.Report(path, (string)node["id"]!, "", "this step is shown twice");
                if (kind == "StepTutorialNode" && !described.Contains($"| {node["id"]} |"))
                    content.Report("Tutorial/steps.md", (string)node["id"]!, "", "is not described");
                foreach (var field in new[] { "objectId", "mergedObjectId", "resultObjectId" })
                {
                    if ((string?)node[field] is { Length: > 0 } id && content.Find(id, "GridObject") is null)
                        content.Report(path, kind, field, $"there is no object '{id}'");
                }
                if ((string?)node["groupId"] is { } group)
                    asked.Add((path, group));
                CheckLinks(content, path, kind, node, nodes);
            }
        }
        foreach (var (file, group) in asked.Where(ask => !groups.Contains(ask.Group)))
            content.Report(file, group, "", "this tutorial group does not exist and would count as done");
    }

    private static Dictionary<string, (string Kind, JObject Node)> ReadNodes(Content content, string path)
    {
        var nodes = new Dictionary<string, (string, JObject)>();
        foreach (var entry in content.ReadJson(path) ?? new JArray())
        {
            var kind = (string)entry["type"]!;
            var node = JObject.Parse((string)entry["data"]!);
            if (!kind.StartsWith(NodePrefix, StringComparison.Ordinal) || Sort(kind[NodePrefix.Length..]) == "")
                content.Report(path, kind, "", "there is no such node");
            else if (!nodes.TryAdd((string)node["Guid"]!, (kind[NodePrefix.Length..], node)))
                content.Report(path, kind, "Guid", "two nodes share it");
        }
        return nodes;
    }

    private static void CheckLinks(Content content, string path, string kind, JObject node, Dictionary<string, (string Kind, JObject Node)> nodes)
    {
        foreach (var port in (node["outports"] as JObject)?.Properties() ?? [])
        {
            foreach (var target in port.Value["portsGuids"]!.Select(guid => (string)guid!))
            {
                if (!nodes.TryGetValue(target, out var other))
                    content.Report(path, kind, port.Name, $"leads to '{target}', which is not here");
                else if (!Links[Sort(kind)].Contains(Sort(other.Kind)))
                    content.Report(path, kind, port.Name, $"cannot lead to {other.Kind}");
            }
        }
    }

    /// <summary>Groups that open a feature.</summary>
    private static IEnumerable<string> Locks(Record tuning) => tuning.Names("Tuning")
        .Where(key => key.StartsWith("tutorial_lock_", StringComparison.Ordinal) && key.EndsWith("_data", StringComparison.Ordinal))
        .Select(key => JObject.Parse(tuning.Text($"Tuning.{key}"))).Where(data => (string?)data["type"] == "Group").Select(data => (string)data["id"]!);

    private static string Sort(string kind) => kind switch
    {
        "EntryTutorialNode" => "entry",
        "ExitTutorialNode" => "exit",
        "StepTutorialNode" => "step",
        "WaitForPopupQueueEndTutorialNode" => "wait",
        _ when Triggers.Contains(kind) => "trigger",
        _ when Conditions.Contains(kind) => "condition",
        _ => "",
    };
}
