using System.Text;

namespace Quorvel.Framework;

/// <summary>Describes a table: its key column and the others in their order.</summary>
public sealed class SqliteTable
{
    private readonly HashSet<string> nullables = [];
    private readonly List<SqliteField> fields = [];

    public SqliteTable(string tableName, string primaryKeyName, SqliteFieldType primaryKeyType)
    {
        name = SqliteUtilities.CheckName(tableName);
        AddField(primaryKeyName, primaryKeyType);
    }

    public string name { get; }

    public SqliteField primaryKey => fields[0];

    public SqliteTable AddField(string fieldName, SqliteFieldType fieldType, bool isNullable = false)
    {
        fields.Add(new SqliteField(SqliteUtilities.CheckName(fieldName), fieldType));
        if (isNullable)
            nullables.Add(fieldName);
        return this;
    }

    public SqliteField? GetField(string fieldName) => fields.Find(field => field.name == fieldName);

    /// <returns>What is wrong with the row, or nothing.</returns>
    public string? ValidateSchema(IReadOnlyList<SqliteField?> row)
    {
        foreach (var given in row)
        {
            if (given == null)
                return $"[SQLITE] schema validation failed in table {name}";
            if (GetField(given.name) is not { } field)
                return $"[SQLITE] schema validation failed in table {name}: field {given.name} not found";
            if (given.type != field.type)
                return $"[SQLITE] type {given.type} for field {given.name} in table {name} does not match expected type {field.type}";
        }
        return null;
    }

    public string? ValidatePrimaryKey(SqliteField index)
    {
        if (index.name != primaryKey.name)
            return $"[SQLITE] schema validation failed in table {name}: index {index.name} does not match primary key {primaryKey.name}";
        return index.type == primaryKey.type
            ? null
            : $"[SQLITE] schema validation failed in table {name}: index type {index.type} does not match primary key type {primaryKey.type}";
    }

    public string GetCreateCommand()
    {
        var command = new StringBuilder($"CREATE TABLE IF NOT EXISTS '{name}' ('{primaryKey.name}' {primaryKey.sqliteNativeType} PRIMARY KEY");
        foreach (var field in fields.Where(field => field.name != primaryKey.name))
            command.Append($", '{field.name}' {field.sqliteNativeType} {(nullables.Contains(field.name) ? "NULL" : "NOT NULL")}");
        return command.Append(");").ToString();
    }
}

/// <summary>Describes a database: its file and its tables.</summary>
public sealed class SqliteSchema(SqliteDatabaseInfo info, params SqliteTable[] tables)
{
    public SqliteSchema(string dbName, params SqliteTable[] tables) : this(SqliteDatabaseInfo.FromName(dbName), tables) { }

    public SqliteDatabaseInfo info { get; } = info;

    public SqliteTable? GetTable(string tableName) => Array.Find(tables, table => table.name == tableName);

    public IEnumerable<string> GetCreateCommands() => tables.Select(static table => table.GetCreateCommand());
}

/// <summary>Where a database is.</summary>
public readonly record struct SqliteDatabaseInfo(string dbPath, string dbName)
{
    public static SqliteDatabaseInfo FromPath(string path) => new(path, Path.GetFileNameWithoutExtension(path));

    public static SqliteDatabaseInfo FromName(string name) => new(SqliteUtilities.GetPathToDatabaseFile(name), name);
}
