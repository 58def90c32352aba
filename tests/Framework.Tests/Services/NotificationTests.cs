/*
 * Covers notifications from their definition to the reminder that the engine plans. A notification
 * is added under an id, Notify fills in its text and plans it, and the tests read the result from
 * Reminders.Planned. The second test does the same through the service locator without any
 * settings.
 */
using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class NotificationTests : IDisposable
{
    private readonly FrameworkHost framework = new();

    public void Dispose() => framework.Dispose();

    [Fact]
    public void A_notification_follows_the_options_closest_to_it()
    {
        var notification = new Notification(Named("default"));
        notification.Add(5, "Hello", "{name} and {NAME}", 1500, Named("own"));
        notification.Add(6, "Hello", "{name}", -1);

        // The key "Name" fills {name} but leaves {NAME} as it is. Options given to Add win over
        // those of the constructor.
        Assert.Equal("own and {NAME}", Notify(5));
        Assert.Equal("given and {NAME}", Notify(5, Named("given")));
        // 1500 is in milliseconds. Single also shows that the second Notify(5) has replaced the
        // first reminder instead of adding one.
        Assert.Equal(Time.UtcNow.AddSeconds(1.5), Reminders.Planned.Single().Due);
        Assert.Equal("default", Notify(6));
        // A negative delay is due at once.
        Assert.Equal(Time.UtcNow, Reminders.Planned.Last().Due);
        Assert.Throws<ArgumentException>(() => notification.Add(5, "", "", 0));

        notification.Cancel(5);
        notification.Remove(6);
        // Cancel takes back the planned reminder, while Remove only forgets the definition:
        // reminder 6 stays planned, yet Notify(6) throws.
        Assert.Equal(6, Assert.Single(Reminders.Planned).Id);
        Assert.Throws<ArgumentException>(() => notification.Notify(6));

        static NotificationOptions Named(string name) => new() { replacementParameters = new Dictionary<string, string> { ["Name"] = name } };

        string Notify(int id, NotificationOptions? options = null)
        {
            notification.Notify(id, options);
            return Reminders.Planned.Single(reminder => reminder.Id == id).Text;
        }
    }

    [Fact]
    public void Without_its_settings_the_service_only_warns()
    {
        ServiceLocator.Instance.LoadServices(new() { [typeof(INotification)] = new NotificationProvider() });
        var service = ServiceLocator.Instance.GetService<INotification>();
        service.Add(1, "", "", 0);
        service.Notify(1);
        Assert.False(service.HasNotificationWithId(1));
        Assert.Empty(Reminders.Planned);
        Assert.Contains(framework.Lines, static line => line.Contains("Please check your configuration"));
    }
}
