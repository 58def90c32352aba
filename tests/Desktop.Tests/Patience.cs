using System.Diagnostics;

namespace Hollowmarch.Desktop.Tests;

/// <summary>Waiting for other programs: until something holds, and never for a fixed time.</summary>
internal static class Patience
{
    /// <summary>Far more than a busy machine needs; only a fault waits so long.</summary>
    private static readonly TimeSpan End = TimeSpan.FromSeconds(60);

    public static void Until(Func<bool> condition, string what)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Sleep(5))
        {
            if (watch.Elapsed > End)
                throw new TimeoutException($"Still not there after {End.TotalSeconds} s: {what}");
        }
    }
}
