using System.Globalization;
using Quorvel.Pinegrove;

namespace Quorvel.Tutorial;

internal static class TutorialHelper
{
    /// <summary>Whether an object is meant by the first of the three that is given; with none of them every object is.</summary>
    public static bool CheckObjectDefinition(string id, string? objectId, string? chainId, string? tag)
    {
        var record = ConfigManager.GetConfigEntity(id);
        if (!string.IsNullOrEmpty(objectId))
            return id == objectId;
        if (!string.IsNullOrEmpty(chainId))
            return record is { hasObjectChain: true } && record.objectChain.id == chainId;
        return string.IsNullOrEmpty(tag) || record?.HasTag(tag) == true;
    }

    /// <summary>A value of an event as text; "" without one.</summary>
    public static string Text(this IReadOnlyDictionary<string, object?>? payload, string key) =>
        Convert.ToString(payload?.GetValueOrDefault(key), CultureInfo.InvariantCulture) ?? "";
}
