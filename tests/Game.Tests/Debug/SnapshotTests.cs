using System.Text;
using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class SnapshotTests
{
    [Fact]
    public void A_snapshot_tells_all_but_secrets()
    {
        using var game = new GameDriver(hasConsole: true);
        var secret = Backend.Current.Secrets.Get(Secrets.Compliance);
        Log.Info($"signed with {secret}");
        GameServices.Data.SaveAll();
        Terminal.Instance.Execute("snapshot");
        var parts = Read(Snapshots(game).Single());

        Assert.Equal(["AppSnapshot", "DatabaseSnapshot", "EntitySnapshot", "SSSnapshot", "LogSnapshot"], parts.Keys.Select(static key => key.TrimEnd("0123456789".ToCharArray())));
        var texts = parts.Values.Select(Encoding.UTF8.GetString).ToArray();
        Assert.Equal("Version: 1.0.0 | Build Number: 10000", texts[0]);
        Assert.Contains("\"player_data\":", texts[1]);
        Assert.Contains("\"Id\":{\"value\":\"campfire_1\"}", texts[2]);
        Assert.StartsWith("\uFFFDPNG", texts[3]);
        Assert.Contains("[Log] | signed with *** | \n", texts[4]);
        Assert.All(texts, text => Assert.DoesNotContain(secret, text));
    }

    [Fact]
    public void The_next_snapshot_replaces_the_last_one_and_no_other_file()
    {
        using var game = new GameDriver(hasConsole: true);
        Snapshot.Instance.AddSnapshot(new Broken());
        Snapshot.Instance.Take();
        var first = Snapshots(game).Single();
        game.Step();
        Snapshot.Instance.Take();
        var second = Snapshots(game).Single();
        Assert.NotEqual(first, second);
        Assert.Equal(5, Read(second).Count);
        Assert.Contains(second, Terminal.Logger.Content);

        var precious = Path.Combine(game.DataFolder, "precious");
        File.WriteAllText(precious, "mine");
        Preferences.SetString("last_snapshot_path", precious);
        game.Step();
        Snapshot.Instance.Take();
        Assert.True(File.Exists(precious));
    }

    [Fact]
    public void An_error_offers_a_snapshot()
    {
        using var game = new GameDriver(hasConsole: true);
        Log.Exception(new InvalidOperationException("Oops"));
        game.Run(0.1f);
        game.Press("Take snapshot");
        Assert.Contains("Oops", Encoding.UTF8.GetString(Read(Snapshots(game).Single()).Values.Last()));
        Assert.Throws<InvalidOperationException>(() => game.Press("Take snapshot"));
    }

    private static string[] Snapshots(GameDriver game) => Directory.GetFiles(game.DataFolder, "Snapshot*");

    private static OrderedDictionary<string, byte[]> Read(string path)
    {
        var parts = QVJson.Deserialize<OrderedDictionary<string, byte[]>>(StringUtils.DecompressGZIP(Convert.ToBase64String(File.ReadAllBytes(path))))!;
        foreach (var key in parts.Keys.ToArray())
            parts[key] = Unpack(parts[key]);
        return parts;
    }

    private static byte[] Unpack(byte[] packed)
    {
        using var gzip = new System.IO.Compression.GZipStream(new MemoryStream(packed, 4, packed.Length - 4), System.IO.Compression.CompressionMode.Decompress);
        using var bytes = new MemoryStream();
        gzip.CopyTo(bytes);
        Assert.Equal(bytes.Length, BitConverter.ToInt32(packed));
        return bytes.ToArray();
    }

    private sealed class Broken : ISnapshot
    {
        public byte[] Take() => throw new InvalidOperationException("Broken");
    }
}
