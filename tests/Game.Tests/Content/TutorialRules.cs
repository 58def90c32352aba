using Hollowmarch.Engine;
using Newtonsoft.Json.Linq;
using Quorvel.Pinegrove;
using Quorvel.Tutorial;

namespace Hollowmarch.Game.Tests;

/// <summary>Tutorial graphs: what they name, where they lead, and that none of them can hold a player up.</summary>
internal sealed class TutorialRules(Content content, string path)
{
    /// <summary>The game has nothing that would raise them.</summary>
    private static readonly Type[] NeverHappen =
    [
        typeof(OnDroneUpgradedTriggerTutorialNode), typeof(OnEnemyKilledTriggerTutorialNode), typeof(OnLevelStartedTriggerTutorialNode),
        typeof(OnObjectPurchasedTriggerTutorialNode), typeof(OnPlayerMovementStartedTriggerTutorialNode), typeof(OnTileHealedTriggerTutorialNode),
    ];

    /// <summary>The file's group runs in every game.</summary>
    private bool isForced;

    private static readonly string[] Popups = [.. typeof(UIIDs.Popups).GetFields().Select(static field => (string)field.GetValue(null)!)];

    public static void Check(Content content)
    {
        StepTemplates.Register();
        var groups = new HashSet<string>();
        var asked = content.With("Tuning")
            .SelectMany(record => new[] { "Tuning.tutorial_object_generation_groupId", "Tuning.tutorial_first_mission_groupId" }.Select(record.Text).Concat(Locks(record)))
            .Where(static group => group != "").Select(static group => (File: "Data/GameData/General.json", Group: group)).ToList();
        var steps = new HashSet<string>();
        foreach (var path in content.ReadJson("Tutorial/Graphs.json")?["graphs"]?.Select(static graph => $"{graph["asset"]}.json") ?? [])
        {
            var rules = new TutorialRules(content, path);
            foreach (var node in rules.Read())
            {
                if (node is EntryTutorialNode entry && !groups.Add(entry.id))
                    rules.Report(node, "id", $"two groups are called '{entry.id}'");
                if (node is StepTutorialNode step && !steps.Add(step.id))
                    rules.Report(node, "id", $"'{step.id}' is shown in two places");
                if (node is IsTutorialGroupCompletedConditionTutorialNode question)
                    asked.Add((path, question.groupId));
            }
        }
        foreach (var (file, group) in asked.Where(ask => !groups.Contains(ask.Group)))
            content.Report(file, group, "", "this tutorial group does not exist and would count as done");
    }

    /// <summary>Groups that open a feature.</summary>
    private static IEnumerable<string> Locks(Record tuning) => tuning.Names("Tuning")
        .Where(static key => key.StartsWith("tutorial_lock_", StringComparison.Ordinal) && key.EndsWith("_data", StringComparison.Ordinal))
        .Select(key => JObject.Parse(tuning.Text($"Tuning.{key}"))).Where(static data => (string?)data["type"] == "Group").Select(static data => (string)data["id"]!);

    private IReadOnlyCollection<TutorialNode> Read()
    {
        foreach (var entry in content.ReadJson(path) ?? new JArray())
        {
            var type = (string)entry["type"]!;
            if (TutorialNodeKinds.Create(type) is not { } kind)
            {
                content.Report(path, type, "", "there is no such node");
                return [];
            }
            foreach (var field in JObject.Parse((string)entry["data"]!).Properties().Where(field => kind.GetType().GetField(field.Name) == null))
                Report(kind, field.Name, "the node knows nothing of it");
        }
        try
        {
            var nodes = TutorialNodeKinds.ReadNodes(content.Files.Text(path)).Values;
            isForced = nodes.OfType<EntryTutorialNode>().Any(static entry => entry.forcedTrigger);
            foreach (var node in nodes)
                Check(node);
            foreach (var stray in nodes.Except(nodes.OfType<EntryTutorialNode>().SelectMany(TutorialGraph.GetChildNodes)))
                Report(stray, "", "nothing leads to it");
            return nodes;
        }
        catch (InvalidDataException exception)
        {
            content.Report(path, "whole file", "", exception.Message);
            return [];
        }
    }

