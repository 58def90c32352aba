namespace Quorvel.Pinegrove;

/// Finds records by their tags.
public static class ObjectTagLookup
{
    private static readonly Dictionary<string, List<ConfigEntity>> Records = [];

    /// Files all records, once they are loaded.
    public static void Initialize()
    {
        foreach (var record in ConfigManager.GetConfigEntities(ConfigMatcher.ObjectTag))
        {
            foreach (var tag in record.objectTag.tags)
            {
                if (!Records.TryGetValue(tag, out var tagged))
                    Records.Add(tag, tagged = []);
                tagged.Add(record);
            }
        }
    }

    /// Null when no record carries the tag.
    public static IReadOnlyList<ConfigEntity>? GetEntitiesWithTag(string tag) => Records.GetValueOrDefault(tag);

    public static IReadOnlyList<ConfigEntity>? GetEntitiesWithTag(this ConfigContext context, string tag) => GetEntitiesWithTag(tag);

    public static bool HasTag(this ConfigEntity record, string tag) => record.hasObjectTag && record.objectTag.tags.Contains(tag);

    internal static void Reset() => Records.Clear();
}
