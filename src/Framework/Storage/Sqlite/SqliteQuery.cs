namespace Quorvel.Framework;

/// <summary>Something that can be run as SQL.</summary>
public interface ISqliteCommandBuilder
{
    string GetCommandText();
}

public enum SqliteOrderType
{
    Ascending,
    Descending,
}

/// <summary>Selects all columns of a table.</summary>
public record struct SqliteQuery(string tableName) : ISqliteCommandBuilder
{
    public string tableName = tableName;

    /// <summary>An SQL condition written by a programmer, never text from outside.</summary>
    public string condition = "";

    public string orderByFieldName = "";
    public SqliteOrderType orderType = SqliteOrderType.Ascending;

    /// <summary>0 is no limit.</summary>
    public int limit;

    public readonly string sqliteOrderType => orderType switch { SqliteOrderType.Ascending => "ASC", SqliteOrderType.Descending => "DESC", _ => "UNDEFINED" };

    public readonly string GetCommandText()
    {
        var text = $"SELECT * FROM {SqliteUtilities.CheckName(tableName)}";
        if (!string.IsNullOrEmpty(condition))
            text += $" WHERE {condition}";
        if (!string.IsNullOrEmpty(orderByFieldName))
            text += $" ORDER BY {SqliteUtilities.CheckName(orderByFieldName)} {sqliteOrderType}";
        if (limit > 0)
            text += $" LIMIT {limit}";
        return text + ";";
    }
}

public sealed class SqliteQueryResult
{
    public List<SqliteQueryResultRow> rows { get; } = [];
}

public sealed class SqliteQueryResultRow
{
    /// <summary>The columns in their order, with their values.</summary>
    public OrderedDictionary<SqliteField, object?> fields { get; } = [];

    public object? this[string column] => fields.First(field => field.Key.name == column).Value;
}
