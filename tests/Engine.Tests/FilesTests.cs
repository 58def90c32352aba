using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class FilesTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("files-");
    private readonly LogCatcher log = new();
    private HeadlessHost host;

    public FilesTests()
    {
        Write("content/Data/camp.json", "{}");
        Write("secret.txt", "secret");
        host = Start();
    }

    public void Dispose()
    {
        host.Dispose();
        log.Dispose();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void Preferences_survive_a_restart()
    {
        Preferences.SetInt("count", 3);
        Preferences.SetFloat("count", float.PositiveInfinity);
        Preferences.SetString("name", "Tansy \"Ö\"\n");
        Preferences.SetInt("gone", 1);
        Preferences.Delete("gone");
        host.Pause(true);
        Restart();
        Assert.Equal(float.PositiveInfinity, Preferences.GetFloat("count"));
        Assert.Equal((0, 7), (Preferences.GetInt("count"), Preferences.GetInt("count", 7)));
        Assert.Equal("Tansy \"Ö\"\n", Preferences.GetString("name"));
        Assert.False(Preferences.Has("gone"));
        Preferences.DeleteAll();
        Preferences.Save();
        Restart();
        Assert.False(Preferences.Has("name"));
    }

    /// <summary>Scanners and backups do that.</summary>
    [Fact]
    public void Preferences_that_another_program_holds_are_waited_for_and_never_lost()
    {
        Preferences.SetInt("count", 3);
        Preferences.Save();
        var holder = new FileStream(Path.Combine(App.PersistentDataPath, "preferences.json"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        Restart();
        Assert.Throws<HostException>(() => Preferences.GetInt("count"));
        using var release = new Timer(_ => holder.Dispose(), null, dueTime: 100, Timeout.Infinite);
        Assert.Equal(3, Preferences.GetInt("count"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{\"Ints\": {\"count\": 3")]
    [InlineData("{\"Ints\": null}")]
    [InlineData("{\"Ints\": {\"count\": \"x\"}, \"Texts\": {\"name\": \"Tansy\"}}")]
    public void Damaged_preferences_are_kept_aside_and_replaced(string content)
    {
        Write("data/preferences.json", content);
        Assert.Equal(5, Preferences.GetInt("count", 5));
        Preferences.SetInt("count", 6);
        Preferences.Save();
        Restart();
        Assert.Equal(6, Preferences.GetInt("count"));
        Assert.Equal(content.Contains("name") ? "Tansy" : "", Preferences.GetString("name"));
        Assert.Equal(content, File.ReadAllText(Path.Combine(folder.FullName, "data/preferences.json.damaged")));
        Assert.Single(log.Entries, entry => entry.Kind == LogKind.Warning);
    }

    [Theory]
    [InlineData("Data/camp", "{}")]
    [InlineData("Data/camp.json", "{}")]
    [InlineData("Data/../Data/camp", "{}")]
    [InlineData("Data/missing", null)]
    [InlineData("", null)]
    [InlineData("../secret.txt", null)]
    [InlineData("../content/../secret", null)]
    [InlineData("/etc/hostname", null)]
    [InlineData("Data/camp\0", null)]
    public void Content_is_read_by_path_and_never_outside_its_folder(string path, string? expected)
    {
        Assert.Equal(expected, Resources.LoadText(path));
        Assert.Equal(expected == null ? 1 : 0, log.Entries.Count);
    }

    [Fact]
    public void Pictures_are_read_from_any_folder()
    {
        Write("content/Art/Jörg%20/leaf.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 3 2"><path d="M0 0h3v2z"/></svg>""");
        var picture = Resources.LoadSprite("Jörg%20@leaf");
        picture.Artwork.ReadAhead();
        Assert.Equal(new Vector2(3, 2), picture.PixelSize);
        Assert.Empty(log.Entries);
    }

    [Fact]
    public void Only_one_copy_has_a_data_folder()
    {
        using (Assert.IsType<DataLock>(DataLock.TryTake(App.PersistentDataPath)))
            Assert.Null(DataLock.TryTake(App.PersistentDataPath));
        // A scanner that reads the file is no second copy.
        var scanner = new FileStream(Path.Combine(App.PersistentDataPath, "running.lock"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        using var release = new Timer(_ => scanner.Dispose(), null, dueTime: 100, Timeout.Infinite);
        using var again = DataLock.TryTake(App.PersistentDataPath);
        Assert.NotNull(again);
    }

    [Fact]
    public void A_data_folder_that_takes_no_files_is_named()
    {
        var folder = Path.Combine(App.PersistentDataPath, "gone");

        Assert.Contains(folder, Assert.Throws<HostException>(() => DataLock.TryTake(folder)).Message);
    }

    [Theory]
    [InlineData("https://example.com/a?b", true)]
    [InlineData("mailto:help@example.com?subject=x", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("calculator", false)]
    public void Only_pages_and_mails_are_opened(string url, bool opens)
    {
        var hasFailed = false;
        App.OpenUrl(url, () => hasFailed = true);
        Assert.Equal(opens, !hasFailed);
        Assert.Equal(opens ? [url] : [], host.OpenedUrls);
    }

    [Fact]
    public void Own_pages_and_folders_are_opened_and_nothing_else_on_this_disk()
    {
        var save = Path.Combine(App.PersistentDataPath, "save");
        File.WriteAllText(save, "");
        Directory.CreateDirectory(Path.Combine(App.ContentPath, "Pages"));
        File.WriteAllText(Path.Combine(App.ContentPath, "Pages", "terms.html"), "");
        File.WriteAllText(Path.Combine(App.ContentPath, "secret.html"), "");

        App.OpenPage("/terms");
        App.ShowFile(save);
        App.OpenPage("/../secret");
        App.ShowFile("/etc/passwd");

        Assert.Equal([Path.Combine(App.ContentPath, "Pages", "terms.html"), App.PersistentDataPath],
            host.OpenedUrls.Select(static url => new Uri(url).LocalPath));
    }

    [Fact]
    public void Templates_build_before_anything_wakes()
    {
        Templates.Register("Views/Tile", root =>
        {
            root.Add<Probe>(probe => probe.Act = call => Assert.NotNull(root.Find("icon")));
            _ = new SceneObject("icon", root);
        });
        var instance = Templates.Load("Views/Tile")!.Instantiate();
        Assert.Equal(("Tile", 2), (instance.Name, instance.Need<Probe>().Calls.Count));
        Assert.Empty(Templates.Load("Views/Tile")!.Instantiate(active: false).Need<Probe>().Calls);
        Assert.Null(Templates.Load("Views/Missing"));
        Assert.Equal("No template \"Views/Missing\"", Assert.Single(log.Entries).Text);
    }

    /// <summary>The folders are given as a shell completes them.</summary>
    private HeadlessHost Start() => new(options: new AppOptions("test")
    {
        ContentPath = Path.GetRelativePath(Environment.CurrentDirectory, folder.FullName) + "/content/",
        DataPath = Path.Combine(folder.FullName, "data/"),
    });

    private void Restart()
    {
        host.Dispose();
        host = Start();
    }

    private void Write(string path, string text)
    {
        var full = Path.Combine(folder.FullName, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
    }
}
