using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using Hollowmarch.Engine;

namespace Hollowmarch.Bench;

/// <summary>From the start of the program that ./play has built to its splash screen, and to the camp. Needs a display (xvfb-run).</summary>
public class StartBenchmarks
{
    private readonly string data = Directory.CreateTempSubdirectory("bench-").FullName;

    [Benchmark]
    public void FirstFrame() => RunUntil("First frame");

    [Benchmark]
    public void Camp() => RunUntil("Game state: Stage");

    [GlobalCleanup]
    public void CleanUp() => Directory.Delete(data, recursive: true);

    private void RunUntil(string message)
    {
        var program = Path.Combine(App.ContentPath, "../src/Desktop/bin/play/hollowmarch");
        using var process = Process.Start(new ProcessStartInfo(program, ["--data", data]) { RedirectStandardOutput = true })!;
        string line;
        do
            line = process.StandardOutput.ReadLine() ?? throw new InvalidOperationException($"The program ended before \"{message}\"");
        while (!line.Contains(message));
        process.Kill();
        process.WaitForExit();
    }
}
