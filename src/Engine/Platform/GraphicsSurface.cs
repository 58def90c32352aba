using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>Draws with the graphics card through OpenGL.</summary>
internal sealed unsafe class GraphicsSurface : IWindowSurface
{
    private const int Rgba8 = 0x8058;

    /// <summary>Bytes that Skia may keep for later: letters, and layers of sizes that are gone. By itself it takes four times as much.</summary>
    private const long CacheSize = 64 << 20;

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly GRGlInterface commands;
    private GRBackendRenderTarget? target;
    private SKSurface? surface;

    private GraphicsSurface(SDL_Window* window, SDL_GLContextState* context, GRGlInterface commands, GRContext graphics)
    {
        this.window = window;
        this.context = context;
        this.commands = commands;
        Graphics = graphics;
        graphics.SetResourceCacheLimit(CacheSize);
    }

    public GRContext Graphics { get; }

    public bool WaitsForDisplay
    {
        set
        {
            if (field == value)
                return;
            field = value;
            SDL_GL_SetSwapInterval(value ? 1 : 0);
        }
    }

    /// <summary>What the window must be made for.</summary>
    public static SDL_WindowFlags Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        if (OperatingSystem.IsMacOS())
        {
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        }
        return SDL_WindowFlags.SDL_WINDOW_OPENGL;
    }

    /// <summary>Nothing when the system has no OpenGL that serves.</summary>
    public static GraphicsSurface? TryCreate(SDL_Window* window)
    {
        var context = SDL_GL_CreateContext(window);
        if (context == null)
            return null;
        var commands = GRGlInterface.Create();
        if (commands != null && GRContext.CreateGl(commands) is { } graphics)
            return new GraphicsSurface(window, context, commands, graphics);
        commands?.Dispose();
        SDL_GL_DestroyContext(context);
        return null;
    }

    public SKCanvas Begin(int width, int height)
    {
        if (surface == null || target!.Width != width || target.Height != height)
        {
            surface?.Dispose();
            target?.Dispose();
            target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
            surface = SKSurface.Create(Graphics, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
                ?? throw new InvalidOperationException("OpenGL gives no surface to draw on");
        }
        return surface.Canvas;
    }

    public void Present()
    {
        Graphics.Flush();
        SDL_GL_SwapWindow(window);
    }

    /// <summary>What the driver says of itself: 0x1F00 its maker, 0x1F01 the card, 0x1F02 the version.</summary>
    public static string Describe(int what)
    {
        var getString = (delegate* unmanaged<int, nint>)SDL_GL_GetProcAddress("glGetString"u8);
        return getString == null ? "" : Marshal.PtrToStringUTF8(getString(what)) ?? "";
    }

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        Graphics.Dispose();
        commands.Dispose();
        SDL_GL_DestroyContext(context);
    }
}
