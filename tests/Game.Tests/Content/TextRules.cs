using System.Text.RegularExpressions;

namespace Hollowmarch.Game.Tests;

/// <summary>Texts have to fit the place on the screen where they stand.</summary>
internal static partial class TextRules
{
    /// <summary>Most characters that fit, by the component that decides where the record is shown.</summary>
    private static readonly (string Component, string Field, int Room)[] Rooms =
    [
        ("GridObject", "Info.name", 18), ("GridObject", "Info.description", 58), ("GridObject", "ObjectConfig.hint", 16), ("GridObject", "ObjectChain.id", 20),
        ("ConversationConfig", "Info.description", 26), ("DailyBonusRewardConfig", "Info.name", 20), ("ShopProductConfig", "Info.name", 20),
        ("EventConfig", "Info.name", 26), ("EventConfig", "Info.description", 60),
        ("LocalNotificationConfig", "LocalNotificationConfig.title", 30), ("LocalNotificationConfig", "LocalNotificationConfig.text", 75),
        .. from moment in new[] { "beforeStarting", "started", "beforeEnd", "ended" }
           from part in new[] { ("Title", 30), ("Text", 75) }
           select ("EventConfig", $"EventConfig.{moment}Notification{part.Item1}", part.Item2),
    ];

    public static void Check(Content content)
    {
        foreach (var (component, field, room) in Rooms)
        {
            foreach (var record in content.With(component))
                Check(content, record.FileOf(field.Split('.')[0]) ?? "", record.Id, field, record.Text(field), room);
        }
    }

    public static void Check(Content content, string file, string record, string field, string text, int room)
    {
        var plain = Markup().Replace(text, "");
        if (plain.Length > room)
            content.Report(file, record, field, $"'{text}' has {plain.Length} characters; its place holds {room}");
        if (Shouting().IsMatch(plain))
            content.Report(file, record, field, $"'{text}' shouts or has a double blank");
    }

    [GeneratedRegex(@"\{.*?\}|[\[\]]")]
    private static partial Regex Markup();

    [GeneratedRegex(@"!\s*!|\s{2}|[A-Z]{4}")]
    private static partial Regex Shouting();
}
