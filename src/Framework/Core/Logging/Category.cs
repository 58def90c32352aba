namespace Quorvel.Framework;

/// <summary>A named group of log lines with one switch for each level. Everything but "Verbose" begins switched on.</summary>
public sealed class Category(string category)
{
    // Read by worker threads while a rule may switch it, so it is an array that never changes its shape.
    private readonly bool[] activityStates = [false, true, true, true, true, true, true];

    public string GetName() => category;

    public override string ToString() => category;

    public bool IsEnabled(LogLevel level) => activityStates[(int)level];

    public void SetEnabled(LogLevel level, bool on) => activityStates[(int)level] = on;

    /// <returns>Whether the rule touched a level of this category.</returns>
    public bool SetFilterRule(string rule)
    {
        var affected = LoggerRuleProcessor.GetAffectedLogLevelsByRule(rule, category);
        foreach (var (level, on) in affected)
        {
            SetEnabled(level, on);
            Log.Info($"[Category] Setting Log Level: {level} -> {(on ? "YES" : "NO")}");
        }
        return affected.Count > 0;
    }
}
