using System.Collections.Concurrent;
using System.Text;

namespace Hollowmarch.Engine;

/// <summary>
/// The content folder, read by paths like "Data/Stages/camp". The extension may be left out. A missing file gives
/// nothing and a line in the log, and no path leads out of the folder.
/// </summary>
public static class Resources
{
    private static readonly string[] TextKinds = [".json", ".txt", ".md", ".tmx", ".tsx", ".xml", ".csv"];
    private static readonly string[] SoundKinds = [".ogg", ".wav"];
    private static readonly ConcurrentDictionary<string, SoundClip> Sounds = [];

    public static string? LoadText(string path)
    {
        if (FindFile(path, TextKinds) is not { } file)
        {
            Log.Warning($"Content has no text \"{path}\"");
            return null;
        }
        try
        {
            return File.ReadAllText(file, Encoding.UTF8);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{file} cannot be read: {exception.Message}");
            return null;
        }
    }

    /// <summary>Gives the sound at once, and the same for each file; it is read aside (<see cref="SoundClip.Load"/>).</summary>
    public static SoundClip? LoadSound(string path)
    {
        if (FindFile(path, SoundKinds) is { } file)
            return Sounds.GetOrAdd(file, static (file, path) => new SoundClip(path, () => File.OpenRead(file)), path);
        Log.Warning($"Content has no sound \"{path}\"");
        return null;
    }

    /// <summary>The picture named "atlas@picture": a file of that name in a folder of "Art". See <see cref="Sprite.Load"/>.</summary>
    public static Sprite LoadSprite(string name) => Sprite.Load(name);

    /// <summary>The full path of a content file, or nothing. The first of the extensions that fits is taken.</summary>
    public static string? FindFile(string path, params ReadOnlySpan<string> extensions)
    {
        if (Locate(path) is not { } full)
            return null;
        if (File.Exists(full))
            return full;
        foreach (var extension in extensions)
        {
            if (File.Exists(full + extension))
                return full + extension;
        }
        return null;
    }

    /// <summary>The paths of all files below a content folder, in alphabetical order and with their extensions.</summary>
    public static IReadOnlyList<string> ListFiles(string folder, string pattern = "*")
    {
        if (Locate(folder) is not { } full || !Directory.Exists(full))
            return [];
        return Directory.EnumerateFiles(full, pattern, SearchOption.AllDirectories)
            .Select(static file => Path.GetRelativePath(App.ContentPath, file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal)
            .ToList();
    }

    private static string? Locate(string path)
    {
        if (path == "" || path.Contains('\0') || Path.IsPathRooted(path))
            return null;
        var root = App.ContentPath + Path.DirectorySeparatorChar;
        var full = Path.GetFullPath(Path.Combine(root, path));
        return full.StartsWith(root, StringComparison.Ordinal) ? full : null;
    }
}
