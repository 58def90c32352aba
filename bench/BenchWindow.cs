using Hollowmarch.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Hollowmarch.Bench;

/// <summary>A window of 720 x 1560 with a hand-turned clock, drawn by the processor or by OpenGL, which needs a display (xvfb-run).</summary>
internal sealed unsafe class BenchWindow : IDisposable
{
    public const int Width = 720;
    public const int Height = 1560;

    private readonly HeadlessHost host = new(Width, Height);
    private readonly SDL_Window* window;
    private readonly IWindowSurface surface;
    private readonly Painting painting;

    public BenchWindow(bool openGl)
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, openGl ? null : "dummy"u8);
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        window = SDL_CreateWindow("Bench", Width, Height, openGl ? GraphicsSurface.Prepare() : 0);
        surface = openGl
            ? GraphicsSurface.TryCreate(window) ?? throw new InvalidOperationException("There is no OpenGL")
            : new PlainSurface(window);
        surface.WaitsForDisplay = false;
        painting = new Painting(surface);
        PrintRoom.AtOnce = false;
    }

    /// <summary>Lets the scene come to rest: pictures are drawn aside, and once more at their exact size.</summary>
    public void Settle()
    {
        for (var i = 0; i < 300; i++)
        {
            Frame();
            Thread.Sleep(5);
        }
    }

    public void Frame()
    {
        host.Step();
        painting.Show(Loop.Current!, Width, Height);
    }

    public void Dispose()
    {
        host.Dispose();
        painting.Dispose();
        surface.Dispose();
        SDL_DestroyWindow(window);
    }
}
