namespace Hollowmarch.Game.Tests;

/// <summary>The reward track of a live event: its last talk ends the story, so by then there have to be enough points.</summary>
internal static class TrackRules
{
    public static void Check(Content content, Record live, IEnumerable<Record> talks)
    {
        var wanted = live.Names("EventConfig.rewardRequirements").Sum(double.Parse);
        var given = talks.Sum(talk => Points(content, talk.Text("ConversationConfig.completeAction")) + StoryRules.Tasks(content, talk).Sum(task =>
            Points(content, task.Text("QuestConfig.rewardAction")) + task.Names("QuestConfig.data.objects")
                .Sum(thing => task.Number($"QuestConfig.data.objects.{thing}") * Making(content, thing))));
        if (given < wanted)
            content.Report(live, "EventConfig.rewardRequirements", $"add up to {wanted} points, but the talks and tasks of its stage bring {given}");
    }

    /// <summary>What an action gives, also in things that are tapped for it.</summary>
    private static double Points(Content content, string action) => ActionRules.Effects(content, action).Sum(effect =>
        effect.Text("ActionConfig.actionType") == "AddEventPoint" ? effect.Number("ActionConfig.actionData.amount")
        : effect.Names("ActionConfig.actionData.objects").Sum(thing =>
            effect.Number($"ActionConfig.actionData.objects.{thing}") * Points(content, content.Find(thing, "TapActionConfig")?.Text("TapActionConfig.doubleTapAction") ?? "")));

    /// <summary>What all the merges give that a thing takes.</summary>
    private static double Making(Content content, string thing) =>
        content.With("MergeConfig").FirstOrDefault(record => record.Text("MergeConfig.next") == thing) is { } before
            ? 2 * Making(content, before.Id) + before.Names("MergeConfig.actions").Sum(action => Points(content, action))
            : 0;
}
