using Hollowmarch.Engine;
using SDL;
using static SDL.SDL3;

namespace Hollowmarch.Bench;

/// <summary>A window of 720 x 1560 with a hand-turned clock. Needs a display (xvfb-run).</summary>
internal sealed class BenchWindow : IDisposable
{
    public const int Width = 720;
    public const int Height = 1560;

    private readonly HeadlessHost host = new(Width, Height);
    private readonly DesktopWindow window;

    public BenchWindow()
    {
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        window = new DesktopWindow("Bench", Width, Height);
        App.TargetFrameRate = int.MaxValue;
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
        window.Show(Loop.Current!);
    }

    public void Dispose()
    {
        host.Dispose();
        window.Dispose();
    }
}
