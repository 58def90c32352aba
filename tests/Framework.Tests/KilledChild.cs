using System.Diagnostics;
using Xunit;

namespace Hollowmarch.Framework.Tests;

/// <summary>Runs an explicit test in a process of its own and kills it in the middle, as a crash or a dead battery would.</summary>
internal static class KilledChild
{
    private const string Variable = "KILLED_CHILD_DATA_PATH";

    /// <summary>The folder that the child works in.</summary>
    public static string DataPath => Environment.GetEnvironmentVariable(Variable) ?? throw new InvalidOperationException("only for a test that kills it");

    /// <param name="method">Name of the explicit test, which never ends by itself.</param>
    /// <param name="isEnough">
    /// Hears each line that the child writes; true kills it. What the child had written by then is heard as well.
    /// </param>
    public static async Task Run(string method, string folder, Func<string, bool> isEnough)
    {
        var program = Path.Combine(AppContext.BaseDirectory, typeof(KilledChild).Assembly.GetName().Name!);
        using var child = Process.Start(new ProcessStartInfo(program, ["-noColor", "-explicit", "only", "-method", $"*.{method}"])
        {
            RedirectStandardOutput = true,
            // Measuring its own code for later is wasted on a program that lives for two seconds.
            Environment = { [Variable] = folder, ["DOTNET_TieredPGO"] = "0" },
        })!;
        var (isKilled, text) = (false, "");
        while (await child.StandardOutput.ReadLineAsync() is { } line)
        {
            text += line + '\n';
            if (!isEnough(line) || isKilled)
                continue;
            child.Kill();
            isKilled = true;
        }
        await child.WaitForExitAsync();
        Assert.True(isKilled, $"The child ended by itself:\n{text}");
    }
}
