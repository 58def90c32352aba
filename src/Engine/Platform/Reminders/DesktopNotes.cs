using System.Security;
using Tmds.DBus.Protocol;

namespace Hollowmarch.Engine;

/// <summary>The notifications of the user's desktop, over the session bus.</summary>
internal sealed class DesktopNotes : IDisposable
{
    private const string Name = "org.freedesktop.Notifications";
    private const string Path = "/org/freedesktop/Notifications";
    private const string Clicked = "default";

    private readonly DBusConnection connection;
    private readonly string program;
    private readonly Lock turn = new();

    /// <summary>The desktop's own number for each reminder that can be seen.</summary>
    private readonly Dictionary<int, uint> shown = [];
    private TaskCompletionSource? allClosed;
    private bool readsMarkup;

    private DesktopNotes(DBusConnection connection, string program) => (this.connection, this.program) = (connection, program);

    /// <summary>Done when the player or the desktop has closed the last one.</summary>
    public Task WaitUntilAllAreClosed()
    {
        lock (turn)
            return shown.Count == 0 ? Task.CompletedTask : (allClosed = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously)).Task;
    }

    /// <summary>Says something at once, where no window can.</summary>
    public static void Tell(string program, string text)
    {
        try
        {
            using var notes = Connect(program, static () => { }, static () => { }).GetAwaiter().GetResult();
            notes.Show(new Reminder(0, program, text, DateTime.UtcNow)).Wait();
        }
        catch (Exception exception) when (exception is DBusExceptionBase or InvalidOperationException or AggregateException)
        {
            // Then only the log has it.
        }
    }

    /// <param name="clicked">The player has clicked one.</param>
    /// <param name="gone">The session has ended.</param>
    public static async Task<DesktopNotes> Connect(string program, Action clicked, Action gone)
    {
        var address = DBusAddress.Session ?? throw new InvalidOperationException("There is no desktop that could show reminders");
        var connection = new DBusConnection(address);
        var notes = new DesktopNotes(connection, program);
        await connection.ConnectAsync().ConfigureAwait(false);
        _ = connection.DisconnectedAsync().ContinueWith(_ => gone(), TaskScheduler.Default);
        await notes.Listen("NotificationClosed", static (message, _) => (message.GetBodyReader().ReadUInt32(), ""), (id, _) => notes.Forget(id)).ConfigureAwait(false);
        await notes.Listen("ActionInvoked", ReadAction, (id, action) =>
        {
            if (action == Clicked && notes.IsOwn(id))
                clicked();
        }).ConfigureAwait(false);
        var abilities = await connection.CallMethodAsync(notes.Call("GetCapabilities"), static (message, _) => message.GetBodyReader().ReadArrayOfString()).ConfigureAwait(false);
        notes.readsMarkup = abilities.Contains("body-markup");
        return notes;
    }

    public async Task Show(Reminder reminder)
    {
        uint former;
        lock (turn)
            former = shown.GetValueOrDefault(reminder.Id);
        var id = await connection.CallMethodAsync(Write(reminder, former), static (message, _) => message.GetBodyReader().ReadUInt32()).ConfigureAwait(false);
        lock (turn)
            shown[reminder.Id] = id;
    }

    public async Task CloseAll()
    {
        uint[] all;
        lock (turn)
            all = [.. shown.Values];
        try
        {
            foreach (var id in all)
                await connection.CallMethodAsync(Call("CloseNotification", "u", id)).ConfigureAwait(false);
        }
        catch (DBusExceptionBase)
        {
            // The desktop is gone, or has closed it a moment ago.
        }
    }

    public void Dispose() => connection.Dispose();

    private static (uint Id, string Action) ReadAction(Message message, object? state)
    {
        var reader = message.GetBodyReader();
        return (reader.ReadUInt32(), reader.ReadString());
    }

    private async Task Listen(string signal, MessageValueReader<(uint Id, string Text)> read, Action<uint, string> heard)
    {
        await connection.WatchSignalAsync(Name, Path, Name, signal, read, Hear, ObserverFlags.None, emitOnCapturedContext: false).ConfigureAwait(false);

        void Hear(Notification<(uint Id, string Text)> news)
        {
            if (news.HasValue)
                heard(news.Value.Id, news.Value.Text);
        }
    }

    private bool IsOwn(uint id)
    {
        lock (turn)
            return shown.ContainsValue(id);
    }

    private void Forget(uint id)
    {
        lock (turn)
        {
            foreach (var reminder in shown.Where(pair => pair.Value == id).Select(static pair => pair.Key).ToList())
                shown.Remove(reminder);
            if (shown.Count == 0)
                allClosed?.TrySetResult();
        }
    }

    private MessageBuffer Write(Reminder reminder, uint former)
    {
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Name, Path, Name, "Notify", "susssasa{sv}i", MessageFlags.None);
        writer.WriteString(program);
        writer.WriteUInt32(former);
        writer.WriteString(reminder.Icon ?? "");
        writer.WriteString(reminder.Title);
        writer.WriteString(readsMarkup ? SecurityElement.Escape(reminder.Text) : reminder.Text);
        writer.WriteArray((string[])[Clicked, "Open"]);
        // GNOME makes a small grey sign of the program's icon, and shows only this picture in full.
        writer.WriteDictionary((KeyValuePair<string, VariantValue>[])[new("resident", reminder.IsResident), new("image-path", reminder.Icon ?? "")]);
        const int asTheDesktopLikes = -1;
        writer.WriteInt32(asTheDesktopLikes);
        return writer.CreateMessage();
    }

    private MessageBuffer Call(string method, string? signature = null, uint argument = 0)
    {
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Name, Path, Name, method, signature, MessageFlags.None);
        if (signature != null)
            writer.WriteUInt32(argument);
        return writer.CreateMessage();
    }
}
