using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>Draws with the graphics card through OpenGL.</summary>
internal sealed unsafe class GraphicsSurface : IWindowSurface
{
    private const int Rgba8 = 0x8058;
    private const int Vendor = 0x1F00;
    private const int Renderer = 0x1F01;
    private const int Version = 0x1F02;

    /// <summary>Bytes that Skia may keep for later: letters, and layers of sizes that are gone. By itself it takes four times as much.</summary>
    private const long CacheSize = 64 << 20;

    /// <summary>What OpenGL without a graphics card calls itself.</summary>
    private static readonly string[] Pretenders = ["llvmpipe", "softpipe", "Software", "SwiftShader", "GDI Generic", "Basic Render"];

    private static readonly SKPaint Copy = new() { BlendMode = SKBlendMode.Src };

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly GRGlInterface commands;
    private readonly delegate* unmanaged<int> getResetStatus = (delegate* unmanaged<int>)SDL_GL_GetProcAddress("glGetGraphicsResetStatus"u8);
    private readonly Rasterizer rasterizer = new();
    private SKSizeI size;
    private SKSurface? picture; // keeps what was painted; a window forgets it as soon as it has shown it
    private SKSurface? spare; // takes the picture when it moves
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

    /// <summary>
    /// False where the system knows no graphics card. Only asking OpenGL would load its stand-in for one, which takes
    /// 45 MB and a part of the start.
    /// </summary>
    public static bool IsExpected =>
        !OperatingSystem.IsLinux() || File.Exists("/dev/nvidiactl") || File.Exists("/dev/dxg")
        || Directory.Exists("/dev/dri") && Directory.EnumerateFileSystemEntries("/dev/dri", "renderD*").Any();

    /// <summary>What the window must be made for.</summary>
    public static SDL_WindowFlags Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_ROBUST_ACCESS_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);
        if (OperatingSystem.IsMacOS())
        {
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        }
        return SDL_WindowFlags.SDL_WINDOW_OPENGL;
    }

    /// <summary>
    /// Nothing when the system has no OpenGL that serves. One that only pretends to be a graphics card does not: it costs
    /// the processor several times as much as painting does.
    /// </summary>
    /// <param name="acceptsPretenders">For trying this out without a graphics card.</param>
    public static GraphicsSurface? TryCreate(SDL_Window* window, bool acceptsPretenders = false)
    {
        var context = SDL_GL_CreateContext(window);
        if (context == null)
        {
            // Old drivers cannot tell that they have begun anew.
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, 0);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, 0);
            context = SDL_GL_CreateContext(window);
        }
        if (context == null)
            return null;
        var name = Describe(Renderer);
        Log.Info($"OpenGL {Describe(Version)} on {name}");
        var serves = acceptsPretenders || !Array.Exists(Pretenders, name.Contains);
        var commands = serves ? FindCommands() : null;
        if (commands != null && GRContext.CreateGl(commands) is { } graphics)
        {
            var made = new GraphicsSurface(window, context, commands, graphics);
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            if (made.Serves(width, height))
                return made;
            made.Dispose();
            return null;
        }
        commands?.Dispose();
        SDL_GL_DestroyContext(context);
        return null;
    }

    /// <summary>Makes what is drawn on. False when the driver has begun anew, or has no room for this size.</summary>
    public bool Serves(int width, int height)
    {
        if (getResetStatus != null && getResetStatus() != 0)
            Graphics.AbandonContext(); // else Skia would try to free what is on it
        if (!Graphics.IsAbandoned && size != new SKSizeI(width, height))
            MakeSurfaces(new SKSizeI(width, height));
        return !Graphics.IsAbandoned && surface != null;
    }

    public void Show(DisplayList displayList, Damage damage, bool isLost)
    {
        if (damage.Shift != SKPointI.Empty)
        {
            spare ??= MakePicture() ?? throw new InvalidOperationException("OpenGL has no room for a second picture");
            picture!.Draw(spare.Canvas, damage.Shift.X, damage.Shift.Y, Copy);
            (picture, spare) = (spare, picture);
        }
        foreach (var part in damage.Parts)
            rasterizer.Paint(displayList, picture!.Canvas, part);
        picture!.Draw(surface!.Canvas, 0, 0, Copy);
        Graphics.Flush();
        SDL_GL_SwapWindow(window);
    }

    public DeviceFacts Describe(DeviceFacts device) => device with
    {
        GraphicsKind = "OpenGL",
        GraphicsVendor = Describe(Vendor),
        GraphicsName = Describe(Renderer),
        GraphicsVersion = Describe(Version),
    };

    public void Dispose()
    {
        DisposeSurfaces();
        Graphics.Dispose();
        commands.Dispose();
        SDL_GL_DestroyContext(context);
    }

    /// <summary>What the driver says of itself.</summary>
    private static string Describe(int what)
    {
        var getString = (delegate* unmanaged<int, nint>)SDL_GL_GetProcAddress("glGetString"u8);
        return getString == null ? "" : Marshal.PtrToStringUTF8(getString(what)) ?? "";
    }

    /// <summary>Skia finds the commands by itself, except on Wayland; and only there its other way is safe.</summary>
    private static GRGlInterface? FindCommands() =>
        GRGlInterface.Create() ?? GRGlInterface.Create(static name => SDL_GL_GetProcAddress(name));

    private void MakeSurfaces(SKSizeI newSize)
    {
        DisposeSurfaces();
        size = newSize;
        picture = MakePicture();
        target = new GRBackendRenderTarget(size.Width, size.Height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        surface = picture == null ? null : SKSurface.Create(Graphics, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    private SKSurface? MakePicture() => SKSurface.Create(Graphics, budgeted: false, new SKImageInfo(size.Width, size.Height));

    private void DisposeSurfaces()
    {
        picture?.Dispose();
        spare?.Dispose();
        surface?.Dispose();
        target?.Dispose();
        picture = null;
        spare = null;
        surface = null;
        target = null;
    }
}
