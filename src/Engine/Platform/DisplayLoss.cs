using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>
/// Hears when the display goes away under the program, as it does when the player's session ends. X11 then ends the
/// process without any event; this is the last moment to save.
/// </summary>
internal static unsafe class DisplayLoss
{
    private static Action? save;

    public static void Watch(Action whenLost)
    {
        if (SDL_GetCurrentVideoDriver() != "x11" || !NativeLibrary.TryLoad("libX11.so.6", out var library)
            || !NativeLibrary.TryGetExport(library, "XSetIOErrorHandler", out var setHandler))
            return;
        save = whenLost;
        ((delegate* unmanaged<delegate* unmanaged[Cdecl]<nint, int>, nint>)setHandler)(&Lost);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Lost(nint display)
    {
        try
        {
            // Saving may not touch the display, but should it do so, it does not begin again.
            var last = save;
            save = null;
            last?.Invoke();
        }
        catch (Exception exception) // nothing can catch it behind this call
        {
            Log.Exception(exception, "saving after the display went away");
        }
        return 0;
    }
}
