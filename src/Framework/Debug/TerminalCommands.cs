namespace Quorvel.Framework;

/// <summary>What every console can do.</summary>
public static class TerminalCommands
{
    /// <summary>The speed of the game's time; it cannot run backwards.</summary>
    [TerminalProperty("timescale")]
    public static float TimeScale
    {
        get => Time.Scale;
        set => Time.Scale = MathF.Max(0, value);
    }

    [TerminalCommand("close", "Closes terminal")]
    public static void Close() => Terminal.Instance.Toggle();

    [TerminalCommand("help")]
    public static void Help(string cmd) => Terminal.Logger.Log(Terminal.Instance.GetHelp(cmd));

    [TerminalCommand("cmdlist", "Shows all commands")]
    public static void ListCommands()
    {
        foreach (var line in Terminal.Instance.List())
            Terminal.Logger.Log(line);
    }

    [TerminalCommand("clear_command_history")]
    public static void ClearCommandHistory() => Terminal.Instance.ClearHistory();

    [TerminalCommand("clear")]
    public static void Clear() => Terminal.Logger.Clear();
}
