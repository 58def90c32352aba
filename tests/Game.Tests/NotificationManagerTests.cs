using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class NotificationManagerTests : IDisposable
{
    private readonly GameDriver game = new();

    public void Dispose() => game.Dispose();

    /// <summary>An event of three days, seen so many hours after its start.</summary>
    [Theory]
    [InlineData(-10, "15: 8 h, 16: 10 h, 17: 58 h, 18: 82 h")]
    [InlineData(-1, "16: 1 h, 17: 49 h, 18: 73 h")]
    [InlineData(60, "18: 12 h")]
    [InlineData(73, "")]
    public void A_live_event_calls_for_what_is_still_to_come(int hours, string expected)
    {
        var start = (int)GameServices.TimeService.ServerTime - hours * 3600;
        GameDriver.Contexts.player.CreateEntity().AddGameEvent("event_lantern_night", start, start, start + 72 * 3600);
        game.Host.Pause(true);
        Assert.Equal(expected, string.Join(", ", Reminders.Planned.Where(static reminder => reminder.Id >= 15)
            .Select(static reminder => $"{reminder.Id}: {(reminder.Due - Time.UtcNow).TotalHours:0.#} h")));
    }

    [Fact]
    public void The_player_decides_whether_anything_is_planned()
    {
        game.Host.Pause(true);
        var all = Reminders.Planned.ToList();
        Assert.Equal(("Plenty of energy", new TimeSpan(2, 15, 0)), (all[0].Title, all[0].Due - Time.UtcNow));
        game.Host.Pause(false);

        GameServices.Notification.ChangeNotificationState();
        Assert.Empty(Reminders.Planned);
        game.Restart();
        Assert.True(GameServices.Notification.IsNotificationsDisabled());
        game.Host.Pause(true);
        Assert.Empty(Reminders.Planned);
        game.Host.Pause(false);

        GameServices.Notification.ChangeNotificationState();
        game.Host.Pause(true);
        Assert.Equal(all.Count, Reminders.Planned.Count());
    }
}
