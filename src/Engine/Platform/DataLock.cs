namespace Hollowmarch.Engine;

/// <summary>Lets only one running copy of the program use a data folder. The system frees it even after a crash.</summary>
internal sealed class DataLock : IDisposable
{
    private readonly FileStream file;

    private DataLock(FileStream file) => this.file = file;

    /// <summary>Nothing when another copy has the folder.</summary>
    public static DataLock? TryTake(string folder)
    {
        try
        {
            return new DataLock(new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException)
        {
            return null;
        }
    }

    public void Dispose() => file.Dispose();
}
