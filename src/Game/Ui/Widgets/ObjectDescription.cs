using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;

namespace Quorvel.Pinegrove;

/// <summary>
/// Fills in the texts about board objects: names in braces stand for values, and what stands in brackets is said only of
/// an object on the board.
/// </summary>
public static partial class ObjectDescription
{
    public static readonly Dictionary<string, Func<GameEntity?, ConfigEntity, string>> Variables = new()
    {
        ["duplicate_object_name"] = static (entity, _) =>
            entity is { hasDuplicateObject: true } ? ConfigManager.GetConfigEntity(entity.duplicateObject.objectId)?.info.name ?? "" : "",
    };

    [GeneratedRegex(@"\{([^\{]*)\}")]
    public static partial Regex VariableRegex { get; }

    [GeneratedRegex(@"\[([^\[]*)\]")]
    public static partial Regex EntityRegex { get; }

    [return: NotNullIfNotNull(nameof(text))]
    public static string? ParseObjectInfo(string? text, ConfigEntity cfg, GameEntity? entity)
    {
        if (string.IsNullOrEmpty(text))
            return text;
        foreach (Match match in VariableRegex.Matches(text))
        {
            if (Variables.TryGetValue(match.Value.Trim('{').Trim('}'), out var value))
                text = text.Replace(match.Value, value(entity, cfg));
        }
        foreach (Match match in EntityRegex.Matches(text))
            text = text.Replace(match.Value, entity == null ? "" : match.Value.Trim('[').Trim(']'));
        return text;
    }
}
