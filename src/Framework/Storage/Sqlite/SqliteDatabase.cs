using System.Data;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Quorvel.Framework;

/// <summary>
/// One open database. Missing tables are made when it opens. Writes answer -1 when they fail and leave the database as it
/// was; opening and reading pass the client's errors on. Main thread only, but for <see cref="InTransactionAside"/>.
/// </summary>
public sealed class SqliteDatabase
{
    private static readonly List<SqliteDatabase> openDatabases = [];

    /// <summary>The last write that was begun aside. Closing waits for it, and opening: whoever opens a file again must find there what was saved.</summary>
    private static Task aside = Task.CompletedTask;

    /// <summary>How long a write waits for another program that holds the file; the game may stand still meanwhile.</summary>
    private const int PatienceSeconds = 1;

    private readonly string _connectionString;
    private readonly SqliteSchema _schema;

    public SqliteDatabase(SqliteSchema schema)
    {
        _connectionString = SqliteUtilities.GetConnectionString(schema.info);
        _schema = schema;
        try
        {
            OpenConnection();
            foreach (var command in schema.GetCreateCommands())
                Execute(command);
        }
        catch
        {
            CloseConnectionImmediately();
            throw;
        }
    }

    /// <summary>
    /// Rows and keys must fit the tables' descriptions before they are written: SQLite itself takes any value in any column.
    /// </summary>
    public static bool EnableSchemaValidation { get; set; }

    public SqliteConnection? Connection { get; private set; }

    /// <summary>A write has found the file deleted, moved or replaced. Only a new connection helps.</summary>
    public bool HasLostFile { get; private set; }

    public ConnectionState GetConnectionState() => Connection?.State ?? ConnectionState.Closed;

    public bool IsConnectionOpen() => GetConnectionState() != ConnectionState.Closed;

    public void OpenConnection()
    {
        CloseConnectionImmediately();
        // SQLite would let every user of this computer read a new file, and gives the journal the same rights.
        HeldFile.Await(() => new FileStream(_schema.info.dbPath, LocalFiles.ForUser(FileMode.OpenOrCreate, FileAccess.ReadWrite)).Dispose());
        var connection = new SqliteConnection(_connectionString) { DefaultTimeout = PatienceSeconds };
        connection.Open();
        Connection = connection;
        openDatabases.Add(this);
        // As safe as deleting the journal after each write, and three times as fast.
        Execute("PRAGMA journal_mode = TRUNCATE;");
        Log.Info($"[SQLITE] opened connection to database: {_connectionString}");
    }

    /// <returns>False when there was none to close.</returns>
    public bool TryCloseConnection()
    {
        var isOpen = GetConnectionState() is ConnectionState.Open or ConnectionState.Broken;
        if (isOpen)
            CloseConnectionImmediately();
        return isOpen;
    }

    public void CloseConnectionImmediately()
    {
        Task.WaitAny(aside);
        Connection?.Dispose();
        Connection = null;
        openDatabases.Remove(this);
    }

    /// <returns>Nothing when the connection is closed.</returns>
    public SqliteQueryResult? Query(string query)
    {
        if (!IsConnectionOpen())
            return null;
        using var command = CreateCommand(query);
        using var reader = command.ExecuteReader();
        var result = new SqliteQueryResult();
        while (reader.Read())
        {
            var row = new SqliteQueryResultRow();
            for (var i = 0; i < reader.FieldCount; i++)
            {
                // The client would tell the type of the value where the column declares none.
                var declared = raw.sqlite3_column_decltype(reader.Handle, i).utf8_to_string();
                row.fields.Add(new SqliteField(reader.GetName(i), declared), reader.IsDBNull(i) ? null : reader.GetValue(i));
            }
            result.rows.Add(row);
        }
        return result;
    }

    public SqliteQueryResult? Query(ISqliteCommandBuilder builder) => Query(builder.GetCommandText());

    public SqliteQueryResult? QueryTable(ISqliteCommandBuilder builder) => Query(builder);

    /// <summary>Writes a row; one with the same key is replaced.</summary>
    /// <returns>1, or -1 when it failed.</returns>
    public int ReplaceRowInTable(string tableName, IReadOnlyList<SqliteField>? row)
    {
        if (!CanWrite($"replace row in table {tableName}", row?.Count > 0) || !Fits("INSERT OR REPLACE single row", () => ValidateSchemaTable(tableName, row!)))
            return -1;
        var names = row!.Select(static field => SqliteUtilities.CheckName(field.name)).ToArray();
        var text = $"INSERT OR REPLACE INTO {SqliteUtilities.CheckName(tableName)} ({string.Join(", ", names)}) "
            + $"VALUES (@{string.Join(", @", names)});";
        var changed = TryExecute("INSERT", text, row!);
        if (changed is 1 or -1)
            return changed;
        Log.Error($"[SQLITE] Tried to update a row in table {tableName} but got unexpected result={changed}");
        return -1;
    }

    /// <summary>Writes all rows or none.</summary>
    /// <returns>Their number, or -1 when it failed.</returns>
    public int ReplaceRowsInTable(string tableName, IReadOnlyList<IReadOnlyList<SqliteField>>? rows)
    {
        if (!CanWrite($"replace rows in table {tableName}", rows?.Count > 0))
            return -1;
        if (rows!.Count == 1)
            return ReplaceRowInTable(tableName, rows[0]);
        if (!rows.All(row => Fits("INSERT OR REPLACE multiple rows", () => ValidateSchemaTable(tableName, row))))
            return -1;
        return InTransaction(() => rows.All(row => ReplaceRowInTable(tableName, row) == 1)) ? rows.Count : -1;
    }

