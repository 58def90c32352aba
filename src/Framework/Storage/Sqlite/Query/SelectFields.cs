namespace Quorvel.Framework;

/// <summary>
/// The selected fields, one by one. A function without a field opens its parameters; setting the field there leads back here.
/// </summary>
public sealed class SelectFields<T>
{
    private readonly T _parent;
    private readonly Action<List<string>> apply;
    private readonly List<string> _tokens = [];

    internal SelectFields(T parent, Action<List<string>> apply) => (_parent, this.apply) = (parent, apply);

    public SelectFields<T> Count(string fieldName, string? asAlias = null) => Call("COUNT", "", fieldName, asAlias);

    public SelectFields<T> Count(string fieldAlias, string fieldName, string? asAlias) => Call("COUNT", fieldAlias, fieldName, asAlias);

    public SqliteAggregateFunctionParams<T> Count() => Function("COUNT");

    public SelectFields<T> Sum(string fieldName, string? asAlias = null) => Call("SUM", "", fieldName, asAlias);

    public SelectFields<T> Sum(string fieldAlias, string fieldName, string? asAlias) => Call("SUM", fieldAlias, fieldName, asAlias);

    public SqliteAggregateFunctionParams<T> Sum() => Function("SUM");

    public SelectFields<T> Distinct(string fieldName, string? asAlias = null) => Call("DISTINCT", "", fieldName, asAlias);

    public SelectFields<T> Distinct(string fieldAlias, string fieldName, string? asAlias) => Call("DISTINCT", fieldAlias, fieldName, asAlias);

    public SqliteAggregateFunctionParams<T> Distinct() => Function("DISTINCT");

    public SelectFields<T> Avg(string fieldName, string? asAlias = null) => Call("AVG", "", fieldName, asAlias);

    public SelectFields<T> Avg(string fieldAlias, string fieldName, string? asAlias) => Call("AVG", fieldAlias, fieldName, asAlias);

    public SqliteAggregateFunctionParams<T> Avg() => Function("AVG");

    public SelectFields<T> Max(string fieldName, string? asAlias = null) => Call("MAX", "", fieldName, asAlias);

    public SelectFields<T> Max(string fieldAlias, string fieldName, string? asAlias) => Call("MAX", fieldAlias, fieldName, asAlias);

    public SqliteAggregateFunctionParams<T> Max() => Function("MAX");

    public SelectFields<T> Min(string fieldName, string? asAlias = null) => Call("MIN", "", fieldName, asAlias);

    public SelectFields<T> Min(string fieldAlias, string fieldName, string? asAlias) => Call("MIN", fieldAlias, fieldName, asAlias);

    public SqliteAggregateFunctionParams<T> Min() => Function("MIN");

    public SelectFields<T> GroupConcat(string fieldName, string separator, string? asAlias = null) => GroupConcat("", fieldName, separator, asAlias);

    public SelectFields<T> GroupConcat(string fieldAlias, string fieldName, string separator, string? asAlias) =>
        Add(Write("GROUP_CONCAT", Helper.ApplyFieldAlias(fieldName, fieldAlias), separator == "" ? [] : [separator]), asAlias);

    public SqliteAggregateFunctionParams<T> GroupConcat(string separator) => Function("GROUP_CONCAT", separator);

    public SqliteAggregateFunctionParams<T> Substr(int start, int length) => Function("SUBSTR", start, length);

    public SqliteAggregateFunctionParams<T> Trim(string chars) => Function("TRIM", chars);

    public SqliteAggregateFunctionParams<T> Ltrim(string chars) => Function("LTRIM", chars);

    public SqliteAggregateFunctionParams<T> Rtrim(string chars) => Function("RTRIM", chars);

    public SqliteAggregateFunctionParams<T> Length() => Function("LENGTH");

    public SqliteAggregateFunctionParams<T> Replace(string pattern, string replacement) => Function("REPLACE", pattern, replacement);

    public SqliteAggregateFunctionParams<T> Upper() => Function("UPPER");

    public SqliteAggregateFunctionParams<T> Lower() => Function("LOWER");

