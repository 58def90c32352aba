using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>The window, painted by the graphics card or, where there is none that serves, by the processor.</summary>
internal sealed unsafe class DesktopWindow : IDisposable
{
    private const SDL_WindowFlags Flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;

    /// <summary>Below this size nobody could read the texts any more.</summary>
    private const int SmallestWidth = 420;
    private const int SmallestHeight = 600;

    private const int IconSize = 128;

    /// <summary>After so long without a frame, the graphics card may have lost its pictures, as when the machine slept.</summary>
    private static readonly TimeSpan Absence = TimeSpan.FromSeconds(10);

    private readonly WindowPlace place = WindowPlace.Find();
    private IWindowSurface surface;
    private Painting painting;
    private DateTime lastShown = DateTime.UtcNow;
    private int width;
    private int height;

    /// <summary>Opens the window where it was left.</summary>
    public DesktopWindow(string title)
    {
        // By itself the library would look for OpenGL once more when the processor draws.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        surface = (GraphicsSurface.IsExpected ? OpenForGraphics(title) : null)!;
        if (surface == null)
        {
            Log.Warning($"There is no OpenGL on a graphics card, so the processor draws. {SDL_GetError()}");
            Handle = SDL_CreateWindow(title, place.Width, place.Height, Flags);
            if (Handle == null)
                throw new HostException($"No window can be opened: {SDL_GetError()}");
            surface = new PlainSurface(Handle);
        }
        painting = new Painting(surface);
        // A smaller display must still show all of it.
        SDL_SetWindowMinimumSize(Handle, Math.Min(SmallestWidth, place.Width), Math.Min(SmallestHeight, place.Height));
        SDL_SetWindowPosition(Handle, place.X, place.Y);
        if (place.IsMaximised)
            SDL_MaximizeWindow(Handle);
        SDL_ShowWindow(Handle);
        Measure();
    }

    public SDL_Window* Handle { get; private set; }

    /// <summary>
    /// Called when the desktop has had time to give the window its title bar: until then KDE takes the place of the inside for that
    /// of the bar, and the window would open lower each time.
    /// </summary>
    public void TakePlace()
    {
        SDL_PumpEvents();
        if (!place.IsMaximised)
            SDL_SetWindowPosition(Handle, place.X, place.Y);
    }

    /// <summary>The next start opens the window where it is now.</summary>
    public void KeepPlace() => WindowPlace.Keep(Handle);

    /// <summary>Takes in the window's present size.</summary>
    public void Measure()
    {
        int newWidth, newHeight;
        SDL_GetWindowSizeInPixels(Handle, &newWidth, &newHeight);
        width = Math.Max(newWidth, 1);
        height = Math.Max(newHeight, 1);
        Screen.Resize(width, height);
    }

    public void Show(Loop loop)
    {
        var now = DateTime.UtcNow;
        if (now - lastShown >= Absence || !surface.Serves(width, height))
            Renew();
        lastShown = now;
        surface.WaitsForDisplay = App.TargetFrameRate <= App.UsualFrameRate;
        painting.Show(loop, width, height);
    }

    /// <summary>The system may have lost what the window showed, so the next frame is shown even if nothing has changed.</summary>
    public void Refresh() => painting.IsLost = true;

    /// <summary>Brings the window before the player, minimised or not.</summary>
    public void Present()
    {
        // A window that fills the screen would shrink.
        if (SDL_GetWindowFlags(Handle).HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
            SDL_RestoreWindow(Handle);
        SDL_RaiseWindow(Handle);
    }

    /// <summary>Shows the picture wherever the system lists its windows.</summary>
    public void ShowIcon(Sprite icon)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(IconSize, IconSize, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        using (var surface = SKSurface.Create(new SKImageInfo(IconSize, IconSize)))
        {
            icon.Artwork.Draw(surface.Canvas, IconSize, IconSize);
            surface.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
        }
        var pixels = SDL_CreateSurfaceFrom(IconSize, IconSize, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, bitmap.GetPixels(), bitmap.RowBytes);
        SDL_SetWindowIcon(Handle, pixels);
        SDL_DestroySurface(pixels);
    }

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

    /// <summary>Paints all anew, on another surface if that is lost as well.</summary>
    private void Renew()
    {
        var wasOnCard = surface.Graphics != null;
        if (!surface.Serves(width, height))
        {
            surface.Dispose();
            surface = (IWindowSurface?)GraphicsSurface.TryCreate(Handle) ?? new PlainSurface(Handle);
            if (wasOnCard)
                Log.Warning($"The driver of the graphics card has begun anew, or has no room for this window; now {(surface.Graphics != null ? "OpenGL" : "the processor")} draws");
        }
        if (wasOnCard)
            RasterCache.Renew(surface.Graphics);
        painting = new Painting(surface);
    }

    private GraphicsSurface? OpenForGraphics(string title)
    {
        Handle = SDL_CreateWindow(title, place.Width, place.Height, Flags | GraphicsSurface.Prepare());
        if (Handle == null)
            return null;
        var found = GraphicsSurface.TryCreate(Handle);
        if (found == null)
            SDL_DestroyWindow(Handle);
        return found;
    }
}
