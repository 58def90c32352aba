namespace Quorvel.Framework;

/// <summary>A map that may carry a name of its own and never replaces a value unless told to.</summary>
public sealed class KeyValueContainer<K, V>(K? containerKey = default) where K : notnull
{
    private readonly Dictionary<K, V> dataMap = [];

    public K? ContainerKey { get; set; } = containerKey;

    /// <summary>Adds the value; a key that is there already keeps its value unless <paramref name="updateIfExists"/> is set.</summary>
    public void Put(K? key, V value, bool updateIfExists)
    {
        if (key == null)
            return;
        if (updateIfExists)
            dataMap[key] = value;
        else
            dataMap.TryAdd(key, value);
    }

    /// <summary>The value, or the type's default when the key is not there.</summary>
    public V? Get(K? key) => key != null && dataMap.TryGetValue(key, out var value) ? value : default;

    public void Remove(K? key)
    {
        if (key != null)
            dataMap.Remove(key);
    }

    public bool Contains(K? key) => key != null && dataMap.ContainsKey(key);

    public void Clear() => dataMap.Clear();

    public int Count() => dataMap.Count;
}
