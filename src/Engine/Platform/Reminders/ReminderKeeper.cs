using System.Text.Json;
using Tmds.DBus.Protocol;

namespace Hollowmarch.Engine;

/// <summary>
/// Shows the planned reminders in a process of its own, which sleeps in between. It ends when the program plans anew, when the
/// user logs out, and when nothing is left to show or to take away.
/// </summary>
public static class ReminderKeeper
{
    /// <summary>The system's timers stand still while the machine sleeps, so the clock is looked at now and then.</summary>
    private static readonly TimeSpan LongestWait = TimeSpan.FromMinutes(1);

    /// <param name="options">Those of the program that has made the plans.</param>
    /// <param name="openProgram">Called when the player clicks a reminder and the program is closed.</param>
    public static async Task Run(AppOptions options, Action openProgram, TimeProvider? clock = null)
    {
        clock ??= TimeProvider.System;
        var folder = options.DataPath ?? UserFolders.Data(options.Name);
        var path = Path.Combine(folder, Reminders.FileName);
        if (!File.Exists(path))
        {
            LoginEntry.Delete(options);
            return;
        }
        try
        {
            await ShowPlans(options, folder, path, openProgram, clock).ConfigureAwait(false);
        }
        catch (Exception exception) when (exception is DBusExceptionBase or InvalidOperationException or IOException or JsonException)
        {
            // Nobody sees this process, so it may not end with a report of the system's about a crash.
            Log.Warning($"There are no reminders: {exception.Message}");
        }
    }

    private static async Task ShowPlans(AppOptions options, string folder, string path, Action openProgram, TimeProvider clock)
    {
        using var end = new CancellationTokenSource();
        using var watcher = new FileSystemWatcher(folder, Reminders.FileName);
        watcher.Deleted += (_, _) => end.Cancel();
        // Newer plans have a keeper of their own.
        watcher.Renamed += (_, _) => end.Cancel();
        watcher.EnableRaisingEvents = true;
        if (TryRead(path) is not { } plans)
            return;
        using var file = plans.File;
        using var desktop = await DesktopNotes.Connect(options.Title, () => Follow(folder, openProgram), end.Cancel).ConfigureAwait(false);
        await ShowAll(folder, plans.Reminders, desktop, clock, KeepRest, end.Token).ConfigureAwait(false);

        // The next login brings what is still to come, and nothing twice.
        void KeepRest(IReadOnlyCollection<Reminder> rest)
        {
            file.SetLength(0);
            JsonSerializer.Serialize(file, rest);
            file.Flush();
            if (rest.Count == 0)
                LoginEntry.Delete(options);
        }
    }

    private static async Task ShowAll(string folder, IEnumerable<Reminder> reminders, DesktopNotes desktop, TimeProvider clock,
        Action<IReadOnlyCollection<Reminder>> keepRest, CancellationToken end)
    {
        try
        {
            var waiting = new PriorityQueue<Reminder, DateTime>(reminders.Select(static reminder => (reminder, reminder.Due)));
            while (waiting.TryDequeue(out var reminder, out var due))
            {
                while (due - clock.GetUtcNow().UtcDateTime is var rest && rest > TimeSpan.Zero)
                    await Task.Delay(rest < LongestWait ? rest : LongestWait, clock, end).ConfigureAwait(false);
                // Of what was due while the computer was off or asleep, the last one is enough.
                var isOutdated = waiting.TryPeek(out _, out var next) && next < clock.GetUtcNow().UtcDateTime - LongestWait;
                if (!isOutdated && !Reminders.IsProgramSeen(folder))
                    await desktop.Show(reminder).ConfigureAwait(false);
                if (reminder.Every is { } period)
                    waiting.Enqueue(reminder, clock.GetUtcNow().UtcDateTime + period); // what a sleeping machine has missed is not made up for
                keepRest([.. waiting.UnorderedItems.Select(static item => item.Element with { Due = item.Priority })]);
            }
            await desktop.WaitUntilAllAreClosed().WaitAsync(end).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            await desktop.CloseAll().ConfigureAwait(false);
        }
    }

    /// <summary>The open file is also the sign that these plans have their keeper.</summary>
    /// <returns>Nothing when another process keeps them or the program has just taken them back.</returns>
    private static (FileStream File, Reminder[] Reminders)? TryRead(string path)
    {
        FileStream? file = null;
        try
        {
            file = new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            return (file, JsonSerializer.Deserialize<Reminder[]>(file)!);
        }
        catch (IOException)
        {
            file?.Dispose();
            return null;
        }
    }

    private static void Follow(string folder, Action openProgram)
    {
        using (var isClosed = DataLock.TryTake(folder))
        {
            if (isClosed == null)
            {
                File.WriteAllBytes(Path.Combine(folder, Reminders.CallName), []);
                return;
            }
        }
        openProgram();
    }
}
