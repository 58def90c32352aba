using Hollowmarch.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Hollowmarch.Bench;

/// <summary>Who paints the window.</summary>
public enum Painter { Processor, OpenGL }

/// <summary>A window of 720 x 1560 with a hand-turned clock. Needs a display (xvfb-run).</summary>
internal sealed unsafe class BenchWindow : IDisposable
{
    public const int Width = 720;
    public const int Height = 1560;

    private readonly HeadlessHost host = new(Width, Height);
    private readonly SDL_Window* window;
    private readonly CountingSurface surface;
    private readonly Painting painting;

    /// <param name="painter">OpenGL is taken as it is, also where only software pretends to be a graphics card.</param>
    public BenchWindow(Painter painter = Painter.Processor)
    {
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        window = SDL_CreateWindow("Bench", Width, Height, painter == Painter.OpenGL ? GraphicsSurface.Prepare() : 0);
        surface = new CountingSurface(painter == Painter.OpenGL
            ? GraphicsSurface.TryCreate(window, acceptsPretenders: true) ?? throw new InvalidOperationException("There is no OpenGL")
            : new PlainSurface(window))
        { WaitsForDisplay = false };
        painting = new Painting(surface);
        RasterCache.AtOnce = false;
    }

    /// <summary>How many frames had something to paint.</summary>
    public int PaintedFrames => surface.PaintedFrames;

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
        surface.Dispose();
        SDL_DestroyWindow(window);
    }

    private sealed class CountingSurface(IWindowSurface surface) : IWindowSurface
    {
        public int PaintedFrames { get; private set; }

        public GRContext? Graphics => surface.Graphics;

        public bool WaitsForDisplay { set => surface.WaitsForDisplay = value; }

        public void Show(DisplayList displayList, Damage damage, bool isLost)
        {
            PaintedFrames++;
            surface.Show(displayList, damage, isLost);
        }

        public void Dispose() => surface.Dispose();
    }
}
