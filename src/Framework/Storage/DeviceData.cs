using Hollowmarch.Engine;

namespace Quorvel.Framework;

/// <summary>All that the application keeps of the player on this device.</summary>
public static class DeviceData
{
    /// <summary>
    /// Deletes the player's data: settings, saved games, logs, reports and whatever else lies in the data folder. Files
    /// are let go before, as some systems keep open ones. A file that resists does not save the others.
    /// </summary>
    /// <returns>Whether everything is gone.</returns>
    public static bool Delete()
    {
        if (ServiceLocator.Instance.HasService<IPersistencyService>())
            ServiceLocator.Instance.GetService<IPersistencyService>().DeleteAll();
        Preferences.DeleteAll();
        Preferences.Save();
        SqliteDatabase.CloseAll();
        var allGone = Try(static () => LogFile.Current?.Clear());
        foreach (var file in Directory.GetFiles(App.PersistentDataPath, "*", SearchOption.AllDirectories))
        {
            // A lock holds no data; it tells other copies of the program that this one runs.
            if (Path.GetExtension(file) != ".lock")
                allGone &= Try(() => File.Delete(file));
        }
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
