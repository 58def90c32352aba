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
    private readonly GraphicsSurface? graphics;
    private readonly SKSurface? plain;

    public BenchWindow(bool openGl)
    {
        if (!openGl)
        {
            plain = SKSurface.Create(new SKImageInfo(Width, Height));
            return;
        }
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        window = SDL_CreateWindow("Bench", Width, Height, GraphicsSurface.Prepare());
        graphics = GraphicsSurface.TryCreate(window) ?? throw new InvalidOperationException("There is no OpenGL");
        SDL_GL_SetSwapInterval(0);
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
        if (graphics == null)
        {
            Loop.Current!.Draw(plain!.Canvas, Width, Height);
            return;
        }
        Loop.Current!.Draw(graphics.Begin(Width, Height), Width, Height, graphics.Graphics);
        graphics.Present();
    }

    public void Dispose()
    {
        host.Dispose();
        plain?.Dispose();
        graphics?.Dispose();
        SDL_DestroyWindow(window);
    }
}
