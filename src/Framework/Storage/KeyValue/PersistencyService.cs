using System.Globalization;

namespace Quorvel.Framework;

public static class PersistencyServiceConsts
{
    public const string SDK_VERSION = "3.6.2";
    public const string ADAPTER_FAILURE_EVENT = "adapter_failure_event";
}

/// <summary>The key-value store: all values in memory by their type, and a list of storages that get every write.</summary>
public sealed class PersistencyService(params IDataStoreAdapter[] backEndDBs) : AbstractService, IPersistencyService, IPlayerDataKeeper
{
    // A key may stand under several types; the first in this order is the one that counts.
    private readonly OrderedDictionary<Type, Dictionary<string, object?>> localCache = new()
    {
        [typeof(int)] = [],
        [typeof(long)] = [],
        [typeof(float)] = [],
        [typeof(string)] = [],
        [typeof(bool)] = [],
    };

    private readonly List<IDataStoreAdapter> adapters = [.. backEndDBs];
    // On trial: they get every write, and what they answer is only compared with what is known.
    private readonly List<IDataStoreAdapterFuture> futureAdapters = [.. backEndDBs.OfType<IDataStoreAdapterFuture>()];
    private readonly HashSet<string> dataInconsistencyLock = [];

    public EventBroadcaster<string> Broadcaster { get; } = new();

    /// <summary>
    /// The value in its own type, nothing for a missing key. Only the five types of the store can be set, and a storage that
    /// fails is an error here.
    /// </summary>
    public object? this[string key]
    {
        get => GetTypeForKey(key) is { } type ? localCache[type][key] : null;
        set
        {
            localCache[value!.GetType()][key] = value;
            foreach (var adapter in adapters)
                adapter[key] = value;
            Broadcaster.FireListeners(key, value);
        }
    }

    /// <summary>From now on the storage gets every write; what it holds already is taken over, and it gets what is known.</summary>
    public void AddDatabase(IDataStoreAdapter toAdd)
    {
        if (adapters.Contains(toAdd))
            return;
        adapters.Add(toAdd);
        SyncDatabases();
    }

    public void RemoveDatabase(IDataStoreAdapter toRemove)
    {
        if (adapters.Remove(toRemove))
            SyncDatabases();
    }

    public override void Awake() => SyncDatabases();

    public override void Start() => logger.Info("Databases set up and ready!");

    public override void Destroy() => SyncDatabases();

    public void SetFloat(string key, float valueToSet, bool flush = false) =>
        Set(key, valueToSet, adapter => adapter.SetFloat(key, valueToSet, flush));

    public void SetLong(string key, long valueToSet, bool flush = false) =>
        Set(key, valueToSet, adapter => adapter.SetLong(key, valueToSet, flush));

    public void SetInt(string key, int valueToSet, bool flush = false) =>
        Set(key, valueToSet, adapter => adapter.SetInt(key, valueToSet, flush));

    public void SetString(string key, string? valueToSet, bool flush = false) =>
        Set(key, valueToSet, adapter => adapter.SetString(key, valueToSet, flush));

    public void SetBool(string key, bool valueToSet, bool flush = false) =>
        Set(key, valueToSet, adapter => adapter.SetBool(key, valueToSet, flush));

    public float GetFloat(string key, float def) => Get(key, def, adapter => adapter.GetFloat(key, def), AreClose);

    public long GetLong(string key, long def) => Get(key, def, adapter => adapter.GetLong(key, def));

    public int GetInt(string key, int def) => Get(key, def, adapter => adapter.GetInt(key, def));

    public string? GetString(string key, string? def) => Get(key, def, adapter => adapter.GetString(key, def));

    public bool GetBool(string key, bool def) => Get(key, def, adapter => adapter.GetBool(key, def));

    public bool HasKey(string key) => GetTypeForKey(key) != null;

    public string[] GetKeys() => [.. localCache.Values.SelectMany(static values => values.Keys)];

    public void Remove(string key)
    {
        foreach (var values in localCache.Values)
            values.Remove(key);
        ExecDbMethod(adapter => adapter.Remove(key));
    }

    public void DeleteAll()
    {
        foreach (var values in localCache.Values)
            values.Clear();
        ExecDbMethod(static adapter => adapter.DeleteAll());
    }

    /// <summary>What is set from now on is known until the end of the run, and nowhere else.</summary>
    public void ForgetPlayer()
    {
        DeleteAll();
        adapters.Clear();
        futureAdapters.Clear();
    }

    public void PersistData() => ExecDbMethod(static adapter => adapter.PersistData());

