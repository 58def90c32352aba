using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using Hollowmarch.Engine;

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
        var program = Path.Combine(App.ContentPath, "../src/Desktop/bin/play/hollowmarch");
        var log = Path.Combine(data, "log.txt");
        File.Delete(log);
        using var process = Process.Start(program, ["--data", data]);
        while (!File.Exists(log) || !File.ReadAllText(log).Contains(message))
        {
            if (process.WaitForExit(milliseconds: 1))
                throw new InvalidOperationException($"The program ended before \"{message}\"");
        }
        process.Kill();
        process.WaitForExit();
    }
}
