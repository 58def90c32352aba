using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>Paints with the processor, straight into the window's own memory.</summary>
internal sealed unsafe class PlainSurface : IWindowSurface
{
    private readonly SDL_Window* window;
    private Framebuffer? framebuffer;
    private nint pixels;

    public PlainSurface(SDL_Window* window) => this.window = window;

    public GRContext? Graphics => null;

    public bool WaitsForDisplay { set { } }

    public bool Serves(int width, int height)
    {
        var memory = SDL_GetWindowSurface(window);
        return memory != null && (memory->w, memory->h) == (width, height);
    }

    public void Show(DisplayList displayList, Damage damage, bool isLost)
    {
        var memory = SDL_GetWindowSurface(window);
        if (memory == null)
            throw new InvalidOperationException($"The window has no surface: {SDL_GetError()}");
        var changed = damage.Parts;
        // The window's memory changes with its size, and sometimes without.
        if (framebuffer == null || pixels != memory->pixels || framebuffer.Size != new SKSizeI(memory->w, memory->h))
        {
            framebuffer?.Dispose();
            pixels = memory->pixels;
            var kind = memory->format switch
            {
                SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 => SKColorType.Rgba8888,
                SDL_PixelFormat.SDL_PIXELFORMAT_RGB565 => SKColorType.Rgb565,
                SDL_PixelFormat.SDL_PIXELFORMAT_XRGB2101010 => SKColorType.Bgr101010x,
                _ => SKColorType.Bgra8888,
            };
            framebuffer = new Framebuffer(new SKImageInfo(memory->w, memory->h, kind, SKAlphaType.Opaque), pixels, memory->pitch);
            changed = [SKRectI.Create(memory->w, memory->h)];
        }
        else
        {
            framebuffer.Move(damage.Shift);
        }
        framebuffer.Paint(displayList, changed);
        if (isLost || damage.Shift != SKPointI.Empty)
        {
            SDL_UpdateWindowSurface(window);
            return;
        }
        var shown = stackalloc SDL_Rect[changed.Count];
        for (var i = 0; i < changed.Count; i++)
            shown[i] = new SDL_Rect { x = changed[i].Left, y = changed[i].Top, w = changed[i].Width, h = changed[i].Height };
        SDL_UpdateWindowSurfaceRects(window, shown, changed.Count);
    }

    public void Dispose()
    {
        framebuffer?.Dispose();
        SDL_DestroyWindowSurface(window);
    }
}
