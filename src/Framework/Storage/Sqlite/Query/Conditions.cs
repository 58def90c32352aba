namespace Quorvel.Framework;

/// <summary>The conditions of a WHERE or of a join. <c>End</c> hands them over and leads back to where they were opened.</summary>
public sealed class ConditionalExprScope<T> : ConditionScope<ConditionalExprScope<T>, T>
{
    internal ConditionalExprScope(T parent, Action<string> apply) : base(parent, apply) { }

    /// <summary>Conditions in brackets.</summary>
    public ConditionalExprScope<ConditionalExprScope<T>> Batch() => new(this, AddBatch);
}

/// <summary>The conditions of a HAVING, which may compare the results of aggregate functions.</summary>
public sealed class HavingExprScope<T> : ConditionScope<HavingExprScope<T>, T>
{
    internal HavingExprScope(T parent, Action<string> apply) : base(parent, apply) { }

    public HavingExprScope<HavingExprScope<T>> Batch() => new(this, AddBatch);

    public ConditionalExpr<HavingExprScope<T>> Count(string fieldName) => Open("", fieldName, "COUNT");

    public ConditionalExpr<HavingExprScope<T>> Count(string fieldAlias, string fieldName) => Open(fieldAlias, fieldName, "COUNT");

    public ConditionalExpr<HavingExprScope<T>> Sum(string fieldName) => Open("", fieldName, "SUM");

    public ConditionalExpr<HavingExprScope<T>> Sum(string fieldAlias, string fieldName) => Open(fieldAlias, fieldName, "SUM");

    public ConditionalExpr<HavingExprScope<T>> Avg(string fieldName) => Open("", fieldName, "AVG");

    public ConditionalExpr<HavingExprScope<T>> Avg(string fieldAlias, string fieldName) => Open(fieldAlias, fieldName, "AVG");

    public ConditionalExpr<HavingExprScope<T>> Max(string fieldName) => Open("", fieldName, "MAX");

    public ConditionalExpr<HavingExprScope<T>> Max(string fieldAlias, string fieldName) => Open(fieldAlias, fieldName, "MAX");

    public ConditionalExpr<HavingExprScope<T>> Min(string fieldName) => Open("", fieldName, "MIN");

    public ConditionalExpr<HavingExprScope<T>> Min(string fieldAlias, string fieldName) => Open(fieldAlias, fieldName, "MIN");
}

/// <summary>Conditions that all must hold, unless an <c>Or</c> stands before one.</summary>
/// <typeparam name="TSelf">The scope itself, which its operations return.</typeparam>
/// <typeparam name="T">What the scope was opened on.</typeparam>
public abstract class ConditionScope<TSelf, T> where TSelf : ConditionScope<TSelf, T>
{
    private readonly T _parent;
    private readonly Action<string> apply;
    private readonly List<string> _tokens = [];

    private protected ConditionScope(T parent, Action<string> apply) => (_parent, this.apply) = (parent, apply);

    private TSelf Self => (TSelf)this;

    /// <param name="expressions">SQL of the programmer's own.</param>
    public TSelf And(params string[] expressions) => Add("AND " + string.Join(" AND ", expressions));

    public TSelf Or(params string[] expressions) => Add("OR " + string.Join(" OR ", expressions));

    public ConditionalExprInnerScope<TSelf> And() => new(Self, "AND", _tokens.Add);

    public ConditionalExprInnerScope<TSelf> Or() => new(Self, "OR", _tokens.Add);

    public ConditionalExpr<TSelf> Expr(string fieldName) => Open("", fieldName);

    public ConditionalExpr<TSelf> Expr(string fieldAlias, string fieldName) => Open(fieldAlias, fieldName);

    public SqliteSubQueryBuilder<TSelf> Exists() => new(Self, "EXISTS", AddSubSelect);

    public T End()
    {
        apply(string.Join(' ', _tokens));
        return _parent;
    }

    private protected void AddBatch(string conditions) => Add($"AND ({Helper.LeftLogicalOprTrim(conditions)})");

    private protected ConditionalExpr<TSelf> Open(string fieldAlias, string fieldName, string? command = null) =>
        new(Self, Helper.ApplyFieldAlias(fieldName, fieldAlias), command, text => Add((_tokens.Count > 0 ? "AND " : "") + text), AddSubSelect);

    private void AddSubSelect(string text) => Add("AND " + text);

