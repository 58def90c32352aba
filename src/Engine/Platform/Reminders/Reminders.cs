using System.Text.Json;

namespace Hollowmarch.Engine;

/// <summary>
/// What the desktop shall say while the program is away. Going, the program leaves its plans in a file and starts a small
/// process that shows them (<see cref="ReminderKeeper"/>), now and after each login. They outlast the program's return, so that
/// a crash leaves them; whoever plans anew clears them first. Then the file goes, and the process takes everything off the
/// desktop and ends.
/// </summary>
public static class Reminders
{
    public const string FileName = "reminders.json";

    /// <summary>A file that the process leaves when the player has clicked a reminder of the running program.</summary>
    internal const string CallName = FileName + ".clicked";

    private static readonly SortedDictionary<int, Reminder> planned = [];
    private static FileStream? seen;
    private static long nextLook;

    /// <summary>Whether this system's desktop is one that shows them.</summary>
    public static bool AreShown => OperatingSystem.IsLinux();

    public static IEnumerable<Reminder> Planned => planned.Values;

    private static string FilePath => Path.Combine(App.PersistentDataPath, FileName);

    /// <summary>Asked for in every frame, so it is put together only once.</summary>
    private static string CallPath
    {
        get => field ??= Path.Combine(App.PersistentDataPath, CallName);
        set;
    }

    public static void Plan(Reminder reminder) => planned[reminder.Id] = reminder;

    public static void Cancel(int id)
    {
        if (planned.Remove(id) && planned.Count == 0)
            Clear();
    }

    /// <summary>Also those of an earlier run.</summary>
    public static void CancelAll()
    {
        planned.Clear();
        Clear();
    }

    /// <summary>Takes off the desktop what it shows, and all that it would show.</summary>
    public static void Clear()
    {
        EndQuiet();
        try
        {
            File.Delete(FilePath);
            App.ForgetReminders();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FileName} cannot be deleted, so old reminders may stay: {exception.Message}");
        }
    }

    /// <summary>
    /// The player has the program before them: until it plans anew, what falls due is passed over. The system frees the lock
    /// even after a crash.
    /// </summary>
    internal static void KeepQuiet() => seen ??= TryLock(App.PersistentDataPath);

    internal static bool IsProgramSeen(string folder)
    {
        using var free = TryLock(folder);
        return free == null;
    }

    /// <summary>The program goes away.</summary>
    internal static void HandOver()
    {
        if (planned.Count == 0 || !AreShown)
            return;
        try
        {
            AtomicFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(planned.Values));
            App.ShowReminders();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FileName} cannot be written, so there will be no reminders: {exception.Message}");
        }
    }

    /// <summary>True once after the player has clicked a reminder of the running program.</summary>
    internal static bool TakeCall()
    {
        // Every frame asks, and a player who has clicked does not notice a fifth of a second.
        if (Environment.TickCount64 < nextLook)
            return false;
        nextLook = Environment.TickCount64 + 200;
        if (!File.Exists(CallPath))
            return false;
        File.Delete(CallPath);
        return true;
    }

    internal static void Reset()
    {
        planned.Clear();
        EndQuiet();
        nextLook = 0;
        CallPath = null!;
    }

    private static void EndQuiet()
    {
        seen?.Dispose();
        seen = null;
    }

    private static FileStream? TryLock(string folder)
    {
        try
        {
            return new FileStream(Path.Combine(folder, "seen.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 1, FileOptions.DeleteOnClose);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
