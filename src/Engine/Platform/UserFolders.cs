namespace Hollowmarch.Engine;

/// <summary>Where the system wants a program to keep the player's files.</summary>
internal static class UserFolders
{
    /// <summary>~/.local/share, Library/Application Support or AppData/Local.</summary>
    public static string Data(string name) => Path.Combine(Base(Environment.SpecialFolder.LocalApplicationData), name);

    public static string Cache(string name)
    {
        if (OperatingSystem.IsWindows())
            return Path.Combine(Data(name), "Cache");
        var home = Base(Environment.SpecialFolder.UserProfile);
        if (OperatingSystem.IsMacOS())
            return Path.Combine(home, "Library", "Caches", name);
        var chosen = Environment.GetEnvironmentVariable("XDG_CACHE_HOME");
        return Path.Combine(Path.IsPathRooted(chosen) ? chosen : Path.Combine(home, ".cache"), name);
    }

    /// <summary>The folder itself, or a temporary one with a line in the log when the system refuses.</summary>
    public static string Create(string path)
    {
        try
        {
            return Directory.CreateDirectory(path).FullName;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            var spare = Directory.CreateTempSubdirectory("hollow-").FullName;
            Log.Error($"{path} cannot be used, so files go to {spare} and may be lost: {exception.Message}");
            return spare;
        }
    }

    private static string Base(Environment.SpecialFolder folder)
    {
        var path = Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);
        return path != "" ? path : Path.GetTempPath();
    }
}
