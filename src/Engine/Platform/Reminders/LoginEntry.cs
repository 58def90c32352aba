using System.Security.Cryptography;
using System.Text;

namespace Hollowmarch.Engine;

/// <summary>Has the desktop start the <see cref="ReminderKeeper"/> at the next login, as the end of a session ends every process.</summary>
internal static class LoginEntry
{
    public static void Write(AppOptions options) => Try(options, path => AtomicFile.Write(path, Encoding.UTF8.GetBytes($"""
        [Desktop Entry]
        Type=Application
        Name={Text(options.Title)}
        Comment=Reminders of {Text(options.Title)}
        Exec={string.Join(' ', Command(options).Select(Argument))}
        NoDisplay=true

        """)));

    public static void Delete(AppOptions options) => Try(options, static path =>
    {
        // Not every account has the folder, without which the deletion fails.
        if (File.Exists(path))
            File.Delete(path);
    });

    /// <summary>Only whoever has started the game knows of a .NET in the user's own folder, and the login has to hear of it.</summary>
    private static string[] Command(AppOptions options) =>
        ["env", $"DOTNET_ROOT={Environment.GetEnvironmentVariable("DOTNET_ROOT")}", Environment.ProcessPath!, .. options.ReminderArguments];

    private static void Try(AppOptions options, Action<string> change)
    {
        if (!Reminders.AreShown)
            return;
        var settings = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        var path = Path.Combine(settings, "autostart", $"{options.Name}-reminders-{NumberOf(options)}.desktop");
        try
        {
            if (Directory.Exists(settings))
                change(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} cannot be changed, so reminders do not know of the next login: {exception.Message}");
        }
    }

    /// <summary>Each data folder has reminders of its own.</summary>
    private static string NumberOf(AppOptions options)
    {
        var folder = Path.GetFullPath(options.DataPath ?? UserFolders.Data(options.Name));
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..8];
    }

    private static string Text(string value) => value.Replace("\\", "\\\\").Replace("\n", "\\n");

    /// <summary>First as the command line wants it, then as any text of such a file.</summary>
    private static string Argument(string value)
    {
        var quoted = new StringBuilder("\"");
        foreach (var character in value)
            quoted.Append(character switch { '"' or '`' or '$' or '\\' => "\\", '%' => "%", _ => "" }).Append(character);
        return Text(quoted.Append('"').ToString());
    }
}
