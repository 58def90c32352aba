using System.Globalization;

namespace Quorvel.Framework;

/// <summary>A value as SQL writes it. It comes from a text, a number, a switch or a time, and none of them can say more than a value.</summary>
public readonly struct SqliteLiteral
{
    private readonly string? text;

    private SqliteLiteral(string text) => this.text = text;

    /// <summary>The literal stands for a text that is null, which a comparison takes for the empty text.</summary>
    internal bool IsNull { get; private init; }

    public static implicit operator SqliteLiteral(string? value) => new(Quote(value)) { IsNull = value == null };

    public static implicit operator SqliteLiteral(int value) => new(value.ToString(CultureInfo.InvariantCulture));

    public static implicit operator SqliteLiteral(long value) => new(value.ToString(CultureInfo.InvariantCulture));

    public static implicit operator SqliteLiteral(float value) => Number(value, float.IsFinite(value));

    public static implicit operator SqliteLiteral(double value) => Number(value, double.IsFinite(value));

    public static implicit operator SqliteLiteral(bool value) => new(value ? "1" : "0");

    public static implicit operator SqliteLiteral(DateTime value) =>
        new(Quote(value.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture)));

    public override string ToString() => text ?? "NULL";

    private static string Quote(string? value) => $"'{value?.Replace("'", "''")}'";

    /// <summary>Infinity unquoted would be the name of a column.</summary>
    private static SqliteLiteral Number(IFormattable value, bool isFinite)
    {
        var text = value.ToString(null, CultureInfo.InvariantCulture);
        return new(isFinite ? text : Quote(text));
    }
}

/// <summary>Names and aliases in SQL. Every name is checked, so that none can be more than a name.</summary>
internal static class Helper
{
    private static readonly string[] Operators = ["AND", "OR"];

    public static string ApplyAsAlias(string expression, string? alias) =>
        string.IsNullOrEmpty(alias) ? expression : $"{expression} AS {SqliteUtilities.CheckName(alias)}";

    /// <param name="fieldName">A column, or "*" for all.</param>
    public static string ApplyFieldAlias(string fieldName, string? alias)
    {
        var field = fieldName == "*" ? fieldName : SqliteUtilities.CheckName(fieldName);
        return string.IsNullOrEmpty(alias) ? field : $"{SqliteUtilities.CheckName(alias)}.{field}";
    }

    public static string ApplyTableAlias(string tableName, string? alias)
    {
        var table = SqliteUtilities.CheckName(tableName);
        return string.IsNullOrEmpty(alias) ? table : $"{table} {SqliteUtilities.CheckName(alias)}";
    }

    /// <summary>A condition's first piece may still begin with the word that would join it to one before.</summary>
    public static string LeftLogicalOprTrim(string condition)
    {
        condition = condition.Trim();
        foreach (var word in Operators)
        {
            if (condition.StartsWith(word, StringComparison.Ordinal) && condition.Length > word.Length && char.IsWhiteSpace(condition[word.Length]))
                return condition[word.Length..].TrimStart();
        }
        return condition;
    }
}
