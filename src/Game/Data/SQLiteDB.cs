using System.Globalization;
using System.Text;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// The saved game: texts under keys, each with the time of its last change. Memory holds all rows; their changes reach the
/// file together, with the next flush, so that the file always shows one moment of the game.
/// </summary>
public sealed class SQLiteDB
{
    private const string DB_PRIMARY_KEY = "file";
    private const string DB_TABLE_NAME = "storage";
    private const string DB_DATA_FIELD = "data";
    private const string DB_WRITE_DATE_FIELD = "writeDate";

    private readonly Dictionary<string, DBData> persistData = [];
    private readonly HashSet<string> changedKeys = [];
    private SqliteDatabase sqlDatabase;
    private bool lastFlushFailed;

    /// <summary>Whether the last write has been made in the end. Nothing when that has been noted.</summary>
    private Task<bool>? underWay;

    /// <summary>The rows of the last write. They hold all that those before them do.</summary>
    private volatile (string Key, DBData? Data)[] newestRows = [];

    /// <summary>The next write opens the file again: it was to be deleted and stayed, or somebody has taken it away.</summary>
    private bool isClosed;

    /// <summary>Opens the file and reads it. The database client's errors pass on to the caller.</summary>
    public SQLiteDB()
    {
        sqlDatabase = Open();
        foreach (var row in sqlDatabase.QueryTable(new SqliteQuery(DB_TABLE_NAME))?.rows ?? [])
            persistData[ReadText(row[DB_PRIMARY_KEY])] = new DBData(ReadText(row[DB_DATA_FIELD]), ParseTime(row[DB_WRITE_DATE_FIELD]));
        if (!IsSound())
            WriteAnew();
    }

    /// <summary>The file cannot be written; raised once until a flush succeeds again. Until then nothing is lost.</summary>
    public event Action? WriteFailed;

    /// <summary>Something has changed since the file was last written.</summary>
    public bool HasUnwrittenChanges => changedKeys.Count > 0;

    /// <summary>Set before the player's data is deleted: forgets every row, and nothing is kept or written from then on.</summary>
    public bool DisablePersistency
    {
        get;
        set
        {
            field = value;
            if (!value)
                return;
            underWay = null;
            persistData.Clear();
            changedKeys.Clear();
        }
    }

    /// <summary>The row gets the present as its time of writing when none is given.</summary>
    public void Set(string key, string value, bool flush, DateTime? now = null)
    {
        if (DisablePersistency)
            return;
        persistData[key] = new DBData(value, now ?? TimeUtils.GetCurrentDate());
        changedKeys.Add(key);
        if (flush)
            Flush();
    }

    public string? Get(string key, string? defaultValue = null) =>
        persistData.TryGetValue(key, out var data) ? data.value : defaultValue;

    /// <summary>Reads the row's JSON. A row that holds nothing is an error: taken for a missing one, it would be replaced.</summary>
    public T? Get<T>(string key, T? defaultValue = default) => !persistData.TryGetValue(key, out var data)
        ? defaultValue
        : QVJson.Deserialize<T>(data.value) ?? throw new JsonException($"The saved row {key} is empty.");

    /// <summary>When the row was last set; the present for a missing one.</summary>
    public DateTime GetWriteTime(string key) =>
        persistData.TryGetValue(key, out var data) ? data.writeDate : TimeUtils.GetCurrentDate();

    public bool HasKey(string key) => persistData.ContainsKey(key);

    public Dictionary<string, string> GetAllData() => persistData.ToDictionary(row => row.Key, row => row.Value.value);

    /// <summary>Without a flush the row leaves the file together with the next changes.</summary>
    public void Delete(string key, bool flush = true)
    {
        if (!persistData.Remove(key))
            return;
        changedKeys.Add(key);
        if (!flush)
            return;
        AwaitWriting();
        var deleted = DeleteRow(key);
        if (deleted == 0)
            Log.Error("Could not find database field to delete " + key);
        if (deleted < 0)
            Log.Error("Failed to delete database field " + key);
        else
            changedKeys.Remove(key);
    }

    /// <summary>Deletes all rows and leaves the file. Nothing uses it yet.</summary>
    public void DeleteAll()
    {
        foreach (var key in persistData.Keys.ToArray())
            Delete(key);
    }

    /// <summary>
    /// Deletes the file, and nothing is kept or written from then on. When that fails the error passes on, and saving goes on:
    /// the next flush writes all rows, because half of the file may be gone.
    /// </summary>
    public void DeleteFile()
    {
        AwaitWriting();
        try
        {
            SqliteUtilities.DeleteDatabaseFile(Constants.App.DB_NAME);
            DisablePersistency = true;
        }
        catch
        {
            isClosed = true;
            changedKeys.UnionWith(persistData.Keys);
            throw;
        }
    }

    /// <summary>Writes all changes or none. When that fails they wait for the next flush.</summary>
    public void Flush()
    {
        Write(isAwaited: true);
        AwaitWriting();
    }

    /// <summary>The same while the game goes on, as a slow or busy disk can take seconds.</summary>
    public void FlushAside() => Write(isAwaited: false);

