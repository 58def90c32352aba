using NCalc;

namespace Hollowmarch.Game.Tests;

/// <summary>Actions: what they run in turn, their conditions, and what may serve as a reward that is announced.</summary>
internal static class ActionRules
{
    private static readonly string[] ConditionNames = ["HasEmptySpace", "HasEmptySpaceAround", "HasCurrency"];

    public static void Check(Content content)
    {
        var announced = content.With("PlayerLevelConfig").SelectMany(record => record.Names("PlayerLevelConfig.rewardAction"))
            .Concat(content.With("ConversationConfig").Select(record => record.Text("ConversationConfig.completeAction"))).ToHashSet();
        foreach (var action in content.With("ActionConfig"))
        {
            CheckCondition(content, action);
            if (Ways.Circle(action.Id, id => Inner(content, id)) is { } circle)
            {
                content.Report(action, "ActionConfig.actionData", $"runs in a circle: {circle}");
                continue;
            }
            var inner = Inner(content, action.Id).Select(id => content.Find(id, "ActionConfig")).OfType<Record>().ToArray();
            if (IsRandom(action) && inner.Any(IsRandom))
                content.Report(action, "ActionConfig.actionData", "a random choice inside a random choice comes a frame late");
            if (announced.Contains(action.Id) && inner.Append(action).Any(part => IsRandom(part) || part.Text("ActionConfig.condition") != ""))
                content.Report(action, "ActionConfig", "this reward is announced before it is given: no chance, no condition");
            if (Effects(content, action.Id).Count(effect => effect.Text("ActionConfig.actionType") == "UnlockFog") > 1)
                content.Report(action, "ActionConfig.actionData", "opens two lands at once; only one of them would open");
        }
    }

    /// <summary>What an action gives of a currency.</summary>
    public static double Money(Content content, string action, string currency) => Effects(content, action)
        .Where(effect => effect.Text("ActionConfig.actionData.id") == currency).Sum(effect => effect.Number("ActionConfig.actionData.amount"));

    /// <summary>Every action that has an effect of its own inside an action. One that runs in a circle has none.</summary>
    public static IEnumerable<Record> Effects(Content content, string id, params string[] outer) =>
        outer.Contains(id) ? []
        : Inner(content, id) is { Length: > 0 } inner ? inner.SelectMany(part => Effects(content, part, [.. outer, id]))
        : content.Find(id, "ActionConfig") is { } action ? [action] : [];

    private static string[] Inner(Content content, string id) => content.Find(id, "ActionConfig")?.Names("ActionConfig.actionData.actions") ?? [];

    private static bool IsRandom(Record action) => action.Text("ActionConfig.actionType") == "ExecuteRandomAction";

    private static void CheckCondition(Content content, Record action)
    {
        if (action.Text("ActionConfig.condition") is not { Length: > 0 } text)
            return;
        var condition = new Expression(text);
        if (condition.HasErrors())
            content.Report(action, "ActionConfig.condition", $"'{text}' cannot be read");
        else if (condition.GetParameterNames().Concat(condition.GetFunctionNames()).Except(ConditionNames).FirstOrDefault() is { } unknown)
            content.Report(action, "ActionConfig.condition", $"nothing is called '{unknown}'");
    }
}
