using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class VersionTrackerTests
{
    [Fact]
    public void A_new_version_is_recorded_once_and_runs_its_migrator()
    {
        var folder = Directory.CreateTempSubdirectory("versions-").FullName;
        var migrator = new Migrator();

        Assert.Equal(["INSTALL 0.0.0 1.0"], Start(folder, "1.0", migrator));
        Assert.Equal(["INSTALL 0.0.0 1.0"], Start(folder, "1.0", migrator));
        Assert.Empty(migrator.Steps);
        Assert.Equal(["INSTALL 0.0.0 1.0", "UPDATE 1.0 2.0"], Start(folder, "2.0", migrator));
        Assert.Equal(["Migrate", "Rollback", "Destroy"], migrator.Steps);

        Directory.Delete(folder, recursive: true);
    }

    private static IEnumerable<string> Start(string folder, string version, IVersionChangeMigrator migrator)
    {
        using var framework = new FrameworkHost(folder);
        ContextBuilder.Create().BeginContext("ctx/coreapp")
            .PutData("versiontrackingenabled", "true")
            .PutData("versionchangemigratormap", new[] { migrator })
            .PutData("bundleversion", version);
        FrameworkHost.Start();
        framework.Host.Run(0.1f);
        Assert.True(QVApp.Initialized);
        return [.. QVAppVersionTracker.TrackData!.VersionChangeHistory.Select(static change => $"{change.Action} {change.FromVersion} {change.ToVersion}")];
    }

    private sealed class Migrator() : AbstractVersionChangeMigrator("1.0", "2.0")
    {
        public List<string> Steps { get; } = [];

        public override bool Migrate()
        {
            Steps.Add("Migrate");
            throw new InvalidDataException();
        }

        public override void Rollback() => Steps.Add("Rollback");

        public override void Destroy() => Steps.Add("Destroy");
    }
}