    /// <summary>Copies the file as it was last written; an older copy is replaced.</summary>
    internal static void BackupDatabase()
    {
        var source = SqliteUtilities.GetPathToDatabaseFile(Constants.App.DB_NAME);
        if (!File.Exists(source))
            return;
        var destination = SqliteUtilities.GetPathToDatabaseFile(Constants.App.DB_NAME + "_backup");
        // The older copy goes only when the new one is whole.
        File.Copy(source, destination + ".new", overwrite: true);
        File.Move(destination + ".new", destination, overwrite: true);
        Log.Info("Database copied to " + destination);
    }

    /// <summary>Gives the file a name of its own, so that the next one begins empty and the old one is kept.</summary>
    internal static void SetAside()
    {
        var time = TimeUtils.GetCurrentDate().ToString("yyyyMMddHHmmssfff", CultureInfo.InvariantCulture);
        // An empty one holds nothing to keep: each try to write anew on a full disk leaves one.
        if (new FileInfo(SqliteUtilities.GetPathToDatabaseFile(Constants.App.DB_NAME)) is { Exists: true, Length: > 0 })
            SqliteUtilities.RenameDatabaseFile(Constants.App.DB_NAME, $"{Constants.App.DB_NAME}_{time}");
    }

    private void Write(bool isAwaited)
    {
        if (changedKeys.Count == 0)
            return;
        var isOpen = TryReopen();
        var rows = changedKeys.Select(key => (Key: key, Data: persistData.GetValueOrDefault(key))).ToArray();
        newestRows = rows;
        var written = isOpen ? sqlDatabase.InTransactionAside(() => IsOutdated() || rows.All(WriteOrDelete), isAwaited) : Task.FromResult(false);
        underWay = written;
        if (!isAwaited)
            written.ContinueWith(_ => MainThread.Post(NoteResult), TaskScheduler.Default);

        // Whoever had to wait until newer rows came leaves it to them. Otherwise a slow disk would fall behind more and more.
        bool IsOutdated() => newestRows != rows;

        bool WriteOrDelete((string Key, DBData? Data) row) => row.Data != null ? WriteRow(row.Key, row.Data) : DeleteRow(row.Key) >= 0;

        void NoteResult()
        {
            if (underWay == written)
                AwaitWriting();
        }
    }

    /// <summary>Whoever needs the file waits for what is being written, and notes what has become of it.</summary>
    private void AwaitWriting()
    {
        if (underWay is not { } writing)
            return;
        underWay = null;
        var isWritten = writing.GetAwaiter().GetResult();
        foreach (var (key, data) in isWritten ? newestRows : [])
        {
            if (data == persistData.GetValueOrDefault(key))
                changedKeys.Remove(key);
        }
        var isNews = !isWritten && !lastFlushFailed;
        lastFlushFailed = !isWritten;
        if (!isNews)
            return;
        ErrorReporting.RecordException("Save failed", "The changes cannot be written to the save database");
        WriteFailed?.Invoke();
    }

    private static SqliteDatabase Open() => new(new SqliteSchema(Constants.App.DB_NAME,
        new SqliteTable(DB_TABLE_NAME, DB_PRIMARY_KEY, SqliteFieldType.String)
            .AddField(DB_DATA_FIELD, SqliteFieldType.String)
            .AddField(DB_WRITE_DATE_FIELD, SqliteFieldType.String)));

    private bool TryReopen()
    {
        try
        {
            if (sqlDatabase.HasLostFile)
            {
                sqlDatabase.CloseConnectionImmediately();
                SetAside(); // what lies there now may be anybody's
                isClosed = true;
                changedKeys.UnionWith(persistData.Keys);
            }
            if (isClosed)
                sqlDatabase = Open();
            isClosed = false;
            return true;
        }
        catch (Exception exception) when (exception is SqliteException or IOException or UnauthorizedAccessException)
        {
            Log.Exception(exception, "opening the save again");
            return false;
        }
    }

    /// <summary>A file with a damaged index can be read, but takes no changes any more.</summary>
    private bool IsSound()
    {
        try
        {
            using var command = sqlDatabase.Connection!.CreateCommand();
            command.CommandText = "PRAGMA quick_check(1)";
            return command.ExecuteScalar() is "ok";
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    /// <summary>Everything could be read, so a new file gets it, and the damaged one is kept beside it.</summary>
    private void WriteAnew()
    {
        ErrorReporting.RecordException("Save file damaged", "All of it could be read; it goes into a new file");
        SetAside();
        sqlDatabase = Open();
        changedKeys.UnionWith(persistData.Keys);
        Flush();
        // Whoever wants to hear of a disk that is full has not been able to listen yet.
        lastFlushFailed = false;
    }

    /// <summary>Whoever edits the file by hand may leave bytes there, or nothing.</summary>
    private static string ReadText(object? value) => value is byte[] bytes ? Encoding.UTF8.GetString(bytes) : $"{value}";

    private static DateTime ParseTime(object? text) =>
        DateTime.TryParse(text as string, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time)
            ? time
            : TimeUtils.GetCurrentDate();

    private static SqliteField Text(string column, object value) => new(column, SqliteFieldType.String, value);

    private bool WriteRow(string key, DBData data) => sqlDatabase.ReplaceRowInTable(DB_TABLE_NAME,
        [Text(DB_PRIMARY_KEY, key), Text(DB_DATA_FIELD, data.value), Text(DB_WRITE_DATE_FIELD, data.writeDate)]) == 1;

    private int DeleteRow(string key) => sqlDatabase.DeleteRowInTable(DB_TABLE_NAME, Text(DB_PRIMARY_KEY, key));

    private sealed record DBData(string value, DateTime writeDate);
}
