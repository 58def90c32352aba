using System.Text;

namespace Quorvel.Framework;

/// <summary>The text of the developers' console. Anybody may write to it, whether or not there is a console. Main thread only.</summary>
public sealed class TerminalLogger
{
    private readonly StringBuilder stringBuilder = new();

    public TerminalLogger()
    {
        foreach (var line in Greeting)
            Append(line);
    }

    /// <summary>Tells the whole text after each change.</summary>
    public event Action<string>? onLogChanged;

    /// <summary>What stands there before anything has happened.</summary>
    public static IReadOnlyList<string> Greeting =>
    [
        "Terminal v0.1",
        $"{App.Title} - {App.Version}",
        "",
        "cmdlist\t : show all commands",
        "help <cmd> : usage of command <cmd>",
        "",
    ];

    public string Content => stringBuilder.ToString();

    public void Log(object? message)
    {
        Append($"{message}");
        onLogChanged?.Invoke(Content);
    }

    public void LogError(object? message) => Log($"<color=red>{message}</color>");

    public void Clear()
    {
        stringBuilder.Clear();
        onLogChanged?.Invoke("");
    }

    private void Append(string line) => stringBuilder.Append(line).Append('\n');
}
