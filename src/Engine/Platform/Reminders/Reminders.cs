using System.Text.Json;

namespace Hollowmarch.Engine;

/// <summary>
/// What the desktop shall say while the program is minimised or closed. Going away, the program leaves its plans in a file and
/// starts a small process that shows them (<see cref="ReminderKeeper"/>), now and after each login. The file is also their only
/// tie: when the program is back it deletes the file, and the process takes everything off the desktop and ends.
/// </summary>
public static class Reminders
{
    public const string FileName = "reminders.json";

    private static readonly SortedDictionary<int, Reminder> planned = [];
    private static bool isHandedOver;

    public static IEnumerable<Reminder> Planned => planned.Values;

    /// <summary>True once after the player has clicked a reminder while the program is minimised.</summary>
    internal static bool TakeCall()
    {
        if (!isHandedOver || File.Exists(FilePath))
            return false;
        isHandedOver = false;
        return true;
    }

    private static string FilePath => Path.Combine(App.PersistentDataPath, FileName);

    public static void Plan(Reminder reminder) => planned[reminder.Id] = reminder;

    public static void Cancel(int id) => planned.Remove(id);

    public static void CancelAll() => planned.Clear();

    /// <summary>Takes off the desktop what it shows.</summary>
    public static void Clear()
    {
        isHandedOver = false;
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

    /// <summary>The program goes away.</summary>
    internal static void HandOver()
    {
        if (planned.Count == 0)
            return;
        try
        {
            AtomicFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(planned.Values));
            isHandedOver = true;
            App.ShowReminders();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FileName} cannot be written, so there will be no reminders: {exception.Message}");
        }
    }

    internal static void Reset()
    {
        planned.Clear();
        isHandedOver = false;
    }
}
