using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class TerminalTests : IDisposable
{
    private readonly FrameworkHost framework = new();

    public TerminalTests()
    {
        Tea.Called = null;
        Start();
    }

    public void Dispose() => framework.Dispose();

    [Theory]
    [InlineData("pour red -3 1.5 TRUE", "red -3 1.5 True", "")]
    [InlineData("  pour red 3 1 false ", "red 3 1 False", "")]
    [InlineData("pour red 3 1", null, "Usage: pour <cup:text> <amount:int> <heat:float> <sweet:bool> ")]
    [InlineData("pour  red 3 1 true", null, "Usage: pour <cup:text> <amount:int> <heat:float> <sweet:bool> ")]
    [InlineData("pour red 3.5 1 true", null, "Usage: pour <cup:text> <amount:int> <heat:float> <sweet:bool> ")]
    [InlineData("pour red 3 NaN true", null, "Usage: pour <cup:text> <amount:int> <heat:float> <sweet:bool> ")]
    [InlineData("help pour", null, "pour\nUsage: pour <cup:text> <amount:int> <heat:float> <sweet:bool> \nPours tea")]
    [InlineData("help", null, "Usage: help <cmd:text> ")]
    [InlineData("help mood", null, "mood\nUsage: mood <DayOfWeek>\n")]
    [InlineData("Pour", null, "Cannot find command 'Pour'")]
    [InlineData("mood", null, "mood: Sunday")]
    [InlineData("mood sunday", null, "Wrong type: mood <DayOfWeek>")]
    [InlineData("mood 9", null, "Wrong type: mood <DayOfWeek>")]
    [InlineData("timescale fast", null, "Wrong type: timescale <float>")]
    [InlineData("timescale", null, "timescale: 1")]
    public void A_line_runs_its_command_or_tells_what_it_wants(string line, string? expectedCall, string answer)
    {
        Terminal.Logger.Clear();
        Terminal.Instance.Execute(line);

        Assert.Equal(expectedCall, Tea.Called);
        Assert.Equal($"] {line.Trim()}\n{(answer == "" ? "" : answer + "\n")}", Terminal.Logger.Content);
    }

    [Fact]
    public void Properties_are_set_unless_they_are_fixed()
    {
        Terminal.Instance.Execute("mood Friday");
        Assert.Equal(DayOfWeek.Friday, Tea.Mood);
        Tea.Mood = default;

        Assert.Throws<InvalidOperationException>(static () => Terminal.Instance.Execute("fixed 8"));
    }

    [Fact]
    public void Words_are_completed_by_those_who_know_them()
    {
        var terminal = Terminal.Instance;
        Assert.Equal(["cmdlist", "clear_command_history"], terminal.GetSimilarCommands("c").Where(static id => id is "cmdlist" or "clear_command_history").OrderDescending());
        Assert.Empty(terminal.GetSimilarCommands("POUR"));
        Assert.Equal(["red", "green"], terminal.GetArgumentAutoComplete("pour", 0, "re"));
        Assert.Null(terminal.GetArgumentAutoComplete("pour", 1, ""));
        Assert.Null(terminal.GetArgumentAutoComplete("pour", 9, ""));
        Assert.Equal(["blue"], terminal.GetArgumentAutoComplete("mood", 5, "bl"));
    }

    [Fact]
    public void The_last_twenty_different_lines_are_remembered_over_restarts()
    {
        for (var i = 0; i < 22; i++)
            Terminal.Instance.Execute($"line {i}");
        Terminal.Instance.Execute(" line 5 ");
        Terminal.Instance.Execute("  ");
        Restart();

        var history = Terminal.Instance.GetCommandHistory();
        Assert.Equal(20, history.Count);
        Assert.Equal(["line 5", "line 21"], history.Take(2));
        Assert.Equal("line 2", history[^1]);

        Preferences.SetString("terminal_command_history", "{ broken");
        Restart();
        Assert.Empty(Terminal.Instance.GetCommandHistory());
    }

    private static void Start() => Terminal.Instance.Initialize(typeof(TerminalTests).Assembly);

    private static void Restart()
    {
        PerRun.End();
        Start();
    }
}

/// <summary>What the tests have to command.</summary>
public static class Tea
{
    public static string? Called { get; set; }

    [TerminalProperty("mood")]
    public static DayOfWeek Mood { get; set; }

    [TerminalProperty("fixed")]
    public static int Fixed => 7;

    [TerminalCommand("pour", "Pours tea")]
    public static void Pour(string cup, int amount, float heat, bool sweet) => Called = $"{cup} {amount} {heat} {sweet}";

    [TerminalCommandAutoComplete("pour", "cup")]
    [TerminalCommandAutoComplete("mood")]
    public static IEnumerable<string> Candidates(string text) => new[] { "blue", "red", "green" }.Where(name => name.Contains(text));
}
