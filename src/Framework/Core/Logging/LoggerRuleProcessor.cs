using System.Text.RegularExpressions;

namespace Quorvel.Framework;

/// <summary>
/// Reads filter rules: "DataService.debug|info=false" switches levels of one category, "Net*.debug=true" those of all
/// categories with a longer name that begins so, "*.info=true" those of every category.
/// </summary>
public static partial class LoggerRuleProcessor
{
    private static readonly Dictionary<string, LogLevel> logLevelStringMap =
        Enum.GetValues<LogLevel>().ToDictionary(static level => level.ToString().ToLowerInvariant());

    /// <summary>The levels that the rule switches for that category, with their new state; none when it is about others.</summary>
    public static OrderedDictionary<LogLevel, bool> GetAffectedLogLevelsByRule(string rule, string categoryName)
    {
        var (selector, on) = Parse(rule);
        var affected = new OrderedDictionary<LogLevel, bool>();
        var wildcard = selector.IndexOf("*.", StringComparison.Ordinal);
        var named = wildcard >= 0 ? selector[..wildcard] : categoryName + ".";
        var concerned = wildcard == 0
            || (wildcard > 0 ? categoryName.Length > wildcard && categoryName.StartsWith(named, StringComparison.Ordinal)
                : selector.StartsWith(named, StringComparison.Ordinal));
        if (!concerned)
            return affected;

        var levelList = selector[(wildcard >= 0 ? wildcard : categoryName.Length)..].TrimStart('*', '.');
        if (levelList != "")
        {
            foreach (var name in levelList.Split('|'))
            {
                if (logLevelStringMap.TryGetValue(name, out var level))
                    affected.Add(level, on);
            }
            return affected;
        }
        if (wildcard < 0)
        {
            throw new ArgumentException("Invalid rule for Logger. You should also enter a log level at the end of rule. "
                + "For Example: logcategory.debug|info|verbose");
        }
        foreach (var level in logLevelStringMap.Values)
            affected.Add(level, on);
        return affected;
    }

    /// <summary>Fails for a broken rule, whether or not a category exists that it is about.</summary>
    internal static void Check(string rule)
    {
        var selector = Parse(rule).Selector;
        var nameEnd = selector.LastIndexOf('.');
        GetAffectedLogLevelsByRule(rule, nameEnd < 0 ? "" : selector[..nameEnd]);
    }

    private static (string Selector, bool On) Parse(string rule)
    {
        var match = RulePattern().Match(rule.Trim());
        if (!match.Success)
            throw new ArgumentException("Invalid Rule. For example: category.subcategory=true");
        return (match.Groups[1].Value, match.Groups[2].Value is "1" or "true");
    }

    [GeneratedRegex(@"^([^=]+)=(0|false|1|true)\z")]
    private static partial Regex RulePattern();
}
