using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class BackendTests : IDisposable
{
    private readonly TemporaryFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData(null, "stand-in.invalid", false)]
    [InlineData("{\"hosts\":{\"time\":\"https://time.example.com/\"}}", "time.example.com", false)]
    [InlineData("{\"hosts\":null}", "stand-in.invalid", false)]
    [InlineData("{\"offline\":true}", "stand-in.invalid", true)]
    [InlineData("{\"hosts\":", "stand-in.invalid", true)]
    [InlineData("{\"hosts\":{\"time\":\"http://time.example.com/\"}}", "stand-in.invalid", true)]
    [InlineData("{\"hosts\":{\"time\":\"http://127.0.0.1:80/\"}}", "127.0.0.1", false)]
    public void Settings_choose_the_server_and_nonsense_in_them_sends_nothing_anywhere(string? settings, string host, bool offline)
    {
        if (settings != null)
            File.WriteAllText(Path.Combine(folder.Path, "backend.json"), settings);

        using var program = new HeadlessHost();
        var backend = Backend.Open(folder.Path);

        Assert.Equal(host, new Uri(backend.AddressOf("time")).Host);
        Assert.Equal(offline, backend.Network == NetworkState.None);
    }

    [Fact]
    public void The_stand_in_remembers_and_survives_a_damaged_memory()
    {
        var standIn = new StandInBackend(folder.Path);
        standIn.Get<StandInTime>().Offset = 5;
        standIn.Get<StandInTime>().Fault = StandInFault.Hangs;
        standIn.Save();

        var next = new StandInBackend(folder.Path).Get<StandInTime>();
        Assert.Equal((5, StandInFault.Hangs), (next.Offset, next.Fault));

        var file = Assert.Single(Directory.GetFiles(folder.Path));
        File.WriteAllText(file, "{\"time\":");
        standIn = new StandInBackend(folder.Path);
        Assert.Equal(0, standIn.Get<StandInTime>().Offset);
        Assert.Equal("{\"time\":", File.ReadAllText(file + ".damaged"));

        // A disk that refuses costs the memory and not the game.
        Directory.CreateDirectory(file + ".new");
        standIn.Get<StandInTime>().Offset = 6;
        standIn.Save();
        Assert.False(File.Exists(file));
    }

    [Fact]
    public async Task A_fault_can_strike_some_requests_only()
    {
        var backend = new Backend(new BackendSettings(), new StandInBackend(folder.Path));
        var time = backend.StandIn.Get<StandInTime>();
        time.Fault = StandInFault.Refuses;
        time.FaultPath = "/b";
        time.FaultCount = 1;

        var answers = new List<int>();
        foreach (var path in (string[])["/a", "/b", "/b"])
            answers.Add((int)(await backend.Client.GetAsync(backend.AddressOf("time") + path, TestContext.Current.CancellationToken)).StatusCode);

        Assert.Equal([200, 500, 200], answers);
    }

    [Theory]
    [InlineData(null, "")]
    [InlineData("""{ "hosts": { "compliance": "https://privacy.example.com" } }""", "compliance")]
    public void Only_the_keys_of_real_servers_outlive_the_player(string? settings, string kept)
    {
        if (settings != null)
            File.WriteAllText(Path.Combine(folder.Path, "backend.json"), settings);
        var path = Path.Combine(folder.Path, "secrets.json");
        File.WriteAllText(path, """{ "compliance": "the server's own", "analytics key": "00" }""");

        var backend = Backend.Open(folder.Path);
        backend.Forget();
        backend.Secrets.Get("another");

        Assert.Equal(kept, File.Exists(path) ? string.Join(',', QVJson.Parse(File.ReadAllText(path)).Properties().Select(static secret => secret.Name)) : "");
    }

    [Fact]
    public void Secrets_are_made_once_for_the_users_eyes_only_and_a_file_with_a_slip_in_it_is_not_overwritten()
    {
        var path = Path.Combine(folder.Path, "secrets.json");
        var secret = new Secrets(folder.Path).Get("a", 12, Secrets.LowerCase);
        Assert.Matches("^[a-z0-9]{12}$", secret);
        Assert.Equal(secret, new Secrets(folder.Path).Get("a"));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(path));

        File.WriteAllText(path, "{\"a\": \"the server's own\",, }");
        var withSlip = new Secrets(folder.Path);
        Assert.Equal(withSlip.Get("a"), withSlip.Get("a"));
        Assert.Contains("the server's own", File.ReadAllText(path));
    }
}
