using System.Text;

namespace Quorvel.Framework;

public enum OrderType
{
    ASC,
    DESC,
}

/// <summary>
/// Writes the text of one SELECT, call by call: <c>new SqliteQueryBuilder().Select("t").Where().Expr("a").Equals(1).End()</c>.
/// Names are checked and values become literals; texts called expressions are SQL of the programmer's own and go in as they are.
/// </summary>
public sealed class SqliteQueryBuilder : SelectBuilder<SqliteQueryBuilder>;

/// <summary>The select that follows a UNION or its like; <see cref="End"/> leads back to the one before.</summary>
public sealed class SqliteCombineQueryBuilder<T> : SelectBuilder<SqliteCombineQueryBuilder<T>>
{
    private readonly T _parent;

    internal SqliteCombineQueryBuilder(T parent) => _parent = parent;

    public T End() => _parent;
}

/// <summary>A select inside a condition.</summary>
public sealed class SqliteSubQueryBuilder<T> : SelectBuilder<SqliteSubQueryBuilder<T>>
{
    private readonly T _parent;
    private readonly string head;
    private readonly Action<string> apply;

    /// <param name="head">What stands before the bracket: "EXISTS", "id IN".</param>
    internal SqliteSubQueryBuilder(T parent, string head, Action<string> apply)
    {
        _parent = parent;
        this.head = head;
        this.apply = apply;
    }

    public T End()
    {
        apply($"{head} ({GetCommandText()}) ");
        return _parent;
    }
}

/// <summary>What every select can do.</summary>
/// <typeparam name="TSelf">The builder itself, which its operations return.</typeparam>
public abstract class SelectBuilder<TSelf> : ISqliteCommandBuilder where TSelf : SelectBuilder<TSelf>
{
    private readonly List<string> _fieldsTokens = [];
    private readonly List<string> _joinTokens = [];
    private readonly List<string> _whereTokens = [];
    private readonly List<string> _orderByTokens = [];
    private readonly List<string> _groupByTokens = [];
    private readonly List<string> _havingTokens = [];
    private string _selectTableToken = "";
    private int? _limitFirst;
    private int? _limitSkip;
    private (string Keyword, ISqliteCommandBuilder Select)? _combineQuery;

    private TSelf Self => (TSelf)this;

    public TSelf Select(string tableName, string? asAlias = null)
    {
        _selectTableToken = Helper.ApplyTableAlias(tableName, asAlias);
        return Self;
    }

    public TSelf Fields(params string[] fields) => Add(_fieldsTokens, fields.Select(static field => Helper.ApplyFieldAlias(field, null)));

    /// <summary>Fields with aliases, functions and cases.</summary>
    public SelectFields<TSelf> Fields() => new(Self, _fieldsTokens.AddRange);

    public TSelf LeftJoin(string tableName, string? asAlias, string expression) => Join("LEFT JOIN", tableName, asAlias, expression);

    public TSelf RightJoin(string tableName, string? asAlias, string expression) => Join("RIGHT JOIN", tableName, asAlias, expression);

    public TSelf InnerJoin(string tableName, string? asAlias, string expression) => Join("INNER JOIN", tableName, asAlias, expression);

    public TSelf CrossJoin(string tableName, string? asAlias, string expression) => Join("CROSS JOIN", tableName, asAlias, expression);

    public TSelf FullOuterJoin(string tableName, string? asAlias, string expression) => Join("FULL OUTER JOIN", tableName, asAlias, expression);

    public ConditionalExprScope<TSelf> LeftJoin(string tableName, string? asAlias) => Join("LEFT JOIN", tableName, asAlias);

    public ConditionalExprScope<TSelf> RightJoin(string tableName, string? asAlias) => Join("RIGHT JOIN", tableName, asAlias);

    public ConditionalExprScope<TSelf> InnerJoin(string tableName, string? asAlias) => Join("INNER JOIN", tableName, asAlias);

    public ConditionalExprScope<TSelf> CrossJoin(string tableName, string? asAlias) => Join("CROSS JOIN", tableName, asAlias);

    public ConditionalExprScope<TSelf> FullOuterJoin(string tableName, string? asAlias) => Join("FULL OUTER JOIN", tableName, asAlias);

    public TSelf Where(params string[] expressions) => Add(_whereTokens, expressions.Select(static expression => "AND " + expression));

    public ConditionalExprScope<TSelf> Where() => new(Self, condition => AddCondition(_whereTokens, condition));

    public TSelf OrderBy(string fieldName, OrderType orderType) => OrderBy("", fieldName, orderType);

    public TSelf OrderBy(string fieldAlias, string fieldName, OrderType orderType) =>
        Add(_orderByTokens, [$"{Helper.ApplyFieldAlias(fieldName, fieldAlias)} {orderType}"]);

    public SelectOrderBy<TSelf> OrderBy() => new(Self, _orderByTokens.Add);

    public TSelf GroupBy(string fieldName) => GroupBy("", fieldName);

    public TSelf GroupBy(string fieldAlias, string fieldName) => Add(_groupByTokens, [Helper.ApplyFieldAlias(fieldName, fieldAlias)]);

    public SelectGroupBy<TSelf> GroupBy() => new(Self, _groupByTokens.Add);

    public TSelf Having(params string[] expressions) => Add(_havingTokens, expressions.Select(static expression => "AND " + expression));

    public HavingExprScope<TSelf> Having() => new(Self, condition => AddCondition(_havingTokens, condition));

