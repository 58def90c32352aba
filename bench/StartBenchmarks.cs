using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;

namespace Hollowmarch.Bench;

/// <summary>From the start of the program that ./play has built to its splash screen, and to the camp. Needs a display (xvfb-run).</summary>
public class StartBenchmarks
{
    private readonly string data = Directory.CreateTempSubdirectory("bench-").FullName;

    [GlobalSetup]
    public void AcceptTerms()
    {
        using var host = new HeadlessHost(options: new AppOptions("bench") { DataPath = data });
        BenchGame.Prepare();
        Preferences.Save();
    }

    [Benchmark]
    public void FirstFrame() => RunUntil("First frame");

    [Benchmark]
    public void Camp() => RunUntil("Game state: Stage");

    [GlobalCleanup]
    public void CleanUp() => Directory.Delete(data, recursive: true);

    private void RunUntil(string message)
    {
        using var program = new StartedProgram(data);
        program.WaitFor(message);
    }
}

/// <summary>The very first start: to the notice about the terms, and from the press on its button to the camp. Also needs xdotool.</summary>
public class FirstStartBenchmarks
{
    private const int Width = 1000;
    private const int Height = 600;

    private string data = null!;
    private Vector2 button;
    private StartedProgram? program;

    /// <summary>The game's twin without a window knows where the button is.</summary>
    [GlobalSetup(Target = nameof(CampAfterAccept))]
    public void FindButton()
    {
        using var host = new HeadlessHost(Width, Height);
        GameProgram.Start();
        NoticeDialog? notice;
        while ((notice = Scene.Current.FindByName("ComplianceCanvas")?.GetInChildren<NoticeDialog>()) == null)
            host.Step();
        host.Run(seconds: 1);
        var point = notice.acceptButton.Rect.LocalToScreen(Vector2.Zero);
        button = new Vector2(point.x / Screen.Width * Width, (1 - point.y / Screen.Height) * Height);
        GameProgram.Reset();
    }

    [IterationSetup(Target = nameof(Notice))]
    public void Forget()
    {
        data = Directory.CreateTempSubdirectory("bench-").FullName;
        using var host = new HeadlessHost(options: new AppOptions("bench") { DataPath = data });
        Preferences.SetInt("window.width", Width);
        Preferences.SetInt("window.height", Height);
        Preferences.Save();
    }

    [IterationSetup(Target = nameof(CampAfterAccept))]
    public void ForgetAndStart()
    {
        Forget();
        Notice();
    }

    [Benchmark]
    public void Notice()
    {
        program = new StartedProgram(data);
        program.WaitFor("Showing Notice");
        program.WaitFor("First frame");
    }

    [Benchmark]
    public void CampAfterAccept() => program!.WaitFor("Game state: Stage", Press);

    [IterationCleanup]
    public void CleanUp()
    {
        program!.Dispose();
        Directory.Delete(data, recursive: true);
    }

    private void Press()
    {
        using var tool = Process.Start("xdotool", $"search --onlyvisible --name ^Hollowmarch$ mousemove --window %1 {(int)button.x} {(int)button.y} click 1");
        tool.WaitForExit();
    }
}

/// <summary>The program in its window. What it has done stands in its log, which tells more when there is a console.</summary>
internal sealed class StartedProgram : IDisposable
{
    private readonly string log;
    private readonly Process process;

    public StartedProgram(string data)
    {
        log = Path.Combine(data, "log.txt");
        File.Delete(log);
        process = Process.Start(Path.Combine(App.ContentPath, "../src/Desktop/bin/play/hollowmarch"), ["--data", data, "--console"]);
    }

    /// <param name="push">Done again and again while the program has not got there: a button that still slides in takes no click.</param>
    public void WaitFor(string message, Action? push = null)
    {
        while (!File.Exists(log) || !File.ReadAllText(log).Contains(message))
        {
            push?.Invoke();
            if (process.WaitForExit(milliseconds: 1))
                throw new InvalidOperationException($"The program ended before \"{message}\"");
        }
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }
}
