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

    /// <summary>Makes the folder if it is missing. Where that fails nothing could be kept, so the program does not start.</summary>
    public static string Create(string path)
    {
        try
        {
            return Directory.CreateDirectory(path).FullName;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw Unusable(path, exception);
        }
    }

    /// <summary>The end of a program that cannot keep what the player does.</summary>
    public static HostException Unusable(string path, Exception cause) =>
        new($"The game cannot write to the folder in which it keeps your saved game:\n{path}\n\n{cause.Message}");
}