    private TSelf Add(string token)
    {
        _tokens.Add(token);
        return Self;
    }
}

/// <summary>Conditions joined by one word, without brackets.</summary>
public sealed class ConditionalExprInnerScope<T>
{
    private readonly T _parent;
    private readonly string _groupOpr;
    private readonly Action<string> apply;
    private readonly List<string> _tokens = [];

    internal ConditionalExprInnerScope(T parent, string groupOpr, Action<string> apply)
    {
        _parent = parent;
        _groupOpr = groupOpr;
        this.apply = apply;
    }

    public ConditionalExpr<ConditionalExprInnerScope<T>> Expr(string fieldName) => Expr("", fieldName);

    public ConditionalExpr<ConditionalExprInnerScope<T>> Expr(string fieldAlias, string fieldName) =>
        new(this, Helper.ApplyFieldAlias(fieldName, fieldAlias), null, _tokens.Add, _tokens.Add);

    public T End()
    {
        apply($"{_groupOpr} {string.Join($" {_groupOpr} ", _tokens)}");
        return _parent;
    }
}

/// <summary>One comparison. Every operation but <see cref="Not"/> and <see cref="EqualsOr"/> completes it.</summary>
public sealed class ConditionalExpr<T>
{
    private readonly T _parent;
    private readonly string field;
    private readonly string? _commandName;
    private readonly Action<string> apply;
    private readonly Action<string> applySubSelect;
    private bool _notToken;
    private bool _equalsOr;

    internal ConditionalExpr(T parent, string field, string? command, Action<string> apply, Action<string> applySubSelect)
    {
        _parent = parent;
        this.field = field;
        _commandName = command;
        this.apply = apply;
        this.applySubSelect = applySubSelect;
    }

    /// <summary>Turns the comparisons round, and <see cref="EqualsToNull"/>; the others stay as they are.</summary>
    public ConditionalExpr<T> Not()
    {
        _notToken = true;
        return this;
    }

    /// <summary>"Greater" becomes "greater or equal".</summary>
    public ConditionalExpr<T> EqualsOr()
    {
        _equalsOr = true;
        return this;
    }

    public T Equals(SqliteLiteral value) => Apply($"{EqualsOpr} {value}");

    public T GreaterThan(SqliteLiteral value) => Apply($"{GreaterOpr} {value}");

    public T LowerThan(SqliteLiteral value) => Apply($"{LowerOpr} {value}");

    public T Equals(string? fieldAlias, string fieldName) => Apply($"{EqualsOpr} {Helper.ApplyFieldAlias(fieldName, fieldAlias)}");

    public T GreaterThan(string? fieldAlias, string fieldName) => Apply($"{GreaterOpr} {Helper.ApplyFieldAlias(fieldName, fieldAlias)}");

    public T LowerThan(string? fieldAlias, string fieldName) => Apply($"{LowerOpr} {Helper.ApplyFieldAlias(fieldName, fieldAlias)}");

    public T In(params SqliteLiteral[] values) => Apply($"IN ({string.Join(", ", values)})");

    public SqliteSubQueryBuilder<T> In() => new(_parent, field + " IN", applySubSelect);

    public T Like(string wildcard) => Apply($"LIKE {(SqliteLiteral)wildcard}");

    public T Glob(string unixWildcard) => Apply($"GLOB {(SqliteLiteral)unixWildcard}");

    public T Between(SqliteLiteral from, SqliteLiteral to) => Apply($"BETWEEN {from} AND {to}");

    /// <summary>Asks for the field itself, also where the comparison was opened on a function of it.</summary>
    public T EqualsToNull()
    {
        apply($"{field} IS {(_notToken ? "NOT " : "")}NULL");
        return _parent;
    }

    private string EqualsOpr => _notToken ? "!=" : "=";

    private string GreaterOpr => (_notToken, _equalsOr) switch
    {
        (false, false) => ">",
        (true, false) => "<=",
        (false, true) => ">=",
        (true, true) => "<",
    };

    private string LowerOpr => (_notToken, _equalsOr) switch
    {
        (false, false) => "<",
        (true, false) => ">=",
        (false, true) => "<=",
        (true, true) => ">",
    };

    private T Apply(string comparison)
    {
        apply($"{(_commandName == null ? field : $"{_commandName}({field})")} {comparison}");
        return _parent;
    }
}
