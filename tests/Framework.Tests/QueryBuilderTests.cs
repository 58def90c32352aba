/*
 * Compares the SQL text that SqliteQueryBuilder writes, blanks and line breaks included, with the
 * expected text. Three tables supply the cases: whole statements, conditions inside a WHERE, and
 * entries of the field list. The latter two pass a function that writes into an open scope, and
 * the test then calls End to get back to the builder and wraps the text in a fixed statement. A
 * last test checks that bad names and misplaced calls throw while the statement is being built.
 */
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class QueryBuilderTests
{
    private static SqliteQueryBuilder From(string table) => new SqliteQueryBuilder().Select(table);

    /// <summary>
    /// Clauses called again are added to, not replaced: two Where calls give one WHERE joined by
    /// AND, and two OrderBy calls one list. A select inside another ends with End and brings its
    /// own closing line break, so the chain of three selects ends in four breaks where a single one
    /// ends in two.
    /// </summary>
    public static TheoryData<ISqliteCommandBuilder, string> Statements => new()
    {
        { From("t"), "SELECT * \nFROM t\n\n" },
        { From("KeyValuePair").Fields("key").Where().Expr("key").Equals("k").End(), "SELECT key\nFROM KeyValuePair\nWHERE \n\tkey = 'k' \n\n" },
        { new SqliteQueryBuilder().Select("t", "a").Fields("x", "y").Where("x = 1", "y = 2"), "SELECT x, y\nFROM t a\nWHERE \n\tx = 1\n\tAND y = 2 \n\n" },
        { From("t").Where("x = 1").OrderBy("x", OrderType.DESC).OrderBy("a", "y", OrderType.ASC).Limit(10, 5),
            "SELECT * \nFROM t\nWHERE \n\tx = 1 \nORDER BY \n\tx DESC, a.y ASC \nLIMIT 10, 5\n\n" },
        { From("t").Where("x = 1").Where().Expr("y").Equals(2).End().Where().Or("z = 3").End(),
            "SELECT * \nFROM t\nWHERE \n\tx = 1\n\tAND y = 2\n\tOR z = 3 \n\n" },
        { From("t").GroupBy().SetField("x").SetField("a", "y").End().Having().Count("id").GreaterThan(1).Sum("v").EqualsToNull().End(),
            "SELECT * \nFROM t\nGROUP BY \n\tx, a.y\n \nHAVING \n\tCOUNT(id) > 1 AND v IS NULL \n\n" },
        { From("t").LeftJoin("stats", "s").Expr("s", "user_id").Equals("u", "id").End(), "SELECT * \nFROM t\nLEFT JOIN stats s ON (s.user_id = u.id)  \n\n" },
        { From("a").Union().Select("b").UnionAll().Select("c").End().End(),
            "SELECT * \nFROM a\nUNION\nSELECT * \nFROM b\nUNION ALL\nSELECT * \nFROM c\n\n\n\n" },
        { From("t").Where("a = 1").Where().Expr("b").Equals(2).Exists().Select("stats").End().End(),
            "SELECT * \nFROM t\nWHERE \n\ta = 1\n\tAND b = 2 AND EXISTS (SELECT * \nFROM stats\n\n) \n\n" },
    };

    /// <summary>
    /// Conditions are joined by AND unless Or is asked for, and Batch puts brackets round its own.
    /// The first condition of a bracket drops its joining word, so Batch().Or("b = 2") gives "(b =
    /// 2" without OR. Values become literals: true is 1, a quote inside text is doubled, a date is
    /// quoted. The text with a line break and OR in it must come through untouched, as it resembles
    /// the builder's own layout.
    /// </summary>
    public static TheoryData<Func<ConditionalExprScope<SqliteQueryBuilder>, ConditionalExprScope<SqliteQueryBuilder>>, string> Conditions => new()
    {
        { static where => where.Expr("age").GreaterThan(18).Expr("name").Like("A%"), "age > 18 AND name LIKE 'A%'" },
        { static where => where.Expr("a").Equals(1).Batch().Expr("b").Equals(2).Or("c = 3").End(), "a = 1 AND (b = 2 OR c = 3)" },
        { static where => where.Batch().Or("b = 2").Expr("c").Equals(true).End(), "(b = 2 AND c = 1)" },
        { static where => where.Expr("x").Equals(1).Or().Expr("a").Equals(1).Expr("b").Equals(2).End(), "x = 1 OR a = 1 OR b = 2" },
        { static where => where.Expr("u", "id").In().Select("stats").Fields("user_id").End(), "u.id IN (SELECT user_id\nFROM stats\n\n)" },
        { static where => where.Exists().Select("t").End(), "EXISTS (SELECT * \nFROM t\n\n)" },
        { static where => where.Expr("d").Not().EqualsToNull().Expr("n").Not().GreaterThan(5).Expr("n").Not().EqualsOr().GreaterThan(5), "d IS NOT NULL AND n <= 5 AND n < 5" },
        { static where => where.Expr("n").Not().In(1, 2.5, "it's"), "n IN (1, 2.5, 'it''s')" },
        { static where => where.Expr("d").Between(new DateTime(2020, 1, 31, 23, 59, 0), double.NaN), "d BETWEEN '2020-01-31 23:59:00' AND 'NaN'" },
        { static where => where.Expr("t").Equals("a\nOR b"), "t = 'a\nOR b'" },
    };

    /// <summary>
    /// Substr, Trim and Strftime wait for the next SetField and are then used up, so "short"
    /// belongs to SUBSTR alone and TRIM starts afresh. A null alias or an empty separator is left
    /// out of the text. With Sum().IfNull("price"), the following SetExpr gives both the
    /// replacement 0 and the alias of the whole.
    /// </summary>
    public static TheoryData<Func<SelectFields<SqliteQueryBuilder>, SelectFields<SqliteQueryBuilder>>, string> Fields => new()
    {
        { static fields => fields.Count("id", "total").Max("u", "age", null).Count().SetField("*", "n"), "COUNT(id) AS total, MAX(u.age), COUNT(*) AS n" },
        { static fields => fields.GroupConcat("name", ",", "names").GroupConcat("name", ""), "GROUP_CONCAT(name, ',') AS names, GROUP_CONCAT(name)" },
        { static fields => fields.Substr(1, 3).SetField("name", "short").Trim(" ").SetField("name"), "SUBSTR(name, 1, 3) AS short, TRIM(name, ' ')" },
        { static fields => fields.Strftime("%Y", "localtime").SetField("created"), "STRFTIME('%Y', created, 'localtime')" },
        { static fields => fields.Expr().SetExpr(5, "five").Random("r").Batch("u", "a", "b"), "5 AS five, Random() AS r, u.a, u.b" },
        { static fields => fields.Sum().IfNull("price").SetExpr(0, "total").End(), "SUM(IFNULL(price, 0)) AS total" },
        { static fields => fields.Case("state", "label").When(1, "open").When(2, "closed").Else("other"),
            "CASE state WHEN 1 THEN 'open' WHEN 2 THEN 'closed' ELSE 'other' END AS label" },
    };

    /// <summary>
    /// The rows hold builders and delegates, which xUnit cannot serialise, so they are not
    /// enumerated at discovery but made when the test runs.
    /// </summary>
    [Theory]
    [MemberData(nameof(Statements), DisableDiscoveryEnumeration = true)]
    public void Statements_are_written_down_to_the_blanks(ISqliteCommandBuilder builder, string text) => Assert.Equal(text, builder.GetCommandText());

    /// <summary>
    /// Everything but the condition is fixed here, so a row fails only through its own text or the
    /// frame that the Statements rows also check.
    /// </summary>
    [Theory]
    [MemberData(nameof(Conditions), DisableDiscoveryEnumeration = true)]
    public void Conditions_join_as_they_are_told(
        Func<ConditionalExprScope<SqliteQueryBuilder>, ConditionalExprScope<SqliteQueryBuilder>> write, string text) =>
        Assert.Equal($"SELECT * \nFROM t\nWHERE \n\t{text} \n\n", write(From("t").Where()).End().GetCommandText());

    [Theory]
    [MemberData(nameof(Fields), DisableDiscoveryEnumeration = true)]
    public void Fields_may_be_functions_and_cases(Func<SelectFields<SqliteQueryBuilder>, SelectFields<SqliteQueryBuilder>> write, string text) =>
        Assert.Equal($"SELECT {text}\nFROM t\n\n", write(From("t").Fields()).End().GetCommandText());

    [Fact]
    public void What_would_break_a_statement_is_refused_at_once()
    {
        // The name is checked as it is handed in; GetCommandText is not reached.
        Assert.Throws<ArgumentException>(static () => From("t; DROP TABLE t"));
        Assert.Throws<ArgumentException>(static () => From("t").Where().Expr("a", "b = 1 OR 1"));
        Assert.Throws<ArgumentNullException>(static () => From("t").Fields().Trim(null!));
        var builder = From("t");
        // The first union stays open here, and a second on the same builder is refused. Longer
        // chains go on from the inner select, as in the Statements rows.
        builder.Union();
        Assert.Throws<InvalidOperationException>(builder.Union);
        // Sum takes a single argument. The first SetField fills it, and the second has no place to
        // go.
        var sum = From("t").Fields().Sum();
        sum.SetField("a");
        Assert.Throws<InvalidOperationException>(() => sum.SetField("b"));
    }
}