    /// <summary>Makes all of the writes, or none of them when one answers false.</summary>
    /// <returns>Whether they are in the file.</returns>
    public bool InTransaction(Func<bool> write)
    {
        if (!CanWrite("begin a transaction", hasData: true))
            return false;
        try
        {
            using var transaction = Connection!.BeginTransaction();
            if (write())
            {
                transaction.Commit();
                return true;
            }
            Log.Error("[SQLITE] Transaction failed -- rolling back");
            transaction.Rollback();
        }
        catch (SqliteException exception)
        {
            // A transaction that is let go without a commit is rolled back.
            Log.Exception(exception, "[SQLITE] INSERT OR REPLACE multiple rows failed with exception");
        }
        return false;
    }

    /// <summary>
    /// The same on another thread while the program goes on, as a slow or busy disk can take seconds. Whoever wants anything of
    /// the database meanwhile, but to close it, waits for the answer first.
    /// </summary>
    /// <param name="isAwaited">The caller will do nothing but wait, and can as well write himself.</param>
    public Task<bool> InTransactionAside(Func<bool> write, bool isAwaited = false)
    {
        // Otherwise a thread of its own: the pool's may all be painting.
        var thread = isAwaited ? TaskContinuationOptions.ExecuteSynchronously : TaskContinuationOptions.LongRunning;
        var work = aside.ContinueWith(_ => InTransaction(write), CancellationToken.None, thread, TaskScheduler.Default);
        aside = work;
        return work;
    }

    /// <param name="index">The key column with the row's key.</param>
    /// <returns>The number of deleted rows, or -1 when it failed.</returns>
    public int DeleteRowInTable(string tableName, SqliteField index)
    {
        if (!CanWrite($"delete rows in table {tableName}", hasData: true))
            return -1;
        if (index.value == null)
        {
            Log.Warning($"[SQLITE]  tried to delete rows in table {tableName} but no data was provided");
            return -1;
        }
        if (!Fits("DELETE command", () => ValidateSchemaPrimaryKey(tableName, index)))
            return -1;
        var name = SqliteUtilities.CheckName(index.name);
        var deleted = TryExecute("DELETE", $"DELETE FROM {SqliteUtilities.CheckName(tableName)} WHERE {name} = @{name};", [index]);
        if (deleted <= 1)
            return deleted;
        Log.Error($"[SQLITE] Tried to DELETE a row in table {tableName} but got unexpected result={deleted}");
        return -1;
    }

    /// <summary>Closes every connection to that file, or to all files.</summary>
    internal static void CloseAll(string? path = null)
    {
        foreach (var database in openDatabases.ToArray())
        {
            if (path == null || database._schema.info.dbPath == path)
                database.CloseConnectionImmediately();
        }
    }

    /// <returns>What is wrong with the row, or nothing.</returns>
    internal string? ValidateSchemaTable(string tableName, IReadOnlyList<SqliteField> fields) =>
        _schema.GetTable(tableName) is { } table ? table.ValidateSchema(fields) : NotFound(tableName);

    internal string? ValidateSchemaPrimaryKey(string tableName, SqliteField index) =>
        _schema.GetTable(tableName) is { } table ? table.ValidatePrimaryKey(index) : NotFound(tableName);

    private string NotFound(string tableName) =>
        $"[SQLITE] schema validation failed: table {tableName} not found in database {_schema.info.dbName}";

    private static bool Fits(string command, Func<string?> validate)
    {
        if (!EnableSchemaValidation || validate() is not { } error)
            return true;
        Log.Error($"[SQLITE] {command} failed -- validation error: {error}");
        return false;
    }

    private bool CanWrite(string intention, bool hasData)
    {
        var problem = !IsConnectionOpen() ? "database connection is closed" : hasData ? null : "no data was provided";
        if (problem != null)
            Log.Error($"[SQLITE] tried to {intention} but {problem}");
        return problem == null;
    }

    private int TryExecute(string kind, string text, IReadOnlyList<SqliteField> parameters)
    {
        try
        {
            return Execute(text, parameters);
        }
        catch (Exception exception) when (exception is SqliteException or InvalidOperationException)
        {
            HasLostFile |= exception is SqliteException { SqliteExtendedErrorCode: raw.SQLITE_READONLY_DBMOVED };
            Log.Exception(exception);
            var reason = kind == "DELETE" ? $"'{exception.Message}'" : exception.Message;
            Log.Error($"[SQLITE] {kind} command failed, reason={reason}, command={text}");
            return -1;
        }
    }

    private int Execute(string text, IReadOnlyList<SqliteField>? parameters = null)
    {
        using var command = CreateCommand(text);
        foreach (var field in parameters ?? [])
            command.Parameters.AddWithValue("@" + field.name, field.value ?? DBNull.Value);
        return command.ExecuteNonQuery();
    }

    private SqliteCommand CreateCommand(string text)
    {
        var command = Connection!.CreateCommand();
        command.CommandText = text;
        return command;
    }
}
