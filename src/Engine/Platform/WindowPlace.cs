using SDL;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>Where the window stands and how large it is, from one run to the next.</summary>
internal readonly unsafe record struct WindowPlace(int X, int Y, int Width, int Height, bool IsMaximised)
{
    /// <summary>The part of the display that the first window takes; the rest is for the title bar and its neighbours.</summary>
    private const float Most = 0.92f;

    private const float WidestShape = 16 / 9f;

    private const string Name = "window.";

    /// <summary>The height of its title bar, as long as nobody has seen it.</summary>
    private const int UsualTitle = 32;

    /// <summary>The last place, as far as today's displays have room there; at the first start the best one.</summary>
    public static WindowPlace Find()
    {
        var last = new SDL_Rect { x = Read("x"), y = Read("y"), w = Read("width"), h = Read("height") };
        var isFirst = last.w <= 0 || last.h <= 0;
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(isFirst ? SDL_GetPrimaryDisplay() : SDL_GetDisplayForRect(&last), &free))
            free = new SDL_Rect { w = 1280, h = 720 };
        if (isFirst)
            return First(free) with { IsMaximised = Read("maximised") != 0 };
        // The place is that of the window's inside.
        var title = Preferences.GetInt(Name + "title", UsualTitle);
        (free.y, free.h) = (free.y + title, free.h - title);
        var (width, height) = (Math.Min(last.w, free.w), Math.Min(last.h, free.h));
        return new WindowPlace(
            Math.Clamp(last.x, free.x, free.x + free.w - width), Math.Clamp(last.y, free.y, free.y + free.h - height),
            width, height, Read("maximised") != 0);
    }

    /// <summary>A wide window shows the whole camp; a display that stands upright gets one of its own shape.</summary>
    internal static WindowPlace First(SDL_Rect free)
    {
        var shape = free.w > free.h ? WidestShape : Screen.Reference.x / Screen.Reference.y;
        var height = MathF.Min(free.h * Most, free.w * Most / (free.w > free.h ? 1 : shape));
        var width = MathF.Min(free.w * Most, height * shape);
        return new WindowPlace(free.x + (int)(free.w - width) / 2, free.y + Math.Max((int)(free.h - height) / 2, UsualTitle), (int)width, (int)height, IsMaximised: false);
    }

    /// <summary>Keeps the window's present place. A window that fills the display keeps the size that it returns to.</summary>
    public static void Keep(SDL_Window* window)
    {
        var state = SDL_GetWindowFlags(window);
        if ((state & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN)) != 0)
            return;
        var isMaximised = (state & (SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN)) != 0;
        Preferences.SetInt(Name + "maximised", isMaximised ? 1 : 0);
        if (isMaximised)
            return;
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        Preferences.SetInt(Name + "x", x);
        Preferences.SetInt(Name + "y", y);
        Preferences.SetInt(Name + "width", width);
        Preferences.SetInt(Name + "height", height);
        int title;
        if (SDL_GetWindowBordersSize(window, &title, null, null, null))
            Preferences.SetInt(Name + "title", title);
    }

    private static int Read(string part) => Preferences.GetInt(Name + part);
}
