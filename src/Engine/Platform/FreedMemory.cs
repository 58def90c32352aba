using System.Runtime.InteropServices;

namespace Hollowmarch.Engine;

/// <summary>
/// Has the memory of pictures that are gone returned to the system at once. By itself the C library of Linux learns from
/// their size to keep it, which would grow to some 20 MB.
/// </summary>
internal static unsafe class FreedMemory
{
    // The library's names for what it can be told.
    private const int TrimThreshold = -1;
    private const int MapThreshold = -3;

    /// <summary>The larger blocks have their own place in memory, which goes with them.</summary>
    private const int Large = 256 << 10;

    public static void Return()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library) || !NativeLibrary.TryGetExport(library, "mallopt", out var export))
            return;
        var tell = (delegate* unmanaged<int, int, int>)export;
        _ = tell(MapThreshold, Large);
        _ = tell(TrimThreshold, Large);
    }
}
