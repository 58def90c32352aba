using System.Security.Cryptography;
using Quorvel.Framework;
using Quorvel.Framework.Analytics;
using Xunit;

namespace Hollowmarch.Framework.Tests;

/// <summary>The game dies while it tells what happens. What it had told before is neither lost nor told twice.</summary>
public sealed class KilledWhileSendingTests
{
    private const string Safe = "safe ";

    /// <summary>More of them find rarer moments.</summary>
    private static readonly int Kills = int.Parse(System.Environment.GetEnvironmentVariable("ANALYTICS_KILLS") ?? "8");

    [Fact]
    public async Task Every_run_arrives_in_order_without_a_gap_and_once()
    {
        var folders = Enumerable.Range(0, 4).Select(static _ => Directory.CreateTempSubdirectory("killed-").FullName).ToArray();
        // What was on the disk or had arrived, by the runs of the children.
        var safe = new Dictionary<string, int>();
        await Task.WhenAll(folders.Select(async (folder, number) =>
        {
            var random = new Random(number);
            for (var kill = 0; kill < Kills / folders.Length; kill++)
            {
                var lines = random.Next(1, 60);
                await KilledChild.Run(nameof(Track_until_killed), folder, line =>
                {
                    if (line.StartsWith(Safe) && line[Safe.Length..].Split(' ') is [var run, var count])
                    {
                        lock (safe)
                            safe[run] = int.Parse(count);
                    }
                    return line.StartsWith("tracked") && --lines == 0;
                });
            }
        }));

        var arrived = new Dictionary<string, int>();
        foreach (var folder in folders)
        {
            using (var last = new AnalyticsHost(folder))
            {
                AnalyticsHost.Collector.Fault = StandInFault.None;
                QVA.TrackEvent("end", null);
                last.RunUntilAllIsSent();
            }
            foreach (var run in AnalyticsHost.Arrived(folder).Where(static told => (string?)told["d"]!["ev"] == "count").GroupBy(static told => (string)told["p"]!["run"]!))
            {
                var numbers = run.Select(static told => (int)told["p"]!["n"]!).ToArray();
                Assert.Equal(Enumerable.Range(1, numbers.Length), numbers);
                arrived[run.Key] = numbers.Length;
            }
            Directory.Delete(folder, recursive: true);
        }
        Assert.All(safe, run => Assert.InRange(arrived.GetValueOrDefault(run.Key), run.Value, int.MaxValue));
    }

    /// <summary>The child. It is started by the test above and ends only by force.</summary>
    [Fact(Explicit = true)]
    public void Track_until_killed()
    {
        using var analytics = new AnalyticsHost(KilledChild.DataPath);
        var (run, random) = (Guid.NewGuid().ToString("N"), new Random());
        AnalyticsHost.Collector.Fault = random.Next(2) == 0 ? StandInFault.None : StandInFault.Unreachable;
        for (var n = 1; ; n++)
        {
            AnalyticsHost.Service.TrackEvent("count", new Dictionary<string, object?> { ["run"] = run, ["n"] = n });
            Console.WriteLine($"tracked {n}");
            if (n % 10 == 0)
            {
                analytics.Host.Await(() => !QVA.HasPendingEvents() || IsOnDisk($"\"run\":\"{run}\",\"n\":\"{n}\""));
                Console.WriteLine($"{Safe}{run} {n}");
            }
            for (var frames = random.Next(4); frames > 0; frames--)
                analytics.Host.Step();
        }
    }

    private static bool IsOnDisk(string text)
    {
        using var reader = new EncryptedLocalReader(AnalyticsFiles.PathOf("quorvel_analytics_buffer"), AnalyticsFiles.CreateCipher());
        while (true)
        {
            try
            {
                if (reader.ReadLine() is not { } line)
                    return false;
                if (line.Contains(text))
                    return true;
            }
            catch (Exception exception) when (exception is FormatException or CryptographicException)
            {
                // The line is being written or covered at this moment, or an earlier kill has cut it.
            }
        }
    }
}
