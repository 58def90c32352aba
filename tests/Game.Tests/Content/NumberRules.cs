/*
 * Tests plain numbers in the loaded records without following any reference. For each record,
 * Check first sweeps all its components for negative quantities, recognised by the names in their
 * JSON path, and then tests sizes, amounts, chances and weights whose limits are known. Each
 * finding is reported on its record and the pass goes on.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Hollowmarch.Game.Tests;

/// <summary>Numbers that fit their field and mean nothing: a price below 0 would pay, a thing without size stands nowhere.</summary>
internal static partial class NumberRules
{
    /// <summary>More from one tap fills every board.</summary>
    private const int MostObjects = 100;

    /// <summary>A larger thing finds no room on any board.</summary>
    private const int MostCells = 4;

    public static void Check(Content content)
    {
        foreach (var record in content.Records.Values)
        {
            // A path with a dot, such as ActionConfig.actionData, lies inside a component that is
            // searched anyway; taking it too would report its numbers twice.
            foreach (var component in record.Shapes.Keys.Where(path => !path.Contains('.')))
            {
                // The JSON path yields all descendants at any depth, and the filter leaves only
                // the numbers.
                foreach (var number in record[component]!.SelectTokens("$..*").Where(token => token is JValue { Type: JTokenType.Integer or JTokenType.Float }))
                {
                    // The names above a number count as well as its own: costs.gold is a quantity
                    // because of costs. Only purchasableAmount may be negative.
                    if ((double)number < 0 && Quantity().IsMatch(number.Path) && !number.Path.EndsWith("purchasableAmount", StringComparison.Ordinal))
                        content.Report(record, number.Path, "should not be below 0");
                }
            }
            if (record.Has("GridObject") && new[] { "x", "y" }.Any(side => record.Number($"GridObject.size.{side}") is < 1 or > MostCells))
                content.Report(record, "GridObject.size", $"should be 1 to {MostCells} cells each way");
            // The object maps ids to amounts. If the field is absent or has another form, the
            // pattern does not match and nothing is tested.
            if (record["ActionConfig.actionData.objects"] is JObject objects && objects.Properties().Any(item => (double)item.Value is < 1 or > MostObjects))
                content.Report(record, "ActionConfig.actionData.objects", $"should give 1 to {MostObjects} of each");
            if (record["ActionConfig.actionData.actions"] is JObject chances && chances.Properties().Any(item => (double)item.Value <= 0))
                content.Report(record, "ActionConfig.actionData.actions", "a chance of 0 or less never comes; leave it out");
            if (record.Has("DailyBonusRewardConfig") && record.Number("DailyBonusRewardConfig.weight") <= 0)
                content.Report(record, "DailyBonusRewardConfig.weight", "should be above 0, or the card is never dealt");
        }
    }

    /// <summary>
    /// Matches a fragment anywhere in the path, so probabilit covers both probability and
    /// probabilities.
    /// </summary>
    [GeneratedRegex("cost|amount|price|weight|probabilit|chance|duration|requirement", RegexOptions.IgnoreCase)]
    private static partial Regex Quantity();
}