    /// <summary>
    /// Writes "LIMIT first, skip". Mind that SQLite reads two numbers the other way round: it skips as many rows as the first
    /// says and returns as many as the second.
    /// </summary>
    public TSelf Limit(int first, int skip = 0)
    {
        _limitFirst = first;
        _limitSkip = skip;
        return Self;
    }

    public SqliteCombineQueryBuilder<TSelf> Union() => Combine("UNION");

    public SqliteCombineQueryBuilder<TSelf> UnionAll() => Combine("UNION ALL");

    public SqliteCombineQueryBuilder<TSelf> Except() => Combine("EXCEPT");

    public SqliteCombineQueryBuilder<TSelf> Intercept() => Combine("INTERSECT");

    public string GetCommandText()
    {
        var text = new StringBuilder("SELECT ");
        text.Append(_fieldsTokens.Count == 0 ? "* " : string.Join(", ", _fieldsTokens));
        text.Append("\nFROM ").Append(_selectTableToken);
        foreach (var join in _joinTokens)
            text.Append('\n').Append(join).Append(' ');
        if (_whereTokens.Count > 0)
            text.Append("\nWHERE \n\t").Append(Helper.LeftLogicalOprTrim(string.Join("\n\t", _whereTokens))).Append(' ');
        if (_groupByTokens.Count > 0)
            text.Append("\nGROUP BY \n\t").AppendJoin(", ", _groupByTokens).Append("\n ");
        if (_havingTokens.Count > 0)
            text.Append("\nHAVING \n\t").Append(Helper.LeftLogicalOprTrim(string.Join("\n\t", _havingTokens))).Append(' ');
        if (_orderByTokens.Count > 0)
            text.Append("\nORDER BY \n\t").AppendJoin(", ", _orderByTokens).Append(' ');
        if (_limitFirst is { } first)
            text.Append("\nLIMIT ").Append(first).Append(_limitSkip > 0 ? $", {_limitSkip}" : "");
        text.Append('\n');
        if (_combineQuery is { } next)
            text.Append(next.Keyword).Append('\n').Append(next.Select.GetCommandText());
        return text.Append('\n').ToString();
    }

    /// <summary>A scope's first condition has no word before it, which it needs when others stand there already.</summary>
    private static void AddCondition(List<string> conditions, string condition)
    {
        var isBare = condition != "" && Helper.LeftLogicalOprTrim(condition) == condition.Trim();
        conditions.Add(isBare && conditions.Count > 0 ? "AND " + condition : condition);
    }

    private TSelf Add(List<string> tokens, IEnumerable<string> added)
    {
        tokens.AddRange(added);
        return Self;
    }

    private TSelf Join(string keyword, string tableName, string? asAlias, string expression) =>
        Add(_joinTokens, [Write(keyword, tableName, asAlias, expression)]);

    private ConditionalExprScope<TSelf> Join(string keyword, string tableName, string? asAlias) =>
        new(Self, condition => _joinTokens.Add(Write(keyword, tableName, asAlias, Helper.LeftLogicalOprTrim(condition)) + " "));

    private static string Write(string keyword, string tableName, string? asAlias, string expression) =>
        $"{keyword} {Helper.ApplyTableAlias(tableName, asAlias)} ON ({expression})";

    private SqliteCombineQueryBuilder<TSelf> Combine(string keyword)
    {
        if (_combineQuery != null)
            throw new InvalidOperationException("Cannot use combined Query second time.");
        var next = new SqliteCombineQueryBuilder<TSelf>(Self);
        _combineQuery = (keyword, next);
        return next;
    }
}

/// <summary>Several fields to order by.</summary>
public sealed class SelectOrderBy<T>
{
    private readonly T _parent;
    private readonly Action<string> apply;
    private readonly List<string> _tokens = [];

    internal SelectOrderBy(T parent, Action<string> apply) => (_parent, this.apply) = (parent, apply);

    public SelectOrderBy<T> Asc(string fieldName) => Asc("", fieldName);

    public SelectOrderBy<T> Asc(string fieldAlias, string fieldName) => Add($"{Helper.ApplyFieldAlias(fieldName, fieldAlias)} ASC");

    public SelectOrderBy<T> Desc(string fieldName) => Desc("", fieldName);

    public SelectOrderBy<T> Desc(string fieldAlias, string fieldName) => Add($"{Helper.ApplyFieldAlias(fieldName, fieldAlias)} DESC");

    public SelectOrderBy<T> Random() => Add("RANDOM()");

    public T End()
    {
        apply(string.Join(", ", _tokens));
        return _parent;
    }

    private SelectOrderBy<T> Add(string token)
    {
        _tokens.Add(token);
        return this;
    }
}

/// <summary>Several fields to group by.</summary>
public sealed class SelectGroupBy<T>
{
    private readonly T _parent;
    private readonly Action<string> apply;
    private readonly List<string> _tokens = [];

    internal SelectGroupBy(T parent, Action<string> apply) => (_parent, this.apply) = (parent, apply);

    public SelectGroupBy<T> SetField(string fieldName) => SetField("", fieldName);

    public SelectGroupBy<T> SetField(string fieldAlias, string fieldName)
    {
        _tokens.Add(Helper.ApplyFieldAlias(fieldName, fieldAlias));
        return this;
    }

    public T End()
    {
        apply(string.Join(", ", _tokens));
        return _parent;
    }
}
