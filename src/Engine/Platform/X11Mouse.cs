using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>
/// Hears X11's events before SDL does, which would take some presses of the mouse for two, and miss some releases. Where another
/// system shows the windows, nothing happens.
/// </summary>
internal static unsafe class X11Mouse
{
    public static void Watch() => SDL_SetX11EventHook(&Hear, 0);

    /// <returns>Whether SDL shall hear it too.</returns>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Hear(nint user, nint happened)
    {
        const int mouseEnters = 7, ofExtension = 35, press = 4, release = 5;
        var heard = (ExtensionEvent*)happened;
        // When the mouse enters the window, SDL lets go of it. If the button is down by then, its release outside would be lost.
        if (heard->Head.Type == mouseEnters)
            return SDL_GetGlobalMouseState(null, null) == 0;
        // No other extension has events of these kinds.
        if (heard->Head.Type == ofExtension && heard->Head.Kind is press or release && heard->Data != null)
            LeaveToPointer(heard->Data);
        return true;
    }

    /// <summary>
    /// X11 reports each press twice: for the mouse itself at once, and for the pointer when the window manager has let it pass. If
    /// the button is up again by then, SDL hears two presses. It leaves out what is marked as an imitation. The mouse's report is
    /// not held back altogether, because a pen has no other; SDL hears pens in spite of the mark.
    /// </summary>
    private static void LeaveToPointer(ButtonEvent* report)
    {
        const int firstOfWheel = 4, imitation = 1 << 16;
        if (report->Device == report->Source && report->Button < firstOfWheel)
            report->Flags |= imitation;
    }

    /// <summary>How Xlib's events of extensions begin. The others have the same type in front.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct EventHead
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int Kind;
    }

    /// <summary>Xlib's XGenericEventCookie.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct ExtensionEvent
    {
        public EventHead Head;
        public uint Cookie;
        public ButtonEvent* Data;
    }

    /// <summary>The part of Xlib's XIDeviceEvent that is needed here.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct ButtonEvent
    {
        public EventHead Head;
        public nuint Time;
        public int Device;
        public int Source;
        public int Button;
        public nuint Root;
        public nuint Window;
        public nuint Child;
        public double RootX;
        public double RootY;
        public double X;
        public double Y;
        public int Flags;
    }
}
