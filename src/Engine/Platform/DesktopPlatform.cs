using System.ComponentModel;
using System.Diagnostics;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

internal sealed unsafe class DesktopPlatform : IPlatform
{
    /// <summary>What ends later was a browser, whose own troubles say nothing of the page.</summary>
    private static readonly TimeSpan SearchTime = TimeSpan.FromSeconds(10);

    private float batteryLevel;
    private double nextLookAtBattery;

    public DeviceFacts Device { get; set; } = new();

    public string? Clipboard => SDL_GetClipboardText() is { Length: > 0 } text ? text : null;

    public NetworkState Network => NetworkWatch.State;

    public Gyroscope Gyroscope { get; } = new DesktopGyroscope();

    /// <summary>Some batteries take longer to answer than a frame lasts, so they are asked once a minute.</summary>
    public float BatteryLevel
    {
        get
        {
            if (Time.UnscaledNow < nextLookAtBattery)
                return batteryLevel;
            nextLookAtBattery = Time.UnscaledNow + 60;
            int percent;
            SDL_GetPowerInfo(null, &percent);
            return batteryLevel = percent < 0 ? 1 : percent / 100f;
        }
    }

    public bool SetClipboard(string text)
    {
        if (SDL_SetClipboardText(text))
            return true;
        Log.Warning($"The clipboard takes no text: {SDL_GetError()}");
        return false;
    }

    public void OpenUrl(string url, Action? onFailed)
    {
        if (OperatingSystem.IsLinux())
            OpenOnLinux(url, Fail);
        else if (!SDL_OpenURL(OperatingSystem.IsWindows() && new Uri(url) is { IsFile: true } file ? file.LocalPath : url))
            Fail(); // Windows takes an escaped letter like ü for two others

        void Fail()
        {
            Log.Warning($"No program opens \"{url}\"");
            onFailed?.Invoke();
        }
    }

    /// <summary>SDL does not wait for the answer whether there is a program for the address.</summary>
    private static void OpenOnLinux(string url, Action onFailed)
    {
        var search = new Process
        {
            StartInfo = new ProcessStartInfo("/bin/sh", ["-c", "exec xdg-open \"$0\" </dev/null >/dev/null 2>&1", url]),
            EnableRaisingEvents = true,
        };
        var start = Stopwatch.GetTimestamp();
        search.Exited += (_, _) =>
        {
            if (search.ExitCode != 0 && Stopwatch.GetElapsedTime(start) < SearchTime)
                MainThread.Post(onFailed);
            search.Dispose();
        };
        search.Start();
    }

    public void StartAside(IReadOnlyList<string> arguments)
    {
        // With pipes of its own it keeps nobody waiting who reads this program's output to the end.
        var start = new ProcessStartInfo(Environment.ProcessPath!, arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            // The folder in which the player stood may be deleted, or lie on a stick that is to be unplugged.
            WorkingDirectory = App.PersistentDataPath,
        };
        try
        {
            Process.Start(start)?.Dispose();
        }
        catch (Win32Exception exception)
        {
            Log.Warning($"{start.FileName} does not start again: {exception.Message}");
        }
    }
}
