using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Hollowmarch.Game.Tests;

/// <summary>Numbers that fit their field and mean nothing: a price below 0 would pay, a thing without size stands nowhere.</summary>
internal static partial class NumberRules
{
    /// <summary>More from one tap fills every board.</summary>
    private const int MostObjects = 100;

    public static void Check(Content content)
    {
        foreach (var record in content.Records.Values)
        {
            foreach (var component in record.Shapes.Keys.Where(path => !path.Contains('.')))
            {
                foreach (var number in record[component]!.SelectTokens("$..*").Where(token => token is JValue { Type: JTokenType.Integer or JTokenType.Float }))
                {
                    if ((double)number < 0 && Quantity().IsMatch(number.Path) && !number.Path.EndsWith("purchasableAmount", StringComparison.Ordinal))
                        content.Report(record, number.Path, "should not be below 0");
                }
            }
            if (record.Has("GridObject") && (record.Number("GridObject.size.x") < 1 || record.Number("GridObject.size.y") < 1))
                content.Report(record, "GridObject.size", "should be 1 cell or more each way");
            if (record["ActionConfig.actionData.objects"] is JObject objects && objects.Properties().Any(item => (double)item.Value > MostObjects))
                content.Report(record, "ActionConfig.actionData.objects", $"gives more than {MostObjects} at once");
        }
    }

    [GeneratedRegex("cost|amount|price|weight|probabilit|chance|duration|requirement", RegexOptions.IgnoreCase)]
    private static partial Regex Quantity();
}
