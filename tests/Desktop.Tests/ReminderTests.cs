using Hollowmarch.Engine;
using Hollowmarch.Game.Tests;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Desktop.Tests;

/// <summary>What the desktop shows while the game is away.</summary>
public sealed class ReminderTests : IDisposable
{
    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    private readonly string folder = Directory.CreateTempSubdirectory("reminders-").FullName;
    private readonly Display display = new(600, 1000);
    private NotificationArea area;

    public ReminderTests() => area = new NotificationArea(display);

    public void Dispose()
    {
        area.Dispose();
        display.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_reminder_appears_in_its_minute_and_stays_until_the_player_leaves_again()
    {
        using var game = new GameDriver();
        ConfigManager.GetConfigEntities(ConfigMatcher.LocalNotificationConfig)[0].ReplaceLocalNotificationConfig("The chest is open", "Gifts & <honey>", [0, 0, 2, 0]);
        var clock = new HandClock(Time.UtcNow);
        game.Host.Quit();

        var keeper = ReminderKeeper.Run(new AppOptions("hollowmarch") { DataPath = game.DataFolder }, static () => { }, clock);
        foreach (var wait in (TimeSpan[])[60 * Second, 59 * Second])
        {
            Patience.Until(() => clock.IsAwaited, "the keeper's sleep");
            clock.Advance(wait);
        }
        Patience.Until(() => clock.IsAwaited, "the keeper's sleep in the last second");
        Assert.Equal(0, area.Shown);
        clock.Advance(Second);
        Patience.Until(() => area.Shown == 1, "the reminder");

        game.Restart(crash: true);
        Assert.Equal((1, false), (area.Shown, keeper.IsCompleted));
        game.Host.Pause(true);
        Patience.Until(() => area.Shown == 0 && keeper.IsCompletedSuccessfully, "the empty desktop");
        Assert.Equal(("The chest is open", "Gifts & <honey>"), Assert.Single(area.Gone));
    }

    [Fact]
    public void The_next_login_brings_what_was_missed_and_nothing_twice()
    {
        using var game = new GameDriver();
        var configs = ConfigManager.GetConfigEntities(ConfigMatcher.LocalNotificationConfig);
        configs[0].ReplaceLocalNotificationConfig("Shown", "", [0, 0, 0, 0]);
        configs[1].ReplaceLocalNotificationConfig("Missed", "", [0, 1, 0, 0]);
        var clock = new HandClock(Time.UtcNow);
        game.Host.Quit();
        var options = new AppOptions("hollowmarch") { DataPath = game.DataFolder };
        var keeper = ReminderKeeper.Run(options, static () => { }, clock);
        Patience.Until(() => area.Shown == 1 && clock.IsAwaited, "the first reminder");

        area.Dispose();
        Patience.Until(() => keeper.IsCompleted, "the end of the session");
        area = new NotificationArea(display);
        clock.Advance(TimeSpan.FromHours(2));
        _ = ReminderKeeper.Run(options, static () => { }, clock);
        Patience.Until(() => area.Shown == 1 && clock.IsAwaited, "the missed reminder");

        game.Restart(crash: true);
        game.Host.Pause(true);
        Patience.Until(() => area.Shown == 0, "the empty desktop");
        Assert.Equal("Missed", Assert.Single(area.Gone).Title);
    }

    [Fact]
    public void Whoever_plays_is_not_reminded_and_a_computer_that_slept_for_days_brings_one_reminder()
    {
        var options = new AppOptions("hollowmarch") { DataPath = folder };
        var clock = new HandClock(DateTimeOffset.UtcNow);
        using (var program = new HeadlessHost(options: options))
        {
            for (var day = 1; day <= 4; day++)
                Reminders.Plan(new Reminder(day, $"Day {day}", "", clock.GetUtcNow().UtcDateTime.AddDays(day)));
            program.Quit();
        }
        var keeper = ReminderKeeper.Run(options, static () => { }, clock);
        // The end of that block is a crash, which leaves the other reminders.
        using (var program = new HeadlessHost(options: options))
        {
            // Minimised for a moment while the game still loads, so that nothing is planned anew.
            program.Pause(true);
            program.Pause(false);
            GC.Collect(); // comes by itself while somebody plays
            GC.WaitForPendingFinalizers();
            Patience.Until(() => clock.IsAwaited, "the keeper's sleep");
            clock.Advance(TimeSpan.FromDays(1));
            Patience.Until(() => clock.IsAwaited, "the keeper's next sleep");
            Assert.Equal(0, area.Shown);
        }
        clock.Advance(TimeSpan.FromDays(9));
        Patience.Until(() => area.Shown > 0, "a reminder");
        File.Delete(Path.Combine(folder, Reminders.FileName));
        Patience.Until(() => keeper.IsCompleted && area.Shown == 0, "the empty desktop");
        Assert.Equal("Day 4", Assert.Single(area.Gone).Title);
    }

    [Fact]
    public void The_game_reminds_when_it_is_minimised_closed_or_crashed_and_a_click_brings_it_back()
    {
        // A player who has seen the notices of the first start.
        _ = new CampPlan(folder);
        var content = ContentWithAReminderAtOnce();
        var options = $"--content {Path.GetRelativePath(Environment.CurrentDirectory, content)}";
        using (var game = new GameWindow(display, folder, options))
        {
            game.EnterCamp();
            game.Minimise();
            Patience.Until(() => area.Shown == 1, "the reminder of the minimised game");
            Assert.False(game.IsVisible);
            area.Click();
            Patience.Until(() => game.IsVisible, "the game's window");
            Assert.Equal(0, game.Close());
        }
        Patience.Until(() => area.Gone.Count() == 1 && area.Shown == 1, "the reminder of the closed game in place of the former");
        using (var game = new GameWindow(display, folder, options))
            game.EnterCamp();
        // The end of that block has killed the game.
        Assert.Equal(1, area.Shown);
        // The next login begins in another folder.
        Assert.Contains(content, File.ReadAllText(LoginEntry!));
    }

    /// <summary>The game's own content but for one file.</summary>
    private string ContentWithAReminderAtOnce()
    {
        const string changed = "Data/GameData/LocalNotification.json";
        var content = Path.Combine(folder, "content");
        foreach (var file in Directory.EnumerateFiles(Content, "*", SearchOption.AllDirectories).Select(static file => Path.GetRelativePath(Content, file)))
        {
            var copy = Path.Combine(content, file);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            if (file != changed)
                File.CreateSymbolicLink(copy, Path.Combine(Content, file));
        }
        File.WriteAllText(Path.Combine(content, changed), """
            { "now": { "LocalNotificationConfig": { "title": "Tea", "text": "It is on.", "delay": [0, 0, 0, 0] } },
            "later": { "LocalNotificationConfig": { "title": "Tea", "text": "It is cold.", "delay": [1, 0, 0, 0] } } }
            """);
        return content;
    }

    /// <summary>What starts the reminders after a login.</summary>
    private string? LoginEntry =>
        Directory.Exists(display.Settings + "/autostart") ? Directory.EnumerateFiles(display.Settings + "/autostart").SingleOrDefault() : null;

    private static string Content => App.ContentPath;
}
