namespace Quorvel.Framework;

public interface IWDataStore
{
    /// <param name="flush">Brings the value to the disk before the call returns.</param>
    void SetFloat(string key, float valueToSet, bool flush = false);

    void SetLong(string key, long valueToSet, bool flush = false);

    void SetInt(string key, int valueToSet, bool flush = false);

    void SetString(string key, string? valueToSet, bool flush = false);

    void SetBool(string key, bool valueToSet, bool flush = false);

    void Remove(string key);

    /// <summary>Removes every key, and all that others keep in the same place.</summary>
    void DeleteAll();

    string[] GetKeys();

    /// <summary>Brings everything to the disk.</summary>
    void PersistData();
}

public interface IRDataStore
{
    bool HasKey(string key);

    /// <summary>The value, or the default when the key is missing or holds another kind of value.</summary>
    float GetFloat(string key, float def);

    long GetLong(string key, long def);

    int GetInt(string key, int def);

    string? GetString(string key, string? def);

    bool GetBool(string key, bool def);
}

/// <summary>A storage behind the <see cref="PersistencyService"/>.</summary>
public interface IDataStoreAdapter : IWDataStore, IRDataStore, IListenable<string>
{
    /// <summary>The value in its own type, nothing for a missing key; an unreadable one is an error.</summary>
    object? this[string key] { get; set; }
}

/// <summary>A storage on trial: it gets every write, and its answers are compared with the true ones.</summary>
public interface IDataStoreAdapterFuture : IDataStoreAdapter
{
    string Name { get; }

    /// <summary>Adds what this storage knows of the key to the report of a difference.</summary>
    void FillPayloadForKey(string forKey, Dictionary<string, object?> payload);
}

/// <summary>Takes over the values of another storage.</summary>
public interface IDataStoreAdapterMigration
{
    /// <param name="force">Again, also when it was done before.</param>
    void MigrateFrom(IDataStoreAdapter dataStoreAdapter, bool force);
}

public static class DataStoreExtensions
{
    /// <summary>Sets a value by its own type; only the five types of the store can be kept.</summary>
    public static void SetValue(this IWDataStore store, string key, object? value)
    {
        switch (value)
        {
            case int number: store.SetInt(key, number); break;
            case long number: store.SetLong(key, number); break;
            case float number: store.SetFloat(key, number); break;
            case bool on: store.SetBool(key, on); break;
            case string or null: store.SetString(key, (string?)value); break;
            default: throw new InvalidOperationException($"Can't convert object: '{value}' of type: '{value.GetType()}' to a string");
        }
    }
}
