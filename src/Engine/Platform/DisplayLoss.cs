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
        save = whenLost;
        if (Find("XSetIOErrorHandler") is var setHandler and not 0)
            ((delegate* unmanaged<delegate* unmanaged[Cdecl]<nint, int>, nint>)setHandler)(&Lost);
    }

    /// <summary>X11 would also end the process at the first request that it refuses, like that for a broken OpenGL.</summary>
    public static void OutliveRefusals()
    {
        if (Find("XSetErrorHandler") is var setHandler and not 0)
            ((delegate* unmanaged<delegate* unmanaged[Cdecl]<nint, byte*, int>, nint>)setHandler)(&Refused);
    }

    /// <summary>A function of X11, or 0 where another system shows the windows.</summary>
    private static nint Find(string function) =>
        SDL_GetCurrentVideoDriver() == "x11" && NativeLibrary.TryLoad("libX11.so.6", out var library)
            && NativeLibrary.TryGetExport(library, function, out var found) ? found : 0;

    /// <param name="error">Four words, then a byte each for the error, the kind of request and its part.</param>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Refused(nint display, byte* error)
    {
        var codes = error + 4 * sizeof(nint);
        Log.Warning($"The display refuses request {codes[1]}.{codes[2]}: error {codes[0]}");
        return 0;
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
