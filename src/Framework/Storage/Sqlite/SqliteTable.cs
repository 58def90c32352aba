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

    public string GetCreateCommand()
    {
        var command = new StringBuilder($"CREATE TABLE IF NOT EXISTS '{name}' ('{primaryKey.name}' {primaryKey.sqliteNativeType} PRIMARY KEY");
        foreach (var field in fields.Skip(1))
            command.Append($", '{field.name}' {field.sqliteNativeType} {(nullables.Contains(field.name) ? "NULL" : "NOT NULL")}");
        return command.Append(");").ToString();
    }
}

/// <summary>Describes a database: its file and its tables.</summary>
public sealed class SqliteSchema(SqliteDatabaseInfo info, params SqliteTable[] tables)
{
    public SqliteSchema(string dbName, params SqliteTable[] tables) : this(SqliteDatabaseInfo.FromName(dbName), tables) { }

    public SqliteDatabaseInfo info { get; } = info;

    public IEnumerable<string> GetCreateCommands() => tables.Select(static table => table.GetCreateCommand());
}

/// <summary>Where a database is.</summary>
public readonly record struct SqliteDatabaseInfo(string dbPath, string dbName)
{
    public static SqliteDatabaseInfo FromPath(string path) => new(path, Path.GetFileNameWithoutExtension(path));

    public static SqliteDatabaseInfo FromName(string name) => new(SqliteUtilities.GetPathToDatabaseFile(name), name);
}
