using Microsoft.Data.Sqlite;

namespace Quorvel.Framework;

public static class SqliteUtilities
{
    public static string GetSqliteVersion()
    {
        using var connection = new SqliteConnection("Data Source=:memory:");
        return connection.ServerVersion;
    }

    /// <summary>Without a pool a closed connection lets go of its file.</summary>
    public static string GetConnectionString(SqliteDatabaseInfo info) =>
        new SqliteConnectionStringBuilder { DataSource = info.dbPath, Pooling = false }.ToString();

    public static string GetPathToDatabaseFile(string dbName) => Path.Combine(App.PersistentDataPath, CheckName(dbName) + ".db");

    public static void DeleteDatabaseFile(string dbName) => DeleteDatabaseFile(SqliteDatabaseInfo.FromName(dbName));

    /// <summary>Deletes the database with its journal. Open connections to it are closed first: some systems keep open files.</summary>
    public static void DeleteDatabaseFile(SqliteDatabaseInfo info)
    {
        SqliteDatabase.CloseAll(info.dbPath);
        if (!File.Exists(info.dbPath))
        {
            Log.Info($"[SQLITE] database file does not exist: {info.dbPath}");
            return;
        }
        File.Delete(info.dbPath);
        File.Delete(info.dbPath + "-journal");
        Log.Warning($"[SQLITE] deleted database file: {info.dbPath}");
    }

    /// <summary>Gives the database another name, with the journal of a write that was interrupted. Open connections are closed first.</summary>
    public static void RenameDatabaseFile(string dbName, string newName)
    {
        var (path, newPath) = (GetPathToDatabaseFile(dbName), GetPathToDatabaseFile(newName));
        SqliteDatabase.CloseAll(path);
        if (File.Exists(path + "-journal"))
            File.Move(path + "-journal", newPath + "-journal");
        File.Move(path, newPath);
        Log.Warning($"[SQLITE] renamed database file: {path} to {newPath}");
    }

    /// <summary>
    /// Names of databases, tables and columns become paths and SQL as they are, so they are letters, digits and underscores.
    /// </summary>
    internal static string CheckName(string name) => StringUtils.IsAlphaNumericWithUnderscore(name)
        ? name
        : throw new ArgumentException($"\"{name}\" is no name for a database, table or column");
}
