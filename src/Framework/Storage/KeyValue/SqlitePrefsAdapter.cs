using System.Globalization;

namespace Quorvel.Framework;

/// <summary>The kinds of values, as the database names them.</summary>
public enum DataType
{
    Int,
    Float,
    String,
    Bool,
    Long,

    /// <summary>Whatever is stored; for reading only.</summary>
    Object,
}

/// <summary>Keeps each value as a row of a database, with its type and the time of writing. Every write is in the file at once.</summary>
public class SqlitePrefsAdapter : IDataStoreAdapter, IDataStoreAdapterMigration
{
    internal const int REVISION = 1;

    private const string Table = "KeyValuePair";
    private const string MigrationMark = "_migration_completed";

    private readonly string _prefix;
    private readonly SqliteDatabase? _sqliteDatabase;
    private readonly LogWriter _logger = QVLogger.GetLogWriter<SqlitePrefsAdapter>();

    public SqlitePrefsAdapter(string prefix)
    {
        _prefix = prefix;
        _dataStatsCollector = new DataStatsCollector(_logger);
        _sqliteDatabase = Try("Initializing of SQLite Database is failed with following error", InitDatabase);
    }

    public EventBroadcaster<string> Broadcaster { get; } = new();

    /// <summary>What was written to the keys in this run, and what came back.</summary>
    private protected DataStatsCollector _dataStatsCollector { get; }

    /// <summary>Switches are read as 1 and 0.</summary>
    public object? this[string key]
    {
        get => GetValue<object?>(key, null, DataType.Object);
        set => DataStoreExtensions.SetValue(this, key, value);
    }

    public void SetFloat(string key, float valueToSet, bool flush = false) => SetValue(key, valueToSet, DataType.Float);

    public void SetLong(string key, long valueToSet, bool flush = false) => SetValue(key, valueToSet, DataType.Long);

    public void SetInt(string key, int valueToSet, bool flush = false) => SetValue(key, valueToSet, DataType.Int);

    public void SetString(string key, string? valueToSet, bool flush = false) => SetValue(key, valueToSet, DataType.String);

    public void SetBool(string key, bool valueToSet, bool flush = false) => SetValue(key, valueToSet, DataType.Bool);

    public float GetFloat(string key, float def) => GetValue(key, def, DataType.Float);

    public long GetLong(string key, long def) => GetValue(key, def, DataType.Long);

    public int GetInt(string key, int def) => GetValue(key, def, DataType.Int);

    public string? GetString(string key, string? def) => GetValue(key, def, DataType.String);

    public bool GetBool(string key, bool def) => GetValue(key, def, DataType.Bool);

    public bool HasKey(string key) => IsSafeToUseAPI() && Query(new SqliteQueryBuilder().Select(Table).Fields("key").Where().Expr("key").Equals(GetKey(key)).End()).Count > 0;

    public string[] GetKeys() => !IsSafeToUseAPI()
        ? []
        : [.. Query(new SqliteQueryBuilder().Select(Table).Fields("key")).Select(row => KeyOf((string)row["key"]!))];

    public void Remove(string key)
    {
        if (IsSafeToUseAPI())
            _sqliteDatabase!.DeleteRowInTable(Table, new SqliteField("key", SqliteFieldType.String, GetKey(key)));
    }

    public void DeleteAll()
    {
        if (IsSafeToUseAPI())
            Try("Deleting all data from SQLite is failed with following error", () => _sqliteDatabase!.Query($"DELETE FROM {Table}"));
    }

    /// <summary>Nothing waits to be written.</summary>
    public void PersistData() { }

