using System.Globalization;

namespace Quorvel.Framework;

/// <summary>
/// Keeps each value under its own name in the engine's preferences, and beside them the lists of key names by type.
/// Long numbers are kept as texts that name their type.
/// </summary>
public sealed class PreferencesAdapter : IDataStoreAdapter
{
    private const string KEY_FLOAT_KEYS = "database_float_Keys";
    private const string KEY_INT_KEYS = "database_int_Keys";
    private const string KEY_STRING_KEYS = "database_string_Keys";
    private const string KEY_BOOL_KEYS = "database_bool_Keys";
    private const string KEY_LONG_KEYS = "database_long_Keys";
    private const string DELIMETER = "||";
    private const string TYPE_DELIMETER = "#T#";

    // In this order the lists are read; a key in several lists belongs to the first.
    private static readonly OrderedDictionary<Type, string> KEYSTORAGE_KEYS = new()
    {
        [typeof(float)] = KEY_FLOAT_KEYS,
        [typeof(int)] = KEY_INT_KEYS,
        [typeof(string)] = KEY_STRING_KEYS,
        [typeof(bool)] = KEY_BOOL_KEYS,
        [typeof(long)] = KEY_LONG_KEYS,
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

    private readonly bool _onlyUseStrings;
    private readonly string _prefix;

    /// <param name="onlyUseStrings">Every value is kept as a text.</param>
    /// <param name="prefix">Stands before every name, so that several stores can share the preferences.</param>
    public PreferencesAdapter(bool onlyUseStrings = false, string prefix = "")
    {
        (_onlyUseStrings, _prefix) = (onlyUseStrings, prefix);
        ReadKeys();
    }

    public EventBroadcaster<string> Broadcaster { get; } = new();

    public object? this[string key]
    {
        get
        {
            if (!HasKey(key))
                return null;
            var type = _typeLookupTable.GetValueOrDefault(key);
            if (type == typeof(int))
                return GetInt(key, 0);
            if (type == typeof(float))
                return GetFloat(key, 0);
            if (type == typeof(bool))
                return GetBool(key, false);
            var text = Preferences.GetString(Name(key));
            return text.Contains(TYPE_DELIMETER) ? DeserializeObject(text) : text;
        }
        set => DataStoreExtensions.SetValue(this, key, value);
    }

    public void SetFloat(string key, float valueToSet, bool flush = false) => Set(key, valueToSet, flush, Preferences.SetFloat);

    public void SetInt(string key, int valueToSet, bool flush = false) => Set(key, valueToSet, flush, Preferences.SetInt);

    public void SetBool(string key, bool valueToSet, bool flush = false) =>
        Set(key, valueToSet, flush, static (name, on) => Preferences.SetInt(name, on ? 1 : 0));

    public void SetString(string key, string? valueToSet, bool flush = false) => Set(key, valueToSet ?? "", flush, Preferences.SetString);

    public void SetLong(string key, long valueToSet, bool flush = false) => SetString(key, SerializeObject(valueToSet), flush);

    public bool HasKey(string key) => Preferences.Has(Name(key));

    public float GetFloat(string key, float def) => Get(key, def, static name => Preferences.GetFloat(name));

    public int GetInt(string key, int def) => Get(key, def, static name => Preferences.GetInt(name));

    public bool GetBool(string key, bool def) => Get(key, def, static name => Preferences.GetInt(name) == 1);

    public string? GetString(string key, string? def) => HasKey(key) ? Preferences.GetString(Name(key)) : def;

    public long GetLong(string key, long def) => HasKey(key) ? (long)DeserializeObject(Preferences.GetString(Name(key))) : def;

    public string[] GetKeys() => [.. keys.Values.SelectMany(static names => names)];

    public void Remove(string key)
    {
        foreach (var names in keys.Values)
            names.Remove(key);
        _typeLookupTable.Remove(key);
        Preferences.Delete(Name(key));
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

    private string Name(string key) => _prefix + key;

    private T Get<T>(string key, T def, Func<string, T> read) where T : IParsable<T>
    {
        if (!HasKey(key))
            return def;
        return _onlyUseStrings ? T.Parse(Preferences.GetString(Name(key)), CultureInfo.InvariantCulture) : read(Name(key));
    }

    private void Set<T>(string key, T value, bool flush, Action<string, T> store)
    {
        if (_onlyUseStrings)
            Preferences.SetString(Name(key), Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
        else
            store(Name(key), value);
        AddKey(_onlyUseStrings ? typeof(string) : typeof(T), key);
        Broadcaster.FireListeners(key, value);
        if (flush)
            PersistData();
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
            foreach (var key in Preferences.GetString(Name(listName)).Split(DELIMETER, StringSplitOptions.RemoveEmptyEntries))
            {
                if (!HasKey(key) || keys[type].Contains(key))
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
                Preferences.SetString(Name(KEYSTORAGE_KEYS[type]), string.Join(DELIMETER, names));
            else
                Preferences.Delete(Name(KEYSTORAGE_KEYS[type]));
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
