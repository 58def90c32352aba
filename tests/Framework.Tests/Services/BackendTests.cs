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
    [InlineData("{\"offline\":true}", "stand-in.invalid", true)]
    [InlineData("{\"hosts\":", "stand-in.invalid", true)]
    public void Settings_choose_the_server_and_nonsense_in_them_sends_nothing_anywhere(string? settings, string host, bool offline)
    {
        if (settings != null)
            File.WriteAllText(Path.Combine(folder.Path, "backend.json"), settings);

        var backend = Backend.Open(folder.Path);

        Assert.Equal(host, new Uri(backend.AddressOf("time")).Host);
        Assert.Equal(offline, backend.IsOffline);
    }

    [Fact]
    public void The_stand_in_remembers_and_survives_a_damaged_memory()
    {
        var standIn = new StandInBackend(folder.Path);
        standIn.State.TimeOffset = 5;
        standIn.State.Faults["time"] = StandInFault.Hangs;
        standIn.Save();

        var next = new StandInBackend(folder.Path).State;
        Assert.Equal((5, StandInFault.Hangs), (next.TimeOffset, next.Faults["time"]));

        File.WriteAllText(Assert.Single(Directory.GetFiles(folder.Path)), "{\"timeOffset\":");
        Assert.Equal(0, new StandInBackend(folder.Path).State.TimeOffset);
    }
}
