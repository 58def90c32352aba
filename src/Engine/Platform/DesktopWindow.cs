using SDL;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>The window, painted by the graphics card or, where there is none that serves, by the processor.</summary>
internal sealed unsafe class DesktopWindow : IDisposable
{
    private const SDL_WindowFlags Flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;

    /// <summary>Below this size nobody could read the texts any more.</summary>
    private const int SmallestWidth = 420;
    private const int SmallestHeight = 600;

    private readonly IWindowSurface surface;
    private readonly Painting painting;
    private int width;
    private int height;

    public DesktopWindow(string title, int width, int height)
    {
        Handle = SDL_CreateWindow(title, width, height, Flags | SDL_WindowFlags.SDL_WINDOW_HIDDEN | GraphicsSurface.Prepare());
        surface = Handle == null ? null! : GraphicsSurface.TryCreate(Handle)!;
        if (surface == null)
        {
            Log.Warning($"There is no OpenGL on a graphics card, so the processor draws. {SDL_GetError()}");
            SDL_DestroyWindow(Handle);
            // By itself the library would look for OpenGL once more.
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
            Handle = SDL_CreateWindow(title, width, height, Flags | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
            if (Handle == null)
                throw new HostException($"No window can be opened: {SDL_GetError()}");
            surface = new PlainSurface(Handle);
        }
        painting = new Painting(surface);
        SDL_ShowWindow(Handle);
        Measure();
    }

    public SDL_Window* Handle { get; }

    /// <summary>A portrait window, as tall as the display allows with room for the title bar.</summary>
    public static DesktopWindow Open(string title)
    {
        var window = OpenFitting(title);
        SDL_SetWindowMinimumSize(window.Handle, SmallestWidth, SmallestHeight);
        return window;
    }

    private static DesktopWindow OpenFitting(string title)
    {
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free))
            return new DesktopWindow(title, 450, 974);
        var height = MathF.Min(free.h * 0.92f, free.w * 0.92f * Screen.Reference.y / Screen.Reference.x);
        return new DesktopWindow(title, (int)(height * Screen.Reference.x / Screen.Reference.y), (int)height);
    }

    /// <summary>Takes in the window's present size.</summary>
    public void Measure()
    {
        int newWidth, newHeight;
        SDL_GetWindowSizeInPixels(Handle, &newWidth, &newHeight);
        (width, height) = (Math.Max(newWidth, 1), Math.Max(newHeight, 1));
        Screen.Resize(width, height);
    }

    public void Show(Loop loop)
    {
        surface.WaitsForDisplay = App.TargetFrameRate <= App.UsualFrameRate;
        painting.Show(loop, width, height);
    }

    /// <summary>The system may have lost what the window showed, so the next frame is shown even if nothing has changed.</summary>
    public void Refresh() => painting.IsLost = true;

    public DeviceFacts Describe()
    {
        var display = SDL_GetDisplayForWindow(Handle);
        var mode = SDL_GetCurrentDisplayMode(display);
        var facts = new DeviceFacts
        {
            ScreenDpi = 96 * SDL_GetDisplayContentScale(display),
            RefreshRate = mode == null || mode->refresh_rate == 0 ? 60 : mode->refresh_rate,
        };
        return surface is GraphicsSurface graphics ? graphics.Describe(facts) : facts;
    }

    public void Dispose()
    {
        surface.Dispose();
        SDL_DestroyWindow(Handle);
    }
}
