using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>Draws with the processor into the window's own memory, where there is no OpenGL.</summary>
internal sealed unsafe class PlainSurface(SDL_Window* window) : IWindowSurface
{
    private SKSurface? surface;
    private nint pixels;
    private (int Width, int Height) size;

    public GRContext? Graphics => null;

    public bool WaitsForDisplay { set { } }

    public SKCanvas Begin(int width, int height)
    {
        // The window's memory changes with its size, and sometimes without.
        var memory = SDL_GetWindowSurface(window);
        if (memory == null)
            throw new InvalidOperationException($"The window has no surface: {SDL_GetError()}");
        if (surface == null || pixels != memory->pixels || size != (memory->w, memory->h))
        {
            surface?.Dispose();
            (pixels, size) = (memory->pixels, (memory->w, memory->h));
            var kind = memory->format is SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888
                ? SKColorType.Rgba8888
                : SKColorType.Bgra8888;
            surface = SKSurface.Create(new SKImageInfo(memory->w, memory->h, kind, SKAlphaType.Opaque), pixels, memory->pitch);
        }
        return surface.Canvas;
    }

    public void Present() => SDL_UpdateWindowSurface(window);

    public void Dispose() => surface?.Dispose();
}
