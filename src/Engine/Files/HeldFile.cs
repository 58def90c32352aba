namespace Hollowmarch.Engine;

/// <summary>
/// Files that another program holds. On Windows a virus scanner, a backup or a sync tool can keep everybody else from a
/// file; that is soon over.
/// </summary>
public static class HeldFile
{
    private const int Tries = 20;
    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(50);

    /// <summary>Does what needs the file, and waits for up to a second for others to let it go.</summary>
    public static void Await(Action use)
    {
        for (var tries = Tries; ; tries--)
        {
            try
            {
                use();
                return;
            }
            catch (Exception exception) when (tries > 1 && IsCause(exception))
            {
                Thread.Sleep(Pause);
            }
        }
    }

    /// <summary>The whole file.</summary>
    public static byte[] Read(string path)
    {
        byte[] content = [];
        Await(() => content = File.ReadAllBytes(path));
        return content;
    }

    /// <summary>Whether the file would serve, did nobody hold it.</summary>
    public static bool IsCause(Exception exception)
    {
        const int accessDenied = 5, held = 32, partlyHeld = 33, heldOnLinux = 11, heldOnMac = 35;
        var code = exception.HResult & 0xFFFF;
        return OperatingSystem.IsWindows()
            ? code is held or partlyHeld or accessDenied // which is its word for a file that cannot be replaced
            : exception is IOException && code == (OperatingSystem.IsMacOS() ? heldOnMac : heldOnLinux);
    }
}