    private void SyncDatabases()
    {
        logger.Info("Syncing databases!");
        foreach (var adapter in adapters)
        {
            LocalToForeignSync(adapter);
            adapter.PersistData();
        }
        foreach (var adapter in adapters)
        {
            if (adapter is not IDataStoreAdapterFuture)
                ForeignToLocalSync(adapter);
        }
    }

    /// <summary>Writes what a reader would get, so a key that stands under two types loses the value of the later one.</summary>
    private void LocalToForeignSync(IDataStoreAdapter adapter)
    {
        Write<int>(key => adapter.SetInt(key, GetInt(key, 0)));
        Write<long>(key => adapter.SetLong(key, GetLong(key, 0)));
        Write<float>(key => adapter.SetFloat(key, GetFloat(key, 0)));
        Write<string>(key => adapter.SetString(key, GetString(key, "")));
        Write<bool>(key => adapter.SetBool(key, GetBool(key, false)));

        void Write<T>(Action<string> write)
        {
            foreach (var key in localCache[typeof(T)].Keys)
                write(key);
        }
    }

    /// <summary>Takes over what is stored. Each value also goes to the later storages, so that the first one decides.</summary>
    private void ForeignToLocalSync(IDataStoreAdapter source)
    {
        foreach (var key in source.GetKeys())
        {
            object? value;
            try
            {
                value = source[key];
            }
            catch (Exception exception)
            {
                // One damaged entry must not keep the whole store, and with it the game, from starting.
                logger.Warning($"The stored value of \"{key}\" is unreadable and left where it is: {exception.Message}");
                continue;
            }
            if (value != null)
                this[key] = value;
        }
    }

    private Type? GetTypeForKey(string key)
    {
        foreach (var (type, values) in localCache)
        {
            if (values.ContainsKey(key))
                return type;
        }
        return null;
    }

    private void Set<T>(string key, T value, Action<IDataStoreAdapter> write)
    {
        if (PersistencyKeys.Types.TryGetValue(key, out var type) && type != typeof(T))
            logger.Critical($"The key \"{key}\" holds values of type {type.Name} and now gets one of type {typeof(T).Name}");
        localCache[typeof(T)][key] = value;
        ExecDbMethod(write);
        Broadcaster.FireListeners(key, value);
    }

    private T Get<T>(string key, T def, Func<IDataStoreAdapter, T> ask, Func<T, T, bool>? areEqual = null)
    {
        var result = def;
        if (HasKey(key))
        {
            if (!VerifyKeyType(key, typeof(T)))
                return def;
            result = (T)localCache[typeof(T)][key]!;
        }
        if (futureAdapters.Count > 0)
            CheckDataInconsistenciesForFutureAdapters(key, result, ask, areEqual ?? EqualityComparer<T>.Default.Equals);
        return result;
    }

    private bool VerifyKeyType(string key, Type wanted)
    {
        var found = GetTypeForKey(key);
        if (found != wanted)
            logger.Debug($"Key Type verification failed for {key}. Actual Type: {found} Wanted Type: {wanted}");
        return found == wanted;
    }

    private void CheckDataInconsistenciesForFutureAdapters<T>(string key, T actual, Func<IDataStoreAdapter, T> ask, Func<T, T, bool> areEqual)
    {
        foreach (var adapter in futureAdapters)
        {
            try
            {
                if (!areEqual(ask(adapter), actual))
                    SendAdapterFailureEvent(key, actual, adapter);
            }
            catch (Exception exception)
            {
                logger.Warning($"Future adapter got exception while reading: '{exception.Message}' when execution a command. "
                    + $"Adapter: {adapter} Trace: {exception.StackTrace}");
            }
        }
    }

    /// <summary>Reports a difference once for each key in a run.</summary>
    private void SendAdapterFailureEvent<T>(string key, T actual, IDataStoreAdapterFuture adapter)
    {
        if (!dataInconsistencyLock.Add(key))
            return;
        var payload = new Dictionary<string, object?>
        {
            ["adapter"] = adapter.Name,
            ["storage_key"] = key,
            ["actual_data"] = actual is null ? "NULL" : Convert.ToString(actual, CultureInfo.InvariantCulture),
            ["actual_data_type"] = typeof(T).Name,
        };
        adapter.FillPayloadForKey(key, payload);
        EventDispatcher.DispatchEvent(PersistencyServiceConsts.ADAPTER_FAILURE_EVENT, payload);
    }

    private void ExecDbMethod(Action<IDataStoreAdapter> method)
    {
        foreach (var adapter in adapters)
        {
            try
            {
                method(adapter);
            }
            catch (Exception exception)
            {
                logger.Warning($"Future adapter got exception while writing: '{exception.Message}' when execution a command. "
                    + $"Adapter: {adapter} Trace: {exception.StackTrace}");
            }
        }
    }

    private static bool AreClose(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);
}
