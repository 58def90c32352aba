using System.Globalization;
using Hollowmarch.Engine;

namespace Quorvel.Framework;

/// <summary>
/// Keeps each value under its own name in the engine's preferences, and beside them the lists of key names by type.
/// Long numbers are kept as texts that name their type.
/// </summary>
public sealed class PreferencesAdapter : IDataStoreAdapter
{
    private const string DELIMETER = "||";
    private const string TYPE_DELIMETER = "#T#";

    // In this order the lists are read; a key in several lists belongs to the first.
    private static readonly OrderedDictionary<Type, string> KEYSTORAGE_KEYS = new()
    {
        [typeof(float)] = "database_float_Keys",
        [typeof(int)] = "database_int_Keys",
        [typeof(string)] = "database_string_Keys",
        [typeof(bool)] = "database_bool_Keys",
        [typeof(long)] = "database_long_Keys",
    };

    private readonly OrderedDictionary<Type, List<string>> keys = new()
    {
        [typeof(int)] = [],
        [typeof(long)] = [],
        [typeof(float)] = [],
        [typeof(string)] = [],
        [typeof(bool)] = [],
    };

    private readonly Dictionary<string, Type> _typeLookupTable = [];

    public PreferencesAdapter() => ReadKeys();

    public EventBroadcaster<string> Broadcaster { get; } = new();

    public object? this[string key]
    {
        get
        {
            if (!HasKey(key))
                return null;
            var type = _typeLookupTable.GetValueOrDefault(key);
            if (type == typeof(int))
                return Preferences.GetInt(key);
            if (type == typeof(float))
                return Preferences.GetFloat(key);
            if (type == typeof(bool))
                return GetBool(key, false);
            var text = Preferences.GetString(key);
            return text.Contains(TYPE_DELIMETER) ? DeserializeObject(text) : text;
        }
    }

    public void SetFloat(string key, float valueToSet, bool flush = false) =>
        Set(key, valueToSet, flush, Preferences.SetFloat);

    public void SetInt(string key, int valueToSet, bool flush = false) =>
        Set(key, valueToSet, flush, Preferences.SetInt);

    public void SetBool(string key, bool valueToSet, bool flush = false) =>
        Set(key, valueToSet, flush, static (name, on) => Preferences.SetInt(name, on ? 1 : 0));

    public void SetString(string key, string? valueToSet, bool flush = false) =>
        Set(key, valueToSet ?? "", flush, Preferences.SetString);

    public void SetLong(string key, long valueToSet, bool flush = false) =>
        SetString(key, SerializeObject(valueToSet), flush);

    public bool HasKey(string key) => Preferences.Has(key);

    public float GetFloat(string key, float def) => HasKey(key) ? Preferences.GetFloat(key) : def;

    public int GetInt(string key, int def) => HasKey(key) ? Preferences.GetInt(key) : def;

    public bool GetBool(string key, bool def) => HasKey(key) ? Preferences.GetInt(key) == 1 : def;

    public string? GetString(string key, string? def) => HasKey(key) ? Preferences.GetString(key) : def;

    public long GetLong(string key, long def) => HasKey(key) ? (long)DeserializeObject(Preferences.GetString(key)) : def;

    public string[] GetKeys() => [.. keys.Values.SelectMany(static names => names)];

    public void Remove(string key)
    {
        foreach (var names in keys.Values)
            names.Remove(key);
        _typeLookupTable.Remove(key);
        Preferences.Delete(key);
        WriteKeys();
    }

    public void DeleteAll()
    {
        foreach (var names in keys.Values)
            names.Clear();
        _typeLookupTable.Clear();
        Preferences.DeleteAll();
    }

    public void PersistData()
    {
        WriteKeys();
        Preferences.Save();
    }

    private void Set<T>(string key, T value, bool flush, Action<string, T> store)
    {
        store(key, value);
        AddKey(typeof(T), key);
        if (flush)
            Preferences.Save();
        Broadcaster.FireListeners(key, value);
    }

    private void AddKey(Type type, string key)
    {
        _typeLookupTable[key] = type;
        if (keys[type].Contains(key))
            return;
        keys[type].Add(key);
        // At once, so that a value never reaches the disk without its name: it would not be found again.
        WriteKeys();
    }

    private void ReadKeys()
    {
        foreach (var (type, listName) in KEYSTORAGE_KEYS)
        {
            foreach (var key in Preferences.GetString(listName).Split(DELIMETER, StringSplitOptions.RemoveEmptyEntries))
            {
                if (!Preferences.Has(key) || keys[type].Contains(key))
                    continue;
                _typeLookupTable.TryAdd(key, type);
                keys[type].Add(key);
            }
        }
    }

    private void WriteKeys()
    {
        foreach (var (type, names) in keys)
        {
            if (names.Count > 0)
                Preferences.SetString(KEYSTORAGE_KEYS[type], string.Join(DELIMETER, names));
            else
                Preferences.Delete(KEYSTORAGE_KEYS[type]);
        }
    }

    private static string SerializeObject(long value) => string.Join(
        TYPE_DELIMETER, value.ToString(CultureInfo.InvariantCulture), typeof(long).FullName, typeof(long).Assembly.GetName().Name);

    /// <summary>Only the type that is written is read: a stored text does not choose what gets built.</summary>
    private static object DeserializeObject(string text) =>
        text.Split(TYPE_DELIMETER, StringSplitOptions.RemoveEmptyEntries) is [var number, var type, _, ..] && type == typeof(long).FullName
            ? long.Parse(number, CultureInfo.InvariantCulture)
            : throw new FormatException("it names no known type");
}
