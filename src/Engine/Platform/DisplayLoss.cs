using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>Hears when the display goes away under the program, as it does when the player's session ends.</summary>
internal static unsafe partial class DisplayLoss
{
    private static Ending? ending;

    /// <summary>What answers the messages that Windows sends to the window.</summary>
    private static nint answers;

    public static void Watch(SDL_Window* window, Ending whenLost)
    {
        ending = whenLost;
        if (Find("x11", "libX11.so.6", "XSetIOErrorHandler") is var setHandler and not 0)
            ((delegate* unmanaged<delegate* unmanaged[Cdecl]<nint, int>, nint>)setHandler)(&LoseX11);
        if (Find("wayland", "libwayland-client.so.0", "wl_display_get_fd") is var getFile and not 0)
            WatchWayland((delegate* unmanaged<nint, int>)getFile);
        if (SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0) is var handle and not 0)
        {
            const int whatAnswers = -4;
            answers = SetWindowLongPtrW(handle, whatAnswers, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&HearWindows);
        }
    }

    /// <summary>X11 would also end the process at the first request that it refuses, like that for a broken OpenGL.</summary>
    public static void OutliveRefusals()
    {
        if (Find("x11", "libX11.so.6", "XSetErrorHandler") is var setHandler and not 0)
            ((delegate* unmanaged<delegate* unmanaged[Cdecl]<nint, byte*, int>, nint>)setHandler)(&Refused);
    }

    /// <summary>A function of the library that shows the windows, or 0 where another one does.</summary>
    private static nint Find(string driver, string library, string function) =>
        SDL_GetCurrentVideoDriver() == driver && NativeLibrary.TryLoad(library, out var found)
            && NativeLibrary.TryGetExport(found, function, out var address) ? address : 0;

    /// <param name="error">Four words, then a byte each for the error, the kind of request and its part.</param>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Refused(nint display, byte* error)
    {
        var codes = error + 4 * sizeof(nint);
        Log.Warning($"The display refuses request {codes[1]}.{codes[2]}: error {codes[0]}");
        return 0;
    }

    /// <summary>For X11 and Windows, which end the process as soon as they are answered.</summary>
    private static void SaveNow()
    {
        Log.Warning("The session ends; the program saves and ends with it");
        ending!.Begin();
        ending.Save();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int LoseX11(nint display)
    {
        SaveNow();
        return 0;
    }

    [UnmanagedCallersOnly]
    private static nint HearWindows(nint window, uint message, nint first, nint second)
    {
        const uint sessionEnds = 0x16;
        if (message == sessionEnds && first != 0)
            SaveNow();
        return CallWindowProcW(answers, window, message, first, second);
    }

    /// <summary>
    /// SDL hears of Wayland's end by itself, unless news still waits then: the library that draws the title bar looks for it
    /// for ever.
    /// </summary>
    private static void WatchWayland(delegate* unmanaged<nint, int> getFile)
    {
        var display = SDL_GetPointerProperty(SDL_GetGlobalProperties(), SDL_PROP_GLOBAL_VIDEO_WAYLAND_WL_DISPLAY_POINTER, 0);
        var connection = new Polled { File = getFile(display) };
        var watch = new Thread(() =>
        {
            // Asked for nothing, it answers only when the other side is gone.
            while (Poll(ref connection, 1, -1) <= 0)
            {
            }
            ending!.Begin();
        });
        watch.IsBackground = true;
        watch.Start();
    }

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(nint window, int what, nint value);

    [LibraryImport("user32")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint first, nint second);

    [LibraryImport("libc", EntryPoint = "poll")]
    private static partial int Poll(ref Polled files, nuint count, int milliseconds);

    private struct Polled
    {
        public int File;
        public short Wanted;
        public short Found;
    }
}
