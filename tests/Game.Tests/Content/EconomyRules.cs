using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>Levels, storage, cards, shop, events and the tuning record.</summary>
internal static class EconomyRules
{
    private const int DailyCards = 9;
    private const int Notifications = 15;

    private static readonly string[] Panels =
        [.. typeof(UIIDs.Panels).GetFields().Select(field => (string)field.GetRawConstantValue()!)];

    public static void Check(Content content)
    {
        foreach (var record in content.With("PlayerLevelConfig"))
            CheckColumns(content, record, "PlayerLevelConfig", "requiredXp", "rewardAction");
        foreach (var record in content.With("ObjectStorageConfig"))
            CheckColumns(content, record, "ObjectStorageConfig", "cost", "currency");
        foreach (var record in content.With("LocalNotificationConfig").Where(record => record.Names("LocalNotificationConfig.delay").Length != 4))
            content.Report(record, "LocalNotificationConfig.delay", "needs days, hours, minutes and seconds");
        foreach (var record in content.With("ShopProductConfig").Where(record => !record.Has("IAPConfig")))
            content.Report(record, "ShopProductConfig", "needs IAPConfig, or its row shows no price");
        if (content.With("DailyBonusRewardConfig").Count() < DailyCards)
            content.Report("Data/GameData/DailyBonuses.json", "all", "", $"{DailyCards} cards are dealt, so as many records are needed");
        if (content.With("LocalNotificationConfig").Count() > Notifications)
            content.Report("Data/GameData/LocalNotification.json", "all", "", $"{Notifications} at most");
        CheckEvents(content);
        CheckPanels(content);
        CheckTuning(content);
    }

    /// <summary>Lists that belong together like the columns of a table.</summary>
    private static void CheckColumns(Content content, Record record, string component, params string[] fields)
    {
        if (fields.Select(field => record.Names($"{component}.{field}").Length).Distinct().Count() > 1)
            content.Report(record, component, $"{string.Join(" and ", fields)} need the same length");
    }

    private static void CheckEvents(Content content)
    {
        var events = content.With("EventConfig")
            .Select(record => (Record: record, Teaser: Date(record, "teaserDateEpoch"), Start: Date(record, "eventStartDate"), End: Date(record, "eventEndDate")))
            .OrderBy(dates => dates.Teaser).ToArray();
        foreach (var (record, teaser, start, end) in events)
        {
            CheckColumns(content, record, "EventConfig", "rewardActions", "rewardRequirements", "buyGemCosts");
            if (record.Names("EventConfig.rewardRequirements").Contains("0"))
                content.Report(record, "EventConfig.rewardRequirements", "every step needs points");
            if (!(teaser < start && start < end))
                content.Report(record, "EventConfig", "its dates are not in order");
        }
        foreach (var (one, next) in events.Zip(events.Skip(1)).Where(pair => pair.First.End > pair.Second.Teaser))
            content.Report(next.Record, "EventConfig", $"begins before '{one.Record.Id}' is over");

        static double Date(Record record, string name) => record.Number($"EventConfig.{name}Android");
    }

    private static void CheckPanels(Content content)
    {
        const string file = "Data/UIPanelGroups.json";
        var groups = content.ReadJson(file)?["panels"]?.ToDictionary(
            group => (string)group["id"]!, group => group["panels"]!.SelectMany(layer => layer["panelIds"]!).Select(id => (string)id!).ToArray()) ?? [];
        foreach (var (group, panels) in groups)
        {
            foreach (var panel in panels.Where(panel => !Panels.Contains(panel) || panels.Count(other => other == panel) > 1).Distinct())
                content.Report(file, group, panel, "is no panel, or stands here twice");
        }
        var eventStages = content.With("EventConfig").Select(record => record.Text("EventConfig.stageId")).ToHashSet();
        foreach (var stage in content.With("StageConfig"))
        {
            if (!groups.TryGetValue(stage.Text("StageConfig.uiPanelGroup"), out var panels))
                content.Report(stage, "StageConfig.uiPanelGroup", $"there is no panel group '{stage.Text("StageConfig.uiPanelGroup")}'");
            else if (panels.Contains("event_progression_panel") != eventStages.Contains(stage.Id))
                content.Report(stage, "StageConfig.uiPanelGroup", "the progress of an event belongs to event stages, and only there");
        }
    }

    private static void CheckTuning(Content content)
    {
        var tuning = content.With("Tuning").ToArray();
        if (tuning.Length != 1)
            content.Report("Data/GameData/General.json", "all", "GeneralVariablesConfig", "has to stand in one record");
        var fields = typeof(Quorvel.Pinegrove.GeneralVariablesConfig.Data).GetFields()
            .Where(field => field.FieldType.IsPrimitive).Select(field => field.Name);
        foreach (var record in tuning)
        {
            foreach (var field in fields.Where(field => record[$"Tuning.{field}"] is null))
                content.Report(record, "GeneralVariablesConfig", $"'{field}' is missing and would count as 0");
        }
    }
}
