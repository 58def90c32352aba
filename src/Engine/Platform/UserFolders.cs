namespace Hollowmarch.Engine;

/// <summary>Where the system wants a program to keep the player's files.</summary>
internal static class UserFolders
{
    /// <summary>~/.local/share, Library/Application Support or AppData/Local.</summary>
    public static string Data(string name)
    {
        var folder = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return Path.Combine(folder != "" ? folder : Path.GetTempPath(), name);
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
}