    public SqliteAggregateFunctionParams<T> Instr(string substr) => Function("INSTR", substr);

    public SqliteAggregateFunctionParams<T> Coalesce(params SqliteLiteral[] expressions) => Function("COALESCE", expressions);

    public SqliteAggregateFunctionParams<T> IfNull(SqliteLiteral rightExpression) => Function("IFNULL", rightExpression);

    public SqliteAggregateFunctionParams<T> NullIf(SqliteLiteral rightExpression) => Function("NULLIF", rightExpression);

    public SqliteAggregateFunctionParams<T> Date(params SqliteLiteral[] modifiers) => Function("DATE", modifiers);

    public SqliteAggregateFunctionParams<T> Time(params SqliteLiteral[] modifiers) => Function("TIME", modifiers);

    public SqliteAggregateFunctionParams<T> DateTime(params SqliteLiteral[] modifiers) => Function("DATETIME", modifiers);

    /// <summary>The only function whose field stands behind its first argument.</summary>
    public SqliteAggregateFunctionParams<T> Strftime(string format, params SqliteLiteral[] modifiers) =>
        Function("STRFTIME", field => Write("STRFTIME", $"{(SqliteLiteral)format}, {field}", modifiers), [format, .. modifiers]);

    public SelectFields<T> JulianDay(string? asAlias = null) => Add("JulianDay()", asAlias);

    public SqliteAggregateFunctionParams<T> Abs() => Function("Abs");

    public SelectFields<T> Random(string? asAlias = null) => Add("Random()", asAlias);

    public SqliteAggregateFunctionParams<T> Round(int precision) => Function("Round", precision);

    /// <summary>Several fields of one table.</summary>
    public SelectFields<T> Batch(string fieldAlias, params string[] fieldNames)
    {
        _tokens.AddRange(fieldNames.Select(name => Helper.ApplyFieldAlias(name, fieldAlias)));
        return this;
    }

    public SelectCaseWhenThen<T> Case(string fieldName, string? asAlias = null) => Case("", fieldName, asAlias);

    public SelectCaseWhenThen<T> Case(string fieldAlias, string fieldName, string? asAlias) =>
        new(this, Helper.ApplyFieldAlias(fieldName, fieldAlias), text => Add(text, asAlias));

    public SelectFields<T> Field(string fieldName, string? asAlias = null) => Field("", fieldName, asAlias);

    public SelectFields<T> Field(string fieldAlias, string fieldName, string? asAlias) => Add(Helper.ApplyFieldAlias(fieldName, fieldAlias), asAlias);

    /// <summary>A field or a value as it stands.</summary>
    public SqliteAggregateFunctionParams<T> Expr() => new(this, static value => value, Add);

    public T End()
    {
        apply(_tokens);
        return _parent;
    }

    private static string Write(string function, string field, SqliteLiteral[] arguments) =>
        $"{function}({field}{string.Concat(arguments.Select(static argument => $", {argument}"))})";

    private SqliteAggregateFunctionParams<T> Function(string name, params SqliteLiteral[] arguments) =>
        Function(name, field => Write(name, field, arguments), arguments);

    private SqliteAggregateFunctionParams<T> Function(string name, Func<string, string> write, SqliteLiteral[] arguments) =>
        Array.Exists(arguments, static argument => argument.IsNull)
            ? throw new ArgumentNullException(nameof(arguments), $"{name} needs a value for each of its arguments")
            : new(this, write, Add);

    private SelectFields<T> Call(string function, string fieldAlias, string fieldName, string? asAlias) =>
        Add(Write(function, Helper.ApplyFieldAlias(fieldName, fieldAlias), []), asAlias);

    private SelectFields<T> Add(string expression, string? asAlias)
    {
        _tokens.Add(Helper.ApplyAsAlias(expression, asAlias));
        return this;
    }
}

/// <summary>What a function is applied to: a field or a value, and the name of the result.</summary>
public class SqliteFunctionParams<T>
{
    private protected readonly T _parent;
    private readonly Action<string, string?> apply;

