namespace Quorvel.Pinegrove;

/// <summary>Finds records by their tags.</summary>
public static class ObjectTagLookup
{
    private static readonly PerRun<Dictionary<string, List<ConfigEntity>>> Records = new(static () => []);

    /// <summary>Files all records, once they are loaded.</summary>
    public static void Initialize()
    {
        foreach (var record in ConfigManager.GetConfigEntities(ConfigMatcher.ObjectTag))
        {
            foreach (var tag in record.objectTag.tags)
            {
                if (!Records.Value.TryGetValue(tag, out var tagged))
                    Records.Value.Add(tag, tagged = []);
                tagged.Add(record);
            }
        }
    }

    /// <summary>Null when no record carries the tag.</summary>
    public static IReadOnlyList<ConfigEntity>? GetEntitiesWithTag(string tag) => Records.Value.GetValueOrDefault(tag);

    public static IReadOnlyList<ConfigEntity>? GetEntitiesWithTag(this ConfigContext context, string tag) => GetEntitiesWithTag(tag);

    public static bool HasTag(this ConfigEntity record, string tag) => record.hasObjectTag && record.objectTag.tags.Contains(tag);
}