    /// <summary>Copies every value once; the source remembers that it was done.</summary>
    public void MigrateFrom(IDataStoreAdapter dataStoreAdapter, bool force)
    {
        if (!force && dataStoreAdapter.HasKey(MigrationMark))
        {
            _logger.Warning("This adapter already migrated.");
            return;
        }
        var keys = dataStoreAdapter.GetKeys();
        if (keys.Length == 0)
        {
            _logger.Warning($"There is no data to migrate from: {dataStoreAdapter}");
            return;
        }
        _logger.Debug($"Starting migration process: {dataStoreAdapter}");
        foreach (var key in keys)
            this[key] = dataStoreAdapter[key];
        _logger.Debug("Marking adapter as migrated.");
        dataStoreAdapter.SetBool(MigrationMark, true);
        dataStoreAdapter.PersistData();
    }

    internal static (string Column, SqliteFieldType Type) GetField(DataType type) => type switch
    {
        DataType.Int or DataType.Long => ("intValue", SqliteFieldType.Int),
        DataType.Float => ("floatValue", SqliteFieldType.Float),
        DataType.Bool => ("boolValue", SqliteFieldType.Int),
        _ => ("stringValue", SqliteFieldType.String),
    };

    private static SqliteDatabase InitDatabase() => new(new SqliteSchema(
        "_Preferences",
        new SqliteTable(Table, "key", SqliteFieldType.String)
            .AddField("type", SqliteFieldType.Int)
            .AddField("stringValue", SqliteFieldType.String, isNullable: true)
            .AddField("intValue", SqliteFieldType.Int, isNullable: true)
            .AddField("boolValue", SqliteFieldType.Int, isNullable: true)
            .AddField("floatValue", SqliteFieldType.Float, isNullable: true)
            .AddField("updatedAt", SqliteFieldType.Int)
            .AddField("revision", SqliteFieldType.Int)));

    private string GetKey(string key) => _prefix + key;

    private string KeyOf(string name)
    {
        var key = name.StartsWith(_prefix, StringComparison.Ordinal) ? name[_prefix.Length..] : name;
        _logger.Debug($"Getting Key Name: {key}");
        return key;
    }

    private bool IsSafeToUseAPI()
    {
        if (_sqliteDatabase == null)
            _logger.Warning("Cannot use Set, Get nor Delete APIs from SQLitePrefsAdapter because SQLDatabase couldn't initialized.");
        return _sqliteDatabase != null;
    }

    private void SetValue(string key, object? value, DataType type)
    {
        if (!IsSafeToUseAPI())
            return;
        var (column, columnType) = GetField(type);
        _sqliteDatabase!.ReplaceRowInTable(Table,
        [
            new("key", SqliteFieldType.String, GetKey(key)),
            new("type", SqliteFieldType.Int, (int)type),
            new(column, columnType, value),
            new("updatedAt", SqliteFieldType.Int, TimeUtils.GetEpochTimestamp()),
            new("revision", SqliteFieldType.Int, REVISION),
        ]);
        _dataStatsCollector.SetValue(key, value, type);
    }

    private T GetValue<T>(string key, T def, DataType type)
    {
        if (!IsSafeToUseAPI())
            return def;
        var rows = Query(new SqliteQueryBuilder().Select(Table).Where().Expr("key").Equals(GetKey(key)).End(), "Getting value from");
        var (result, value, stored) = (def, (object?)null, type);
        if (rows.Count > 0)
        {
            stored = (DataType)(long)rows[0]["type"]!;
            if (stored > DataType.Long)
                _logger.Warning($"DataType is not known for field name: {stored}");
            value = GetSqliteBoxedValue(rows[0][GetField(stored).Column], stored);
            result = type != DataType.Object && type != stored ? Convert(key, value, stored, def, type)
                : type == DataType.Bool ? (T)(object)(value is 1)
                : (T)value!;
        }
        _dataStatsCollector.GetValue(key, result, value, stored, type);
        return result;
    }

    /// <summary>The client gives every number in its widest form.</summary>
    private static object? GetSqliteBoxedValue(object? value, DataType type) => (type, value) switch
    {
        (DataType.Int, long number) => (int)number,
        (DataType.Bool, long number) => number != 0 ? 1 : 0,
        (DataType.Float, double number) => (float)number,
        _ => value,
    };

