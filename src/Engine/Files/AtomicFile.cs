namespace Hollowmarch.Engine;

/// <summary>Whole files, of which nothing gets lost.</summary>
public static class AtomicFile
{
    /// <summary>
    /// A crash or a full disk leaves the old file or the new one, never half of either. Other users of this computer cannot
    /// read it; on Windows the folder sees to that.
    /// </summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var next = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
        {
            // The rights are given to new files only, and a crash may have left this one.
            File.Delete(next);
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }
        using (var file = new FileStream(next, options))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        HeldFile.Await(() => File.Move(next, path, overwrite: true));
    }

    /// <summary>Keeps a file that cannot be read under another name, because the next writing would destroy it.</summary>
    public static void SetAside(string path, string reason)
    {
        var aside = path + ".damaged";
        Log.Warning($"{path} cannot be read and is kept as {aside}; a new one begins. {reason}");
        try
        {
            File.Move(path, aside, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} cannot be moved: {exception.Message}");
        }
    }
}
