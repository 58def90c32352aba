using Hollowmarch.Engine;

namespace Quorvel.Framework;

/// <summary>All that the application keeps of the player on this device.</summary>
public static class DeviceData
{
    /// <summary>What the framework writes into the data folder, with the traces of interrupted writes.</summary>
    private static readonly string[] OwnFiles =
        ["preferences.json*", "_Preferences.db*", "quorvel_analytics_*", "backend-*", Reminders.FileName + "*", Secrets.FileName + "*"];

    /// <summary>
    /// Deletes the player's data: settings, saved games, logs and reports, and what the servers' stand-in remembers. Files
    /// of anybody else in the data folder stay. Whoever holds a file lets go of it before, as some systems keep open ones.
    /// A file that resists does not save the others.
    /// </summary>
    /// <param name="gameFiles">Patterns for the names of the game's own files.</param>
    /// <returns>Whether everything is gone.</returns>
    public static bool Delete(params IEnumerable<string> gameFiles)
    {
        var services = ServiceLocator.Instance;
        var allGone = true;
        if (services.HasService<IAnalyticsService>())
            allGone &= Try(services.GetService<IAnalyticsService>().DestroyAnalyticsData);
        if (services.HasService<IPersistencyService>())
            allGone &= Try(services.GetService<IPersistencyService>().DeleteAll);
        Preferences.DeleteAll();
        Preferences.Save();
        SqliteDatabase.CloseAll();
        allGone &= Try(ErrorReporting.CrashReporter.DeleteReports);
        allGone &= Try(Backend.Current.StandIn.Forget);
        allGone &= Try(static () => LogFile.Current?.Clear());
        foreach (var file in OwnFiles.Concat(gameFiles).SelectMany(static pattern => Directory.GetFiles(App.PersistentDataPath, pattern)))
            allGone &= Try(() => File.Delete(file));
        return allGone;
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
