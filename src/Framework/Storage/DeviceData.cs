namespace Quorvel.Framework;

/// <summary>A service that keeps something of the player. Whoever has one need do no more to be part of the deletion.</summary>
public interface IPlayerDataKeeper : IService
{
    /// <summary>Deletes it, on the disk and in memory, and writes nothing of it again in this run. May be called again after a failure.</summary>
    void ForgetPlayer();
}

/// <summary>All that the application keeps of the player on this device.</summary>
public static class DeviceData
{
    /// <summary>What the framework writes into the data folder, with the traces of interrupted writes.</summary>
    private static readonly string[] OwnFiles =
        ["preferences.json*", "_Preferences.db*", "quorvel_analytics_*", "backend-*", Reminders.FileName + "*", Secrets.FileName + ".new"];

    /// <summary>
    /// Deletes the player's data: settings, saved games, logs and reports, and what the servers' stand-in remembers. Files
    /// of anybody else in the data folder stay. Whoever holds a file lets go of it before, as some systems keep open ones.
    /// A file that resists does not save the others.
    /// </summary>
    /// <param name="gameFiles">Patterns for the names of the game's own files.</param>
    /// <returns>Whether everything is gone.</returns>
    public static bool Delete(params IEnumerable<string> gameFiles)
    {
        var allGone = true;
        foreach (var keeper in ServiceLocator.Instance.Services.OfType<IPlayerDataKeeper>())
            allGone &= Try(keeper.ForgetPlayer);
        Reminders.Clear();
        SqliteDatabase.CloseAll();
        allGone &= Try(Preferences.Forget);
        allGone &= Try(ErrorReporting.CrashReporter.DeleteReports);
        allGone &= Try(Backend.Current.Forget);
        foreach (var file in OwnFiles.Concat(gameFiles).SelectMany(static pattern => Directory.GetFiles(App.PersistentDataPath, pattern)))
            allGone &= Try(() => File.Delete(file));
        // At last, as only the log tells what resists.
        return allGone && Try(static () => LogFile.Current?.Delete());
    }

    private static bool Try(Action delete)
    {
        try
        {
            delete();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Exception(exception, "deleting the player's data");
            return false;
        }
    }
}
