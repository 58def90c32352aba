namespace Hollowmarch.Engine;

/// <summary>Writes whole files so that a crash or a full disk leaves the old file or the new one, never half of either.</summary>
public static class AtomicFile
{
    /// <param name="onlyForUser">Other users of this computer can't read it. On Windows the folder sees to that.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool onlyForUser = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var next = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (onlyForUser && !OperatingSystem.IsWindows())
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
        File.Move(next, path, overwrite: true);
    }
}
