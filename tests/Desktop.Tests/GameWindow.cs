using System.Diagnostics;
using Hollowmarch.Engine;

namespace Hollowmarch.Desktop.Tests;

/// <summary>The game as a player starts it: the program in its window, moved by the mouse.</summary>
internal sealed class GameWindow : IDisposable
{
    private const string InCamp = "Game state: Stage";

    private readonly Display display;
    private readonly Process process;
    private readonly string log;
    private string window = "";

    public GameWindow(Display display, string data, string options = "")
    {
        this.display = display;
        log = Path.Combine(data, "log.txt");
        File.Delete(log);
        process = display.Start(Environment.GetEnvironmentVariable("HOLLOWMARCH_GAME") ?? Path.Combine(AppContext.BaseDirectory, "hollowmarch"), $"--data {data} {options}");
        process.BeginOutputReadLine();
        Until(() => Log.Contains("First frame"), "the first frame");
    }

    public int Width { get; private set; }

    public int Height { get; private set; }

    private string Log => File.Exists(log) ? File.ReadAllText(log) : "";

    /// <summary>No stage is being built yet, so whatever is seen is the splash.</summary>
    public bool IsStarting => !Log.Contains("Game state");

    private bool IsLoading => !Log.Contains(InCamp);

    /// <summary>What a new player does first. The game's twin without a window knows where the button is.</summary>
    public void AcceptTerms()
    {
        Find();
        var button = CampPlan.FindAccept(Width, Height);
        Until(() =>
        {
            Click(button);
            return !IsLoading;
        }, "the camp after the terms");
    }

    /// <summary>From then on the mouse can play.</summary>
    public void EnterCamp()
    {
        Until(() => !IsLoading, "the camp");
        Find();
    }

    private void Find()
    {
        window = display.Do($"search --onlyvisible --name ^Hollowmarch$");
        var facts = display.Do($"getwindowgeometry --shell {window}").Split('\n')
            .Select(static line => line.Split('=')).ToDictionary(static line => line[0], static line => int.Parse(line[1]));
        (Width, Height) = (facts["WIDTH"], facts["HEIGHT"]);
    }

    /// <summary>Drags from one point to another; both as parts of the window, from its lower left corner.</summary>
    public void Drag(Vector2 from, Vector2 to)
    {
        var ((x, y), (halfX, halfY), (endX, endY)) = (Pixel(from), Pixel((from + to) / 2), Pixel(to));
        display.Do(
            $"mousemove --window {window} {x} {y} mousedown 1 mousemove --window {window} {halfX} {halfY} mousemove --window {window} {endX} {endY} mouseup 1");
    }

    /// <summary>Comes from outside, presses before the program has seen it come, and lets go outside.</summary>
    public void DragOut(Vector2 from)
    {
        var (x, y) = Pixel(from);
        display.Do($"mousemove 0 0 sleep 0.1");
        display.HoldBack(process, () => display.Do($"mousemove --window {window} {x} {y} mousedown 1"));
        display.Do($"sleep 0.1 mousemove 0 0 mouseup 1");
    }

    /// <summary>Clicks faster than the window manager, which sees each press before the program does.</summary>
    public void ClickAhead(Vector2 point) => display.HoldBack(display.Manager, () => Click(point));

    public void Click(Vector2 point)
    {
        var (x, y) = Pixel(point);
        display.Do($"mousemove --window {window} {x} {y} click 1");
    }

    public bool IsVisible => display.Do($"search --onlyvisible --name ^Hollowmarch$") != "";

    public void Minimise() => display.Do($"windowminimize {window}");

    public void Restore() => display.Do($"windowactivate --sync {window}");

    /// <summary>Closes the window and gives the program's answer.</summary>
    public int Close()
    {
        // A busy window manager may miss the keys, as the window has only just become the active one.
        Until(() =>
        {
            display.Do($"windowactivate {window} key alt+F4");
            return process.WaitForExit(TimeSpan.FromSeconds(5));
        }, "the end of the program");
        return process.ExitCode;
    }

    /// <summary>As the system does when the session ends.</summary>
    public void AskToEnd() => display.Signal(process, "TERM");

    public void WaitForEnd() => Until(() => process.HasExited, "the end of the program");

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }

    private void Until(Func<bool> condition, string what) => Patience.Until(() =>
        condition() || (process.HasExited ? throw new InvalidOperationException($"The game ended before {what}:\n{Log}") : false), what);

    private (int X, int Y) Pixel(Vector2 point) => ((int)(point.x * Width), (int)((1 - point.y) * Height));
}
