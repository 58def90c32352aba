using System.Diagnostics;

namespace Hollowmarch.Desktop.Tests;

/// <summary>Waiting for other programs: until something holds, and never for a fixed time.</summary>
internal static class Patience
{
    /// <summary>Far more than a busy machine needs; only a fault waits so long.</summary>
    private static readonly TimeSpan End = TimeSpan.FromSeconds(60);

    public static void Until(Func<bool> condition, string what) => Until(() => condition() ? null : what);

    /// <param name="findMissing">Names what is still not there, or nothing.</param>
    public static void Until(Func<string?> findMissing)
    {
        for (var watch = Stopwatch.StartNew(); findMissing() is { } what; Thread.Sleep(5))
        {
            if (watch.Elapsed > End)
                throw new TimeoutException($"Still not there after {End.TotalSeconds} s: {what}");
        }
    }
}