    private protected SqliteFunctionParams(T parent, Action<string, string?> apply) => (_parent, this.apply) = (parent, apply);

    public T SetField(string fieldName, string? asAlias = null) => SetField("", fieldName, asAlias);

    public T SetField(string fieldAlias, string fieldName, string? asAlias) => Apply(Helper.ApplyFieldAlias(fieldName, fieldAlias), asAlias);

    public T SetExpr(SqliteLiteral value, string? asAlias = null) => Apply(value.ToString(), asAlias);

    private T Apply(string token, string? asAlias)
    {
        apply(token, asAlias);
        return _parent;
    }
}

/// <summary>A function among the selected fields. It takes one field or value, which may be guarded against NULL first.</summary>
public sealed class SqliteAggregateFunctionParams<T> : SqliteFunctionParams<SelectFields<T>>
{
    private readonly Action<string, string?> complete;

    internal SqliteAggregateFunctionParams(SelectFields<T> parent, Func<string, string> write, Func<string, string?, SelectFields<T>> add)
        : this(parent, Once((token, asAlias) => add(write(token), asAlias))) { }

    private SqliteAggregateFunctionParams(SelectFields<T> parent, Action<string, string?> complete) : base(parent, complete) => this.complete = complete;

    public SqliteAggregateFunctionParamsScopeNullOpr<SqliteAggregateFunctionParams<T>> IfNull(string leftValueFieldName) => IfNull("", leftValueFieldName);

    public SqliteAggregateFunctionParamsScopeNullOpr<SqliteAggregateFunctionParams<T>> IfNull(string leftValueFieldAlias, string leftValueFieldName) =>
        new(this, "IFNULL", Helper.ApplyFieldAlias(leftValueFieldName, leftValueFieldAlias), complete);

    public SqliteAggregateFunctionParamsScopeNullOpr<SqliteAggregateFunctionParams<T>> NullIf(string leftValueFieldName) => NullIf("", leftValueFieldName);

    public SqliteAggregateFunctionParamsScopeNullOpr<SqliteAggregateFunctionParams<T>> NullIf(string leftValueFieldAlias, string leftValueFieldName) =>
        new(this, "NULLIF", Helper.ApplyFieldAlias(leftValueFieldName, leftValueFieldAlias), complete);

    /// <summary>Leads back to the fields after a guard against NULL.</summary>
    public SelectFields<T> End() => _parent;

    private static Action<string, string?> Once(Action<string, string?> complete)
    {
        var isUsed = false;
        return (token, asAlias) =>
        {
            if (isUsed)
                throw new InvalidOperationException("This method is already used.");
            complete(token, asAlias);
            isUsed = true;
        };
    }
}

/// <summary>The other side of an IFNULL or NULLIF inside a function.</summary>
public sealed class SqliteAggregateFunctionParamsScopeNullOpr<T> : SqliteFunctionParams<T>
{
    internal SqliteAggregateFunctionParamsScopeNullOpr(T parent, string nullOpr, string field, Action<string, string?> apply)
        : base(parent, (token, asAlias) => apply($"{nullOpr}({field}, {token})", asAlias)) { }
}

/// <summary>Another value for each value of a field.</summary>
public sealed class SelectCaseWhenThen<T>
{
    private readonly SelectFields<T> _parent;
    private readonly string field;
    private readonly Action<string> apply;
    private readonly List<string> _whenTokens = [];

    internal SelectCaseWhenThen(SelectFields<T> parent, string field, Action<string> apply)
    {
        _parent = parent;
        this.field = field;
        this.apply = apply;
    }

    public SelectCaseWhenThen<T> When(SqliteLiteral value, SqliteLiteral thenValue)
    {
        _whenTokens.Add($" WHEN {value} THEN {thenValue}");
        return this;
    }

    public SelectFields<T> Else(SqliteLiteral value) => End($" ELSE {value}");

    public SelectFields<T> End() => End("");

    private SelectFields<T> End(string otherwise)
    {
        apply($"CASE {field}{string.Concat(_whenTokens)}{otherwise} END");
        return _parent;
    }
}
