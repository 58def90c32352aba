namespace Hollowmarch.Engine;

/// <summary>
/// Lets only one running copy of the program use a data folder; <see cref="DesktopHost"/> turns the next one away. The system
/// frees it even after a crash.
/// </summary>
internal sealed class DataLock : IDisposable
{
    private readonly FileStream file;

    private DataLock(FileStream file) => this.file = file;

    /// <summary>Nothing when another copy has the folder. A folder that cannot be written is an error with a text for the player.</summary>
    public static DataLock? TryTake(string folder)
    {
        try
        {
            FileStream? file = null;
            HeldFile.Await(() => file = new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
            return new DataLock(file!);
        }
        catch (IOException) when (CanWrite(folder))
        {
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw UserFolders.Unusable(folder, exception);
        }
    }

    /// <summary>A lock that somebody holds and a disk that takes no files both answer with the same kind of error.</summary>
    private static bool CanWrite(string folder)
    {
        try
        {
            using var test = new FileStream(Path.Combine(folder, "writable.test"), FileMode.Create, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public void Dispose() => file.Dispose();
}