    private void Check(TutorialNode node)
    {
        CheckLinks(node);
        CheckNames(node);
        if (NeverHappen.Contains(node.GetType()))
            Report(node, "", "the game never tells of it");
        if (!TutorialGraph.GetChildNodes(node).Exists(static child => child is ExitTutorialNode))
            Report(node, "", "no way leads from here to an exit");
        if (node is EntryTutorialNode { forcedTrigger: false } && TutorialGraph.GetChildNodes(node).OfType<StepTutorialNode>().Any()
            && !node.Behind("Out").Any(static trigger => trigger.Behind("Out").Any(static next => next is ExitTutorialNode)))
            Report(node, "", "needs a trigger that leads straight to the exit, for whoever has done it unasked");
        if (node is StepTutorialNode step)
        {
            if (!Templates.Has(TutorialPanel.StepsFolder + step.id))
                Report(node, "id", $"there is no step '{step.id}' to be seen");
            else
                CheckWords(step.id);
            // Its hint may have been hidden all the time. Only what comes in every game may go like that.
            if (!isForced && node.Behind("Out").Any(static trigger => trigger is OnDelayedCallTriggerTutorialNode))
                Report(node, "", "would count as done though nobody has seen it");
            // Queued popups wait for the end of the step, and the node for them.
            foreach (var wait in TutorialGraph.GetChildNodes(node).OfType<WaitForPopupQueueEndTutorialNode>().Where(static wait => !wait.clearStep))
                Report(wait, "clearStep", "holds itself: the step before keeps the popups back that it waits for");
        }
        // The checkpoint of the last run is taken up in the same moment, and would leave the step without anybody who ends it.
        if (node is OnApplicationStartedTriggerTutorialNode && AtOnce(node).OfType<StepTutorialNode>().FirstOrDefault() is { } tooEarly)
            Report(node, "", $"shows '{tooEarly.id}' before the game is there; wait for its state");
    }

    private void CheckWords(string step)
    {
        var hint = Templates.Load(TutorialPanel.StepsFolder + step)!.Instantiate(active: false);
        foreach (var words in hint.GetAllInChildren<Label>(includeInactive: true))
            PromiseRules.CheckTrade(content, "src/Game/Ui/Tutorial/Steps/StepTemplates.cs", step, "text", words.Text);
        hint.Destroy();
    }

    /// <summary>What follows without another event.</summary>
    private static IEnumerable<TutorialNode> AtOnce(TutorialNode node) => node.outports.Values.SelectMany(static port => port.GetNodes())
        .SelectMany(static next => next is ConditionTutorialNode ? AtOnce(next).Prepend(next) : [next]);

    private void CheckLinks(TutorialNode node)
    {
        var plan = TutorialNodeKinds.Create(node.GetType().FullName!)!;
        plan.Initialize();
        foreach (var (name, port) in node.outports)
        {
            if (!plan.outports.TryGetValue(name, out var allowed))
                Report(node, name, "there is no such port");
            else if (port.GetNodes().FirstOrDefault(next => !allowed.Types.Any(type => type.IsInstanceOfType(next))) is { } wrong)
                Report(node, name, $"cannot lead to {wrong.GetType().Name}");
        }
    }

    /// <summary>Whatever a parameter names has to exist.</summary>
    private void CheckNames(TutorialNode node)
    {
        foreach (var field in node.GetType().GetFields().Where(static field => field.FieldType == typeof(string)))
        {
            var (name, value) = (field.Name, (string?)field.GetValue(node) ?? "");
            if (value == "")
            {
                if (name is "popupId" or "id" or "groupId" or "stageId" or "currencyId")
                    Report(node, name, "is missing");
            }
            else if (name.EndsWith("bjectId", StringComparison.Ordinal) && content.Find(value, "GridObject") is null)
            {
                Report(node, name, $"there is no object '{value}'");
            }
            else if (name == "popupId" && !Popups.Contains(value))
            {
                Report(node, name, $"there is no popup '{value}'");
            }
            else if (name == "stageId" && content.Find(value, "StageConfig") is null)
            {
                Report(node, name, $"there is no stage '{value}'");
            }
            else if (name == "currencyId" && content.Find(value, "CurrencyConfig") is null)
            {
                Report(node, name, $"there is no currency '{value}'");
            }
        }
    }

    private void Report(TutorialNode node, string field, string text) => content.Report(path, node.GetType().Name, field, text);
}
