namespace Quorvel.Framework;

/// <summary>
/// The blackboard of settings: named contexts of text keys and values of any type. Whoever starts a service writes
/// its settings here before; the service reads them when it wakes. Values are kept as they are, and nobody logs them.
/// Main thread only.
/// </summary>
public sealed class Context
{
    private static Context? s_instance;

    private readonly Dictionary<string, KeyValueContainer<string, object?>> contextMap = [];

    private Context() { }

    public static Context GetInstance() => s_instance ??= new Context();

    /// <summary>Forgets everything; the next use begins with an empty store.</summary>
    public static void Destroy() => s_instance = null;

    /// <summary>Makes an empty context. One that is there keeps its data unless the flag asks for a new one.</summary>
    public void CreateContext(string contextKey, bool forceOverride = false)
    {
        if (contextKey != "" && (forceOverride || !contextMap.ContainsKey(contextKey)))
            contextMap[contextKey] = new KeyValueContainer<string, object?>(contextKey);
    }

    public bool HasContext(string contextKey) => contextMap.ContainsKey(contextKey);

    /// <summary>Writes into a context that exists; a missing one is not made, and the write is lost.</summary>
    public void PutData(string contextKey, string dataKey, object? dataValue, bool updateIfExists = false)
    {
        if (dataKey != "")
            Find(contextKey)?.Put(dataKey, dataValue, updateIfExists);
    }

    public object? GetData(string contextKey, string dataKey) => Find(contextKey)?.Get(dataKey);

    /// <summary>The value when it is there and of that type, otherwise the fallback.</summary>
    public T GetData<T>(string contextKey, string dataKey, T fallback) => GetData(contextKey, dataKey) is T value ? value : fallback;

    public bool ContainsData(string contextKey, string dataKey) => Find(contextKey)?.Contains(dataKey) ?? false;

    public void RemoveData(string contextKey, string dataKey) => Find(contextKey)?.Remove(dataKey);

    private KeyValueContainer<string, object?>? Find(string contextKey) => contextMap.GetValueOrDefault(contextKey);
}