    /// <summary>Only texts are read as another kind of value.</summary>
    private T Convert<T>(string key, object? value, DataType stored, T def, DataType type)
    {
        if (value is not string text)
        {
            _logger.Critical($"Prefs key '{key}' cannot be converted to {type} from {stored}.");
            return def;
        }
        var culture = CultureInfo.InvariantCulture;
        object? read = type switch
        {
            DataType.Int when int.TryParse(text, culture, out var number) => number,
            DataType.Long when long.TryParse(text, culture, out var number) => number,
            DataType.Float when float.TryParse(text, culture, out var number) => number,
            DataType.Bool when bool.TryParse(text, out var on) => on,
            _ => null,
        };
        if (read != null)
            return (T)read;
        _logger.Critical("Converter failed.");
        return def;
    }

    private List<SqliteQueryResultRow> Query(ISqliteCommandBuilder query, string attempt = "Querying data from") =>
        Try($"{attempt} SQLite is failed with following error", () => _sqliteDatabase!.Query(query)?.rows) ?? [];

    /// <returns>Nothing after a failure.</returns>
    private T? Try<T>(string failure, Func<T?> action) where T : class
    {
        try
        {
            return action();
        }
        catch (Exception exception)
        {
            // On trial or not, this storage must never stop the game.
            _logger.Critical($"{failure}: {exception}");
            return null;
        }
    }
}

/// <summary>The database on trial beside the true storage: it gets every write, and is asked whether it agrees.</summary>
public sealed class SqlitePrefsAdapterFuture() : SqlitePrefsAdapter(""), IDataStoreAdapterFuture
{
    public string Name => "Sqlite";

    public void FillPayloadForKey(string forKey, Dictionary<string, object?> payload)
    {
        if (_dataStatsCollector.GetDataCollection(forKey) is not { } data)
        {
            payload["data"] = "N/A";
            return;
        }
        var (column, type) = SqlitePrefsAdapter.GetField(data.DataType);
        payload["data"] = data.Value == null ? "NULL" : System.Convert.ToString(data.Value, CultureInfo.InvariantCulture);
        payload["data_type"] = data.Value?.GetType().Name ?? "NULL";
        payload["sqlite_field_name"] = column;
        payload["sqlite_field_type"] = $"{type}";
        payload["data_revision"] = $"{REVISION}";
    }
}

/// <summary>Remembers the last value of each key that was written in this run, and notices when another one comes back.</summary>
internal sealed class DataStatsCollector(LogWriter logger)
{
    private readonly Dictionary<string, DataCollection> _storage = [];

    public void SetValue(string key, object? value, DataType type)
    {
        Debug($"Setting value for Key{(_storage.ContainsKey(key) ? "" : " (FIRST TIME)")}: {key}");
        _storage[key] = new(value, type);
    }

    /// <param name="result">What the caller gets for the value.</param>
    public void GetValue(string key, object? result, object? value, DataType stored, DataType wanted)
    {
        if (!_storage.TryGetValue(key, out var written))
            return;
        _storage[key] = new(value, stored);
        if (wanted != DataType.Object && wanted != written.DataType)
            Error($"Value Data Type is not matching with the database value for Key: {key} Requested DataType: {wanted}");
        else if (!Equals(Plain(result), Plain(written.Value)))
            Error($"Value is not matching with the database value for Key: {key} FinalValue: {result} FinalValueType: {result?.GetType().Name} -> CompareValue: {written.Value}");

        // A switch comes back as 1 or 0 when nobody says what it is.
        static object? Plain(object? value) => value is bool on ? on ? 1 : 0 : value;
    }

    public DataCollection? GetDataCollection(string key) => _storage.GetValueOrDefault(key);

    private void Debug(string message) => logger.Debug("[DataStatsCollector]: " + message);

    private void Error(string message) => logger.Critical("[DataStatsCollector]: " + message);

    internal sealed record DataCollection(object? Value, DataType DataType);
}
