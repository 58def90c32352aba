using System.Diagnostics;
using System.Text.Json;

namespace Hollowmarch.Desktop.Tests;

/// <summary>A session bus of its own, with a real notification service on a display. Nothing disappears by itself.</summary>
internal sealed class NotificationArea : IDisposable
{
    private const string Variable = "DBUS_SESSION_BUS_ADDRESS";

    /// <summary>The same for every session, as a program looks for it only once.</summary>
    private static readonly string Bus = $"unix:path={Path.GetTempPath()}session-{Environment.ProcessId}";

    private readonly string? address = Environment.GetEnvironmentVariable(Variable);
    private readonly Display display;
    private readonly string settings = Path.GetTempFileName();
    private readonly Process bus;
    private readonly Process service;

    public NotificationArea(Display display)
    {
        this.display = display;
        bus = display.Start("dbus-daemon", $"--session --nofork --print-address --address={Bus}");
        // Programs find the session's bus by this variable.
        bus.StandardOutput.ReadLine();
        Environment.SetEnvironmentVariable(Variable, Bus);
        File.WriteAllText(settings, "[urgency_normal]\ntimeout = 0\n");
        service = display.Start("dunst", $"-config {settings}");
        service.BeginOutputReadLine();
        Patience.Until(() => Ask("count displayed") == "0", "the notification service");
    }

    /// <summary>How many can be seen now.</summary>
    public int Shown => int.Parse(Ask("count displayed"));

    /// <summary>Titles and texts of those that have been taken away, the last one first.</summary>
    public IEnumerable<(string Title, string Text)> Gone
    {
        get
        {
            using var history = JsonDocument.Parse(Ask("history"));
            return [.. history.RootElement.GetProperty("data")[0].EnumerateArray().Select(static note => (Read(note, "summary"), Read(note, "body")))];

            static string Read(JsonElement note, string name) => note.GetProperty(name).GetProperty("data").GetString()!;
        }
    }

    /// <summary>Clicks the newest one.</summary>
    public void Click() => Ask("action");

    public void Dispose()
    {
        foreach (var process in (Process[])[service, bus])
        {
            process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
        Environment.SetEnvironmentVariable(Variable, address);
        File.Delete(settings);
    }

    private string Ask(string command)
    {
        using var tool = display.Start("dunstctl", command);
        var answer = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        return answer.Trim();
    }
}
