using System.Globalization;

namespace Quorvel.Framework;

public enum SqliteFieldType
{
    Undefined,
    Int,
    Float,
    String,
}

/// <summary>A column: in a table's description without a value, in a row to be written with one.</summary>
public sealed class SqliteField(string name, SqliteFieldType type, object? value = null)
{
    public SqliteField(string name, string? nativeType, object? value = null) : this(name, GetFieldTypeFromNativeType(nativeType), value) { }

    public string name { get; } = name;

    public SqliteFieldType type { get; } = type;

    public object? value { get; } = value;

    public string sqliteNativeType => GetNativeTypeFromFieldType(type);

    public string? GetStringValue() => Convert.ToString(value, CultureInfo.InvariantCulture);

    /// <summary>A value of another kind, or one that an int cannot hold, is an error.</summary>
    public int GetIntValue() => value is long number ? checked((int)number) : (int)value!;

    public float GetFloatValue() => value is double number ? (float)number : (float)value!;

    public static string GetNativeTypeFromFieldType(SqliteFieldType type)
    {
        switch (type)
        {
            case SqliteFieldType.Int: return "INTEGER";
            case SqliteFieldType.Float: return "REAL";
            case SqliteFieldType.String: return "TEXT";
            default:
                Log.Error($"[SQLITE] Tried to get undefined SQLite field type={type}");
                return "UNDEFINED";
        }
    }

    public static SqliteFieldType GetFieldTypeFromNativeType(string? text)
    {
        switch (text)
        {
            case "INTEGER": return SqliteFieldType.Int;
            case "REAL": return SqliteFieldType.Float;
            case "TEXT": return SqliteFieldType.String;
            default:
                Log.Error($"[SQLITE] Tried to get undefined SQLite field type={text}");
                return SqliteFieldType.Undefined;
        }
    }
}
