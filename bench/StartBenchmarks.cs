using System.Diagnostics;
using BenchmarkDotNet.Attributes;

namespace Hollowmarch.Bench;

/// <summary>From starting the program to its first frame in a window. Needs a display (xvfb-run).</summary>
public class StartBenchmarks
{
    private readonly string data = Directory.CreateTempSubdirectory("bench-").FullName;

    [Benchmark]
    public void FirstFrame()
    {
        var program = Path.Combine(AppContext.BaseDirectory, "hollowmarch.dll");
        using var process = Process.Start(new ProcessStartInfo("dotnet", [program, "--data", data]) { RedirectStandardOutput = true })!;
        string line;
        do
            line = process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The program ended before its first frame");
        while (!line.Contains("First frame"));
        process.Kill();
        process.WaitForExit();
    }

    [GlobalCleanup]
    public void CleanUp() => Directory.Delete(data, recursive: true);
}
