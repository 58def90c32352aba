using System.Diagnostics;
using System.Text.Json;

namespace Hollowmarch.Desktop.Tests;

/// <summary>A session bus of its own, with a real notification service on a display. Nothing disappears by itself.</summary>
internal sealed class NotificationArea : IDisposable
{
    private const string Variable = "DBUS_SESSION_BUS_ADDRESS";

    /// <summary>The same for every session, as a program looks for it only once.</summary>
    private static readonly string Bus = $"unix:path={Path.GetTempPath()}session-{Environment.ProcessId}";

    /// <summary>The bus starts no services by itself: whoever asks too early would bring a second one, which shows nothing.</summary>
    private static readonly string BusSettings = $"""
        <busconfig>
          <type>session</type>
          <listen>{Bus}</listen>
          <policy context="default">
            <allow send_destination="*"/>
            <allow receive_sender="*"/>
            <allow own="*"/>
          </policy>
        </busconfig>
        """;

    private readonly string? address = Environment.GetEnvironmentVariable(Variable);
    private readonly Display display;
    private readonly Process bus;
    private readonly Process service;

    public NotificationArea(Display display)
    {
        this.display = display;
        var (busSettings, settings) = (Path.Combine(display.Settings, "bus.conf"), Path.Combine(display.Settings, "dunstrc"));
        File.WriteAllText(busSettings, BusSettings);
        File.WriteAllText(settings, "[urgency_normal]\ntimeout = 0\n");
        bus = display.Start("dbus-daemon", $"--config-file={busSettings} --nofork --print-address");
        // Programs find the session's bus by this variable.
        bus.StandardOutput.ReadLine();
        Environment.SetEnvironmentVariable(Variable, Bus);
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
    }

    private string Ask(string command)
    {
        using var tool = display.Start("dunstctl", command);
        var answer = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        return answer.Trim();
    }
}
