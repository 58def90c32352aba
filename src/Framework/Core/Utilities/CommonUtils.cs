namespace Quorvel.Framework;

public static class CommonUtils
{
    public static string? EnumToString(Enum? value, bool toLower = false) =>
        toLower ? value?.ToString().ToLowerInvariant() : value?.ToString();

    /// <summary>The enumerator of that name, whatever its case; any other text is an error, also a number.</summary>
    public static T ParseEnum<T>(string text) where T : struct, Enum =>
        Enum.GetNames<T>().Contains(text, StringComparer.OrdinalIgnoreCase)
            ? Enum.Parse<T>(text, ignoreCase: true)
            : throw new ArgumentException($"\"{text}\" is no {typeof(T).Name}");
}

public static class DictionaryHelpers
{
    /// <summary>The value, or the fallback when the key is missing or holds nothing.</summary>
    public static T Get<T>(this IReadOnlyDictionary<string, T> dictionary, string key, T fallback) =>
        dictionary.TryGetValue(key, out var value) && value != null ? value : fallback;
}

public static class ArrayExtensions
{
    /// <summary>Puts the array into any order, another one each time, whatever the game's own dice do.</summary>
    public static void Shuffle<T>(this T[] array) => RandomUtils.Shuffle(array);
}

public static class ObjectArrayExtensions
{
    public static T ConvertTo<T>(this object? item) => item == null ? throw new InvalidCastException("Can't convert!") : (T)item;

    /// <summary>All items that are a T, in their order.</summary>
    public static T[] As<T>(this object?[] items) => items.OfType<T>().ToArray();
}
