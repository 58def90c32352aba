using BenchmarkDotNet.Attributes;
using Hollowmarch.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Hollowmarch.Bench;

/// <summary>A whole frame of a resting world in a window of 720 x 1560, all sprites in view. OpenGL needs a display (xvfb-run).</summary>
[MemoryDiagnoser]
public unsafe class WorldBenchmarks
{
    private const int Width = 720;
    private const int Height = 1560;

    private HeadlessHost host = null!;
    private SDL_Window* window;
    private GraphicsSurface? graphics;
    private SKSurface? plain;
    private SceneObject board = null!;

    [Params(400, 4000)]
    public int Sprites { get; set; }

    [Params(false, true)]
    public bool OpenGl { get; set; }

    [GlobalSetup]
    public void SetUp()
    {
        host = new HeadlessHost(Width, Height);
        if (OpenGl)
        {
            SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
            window = SDL_CreateWindow("Bench", Width, Height, GraphicsSurface.Prepare());
            graphics = GraphicsSurface.TryCreate(window) ?? throw new InvalidOperationException("There is no OpenGL");
            SDL_GL_SetSwapInterval(0);
            PrintRoom.AtOnce = false;
        }
        else
        {
            plain = SKSurface.Create(new SKImageInfo(Width, Height));
        }
        BuildBoard();
        // The pictures are drawn aside, and once more at their exact size.
        for (var i = 0; i < 300; i++)
        {
            Frame();
            Thread.Sleep(5);
        }
    }

    [GlobalCleanup]
    public void CleanUp()
    {
        host.Dispose();
        plain?.Dispose();
        graphics?.Dispose();
        SDL_DestroyWindow(window);
    }

    [Benchmark(Description = "nothing moves")]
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

    [Benchmark(Description = "a new object, a tenth moves")]
    public void BusyFrame()
    {
        var children = board.Children;
        for (var i = 0; i < children.Count; i += 10)
            children[i].Transform.Rotation += 1;
        children[0].SetActive(!children[0].ActiveSelf);
        Frame();
    }

    private void BuildBoard()
    {
        var pictures = Resources.ListFiles("Art/objects", "*.svg").Select(static file => $"objects@{Path.GetFileNameWithoutExtension(file)}").ToArray();
        var columns = (int)MathF.Sqrt(Sprites / 2f * Width / Height) + 1;
        board = new SceneObject("Board");
        for (var i = 0; i < Sprites; i++)
        {
            // Half of the sprites are the ground below the other half.
            var cell = i % (Sprites / 2);
            var isGround = i < Sprites / 2;
            var thing = new SceneObject("Thing", board);
            thing.Transform.LocalPosition = new Vector3((cell % columns - columns / 2f) * 1.25f, (cell / columns - Sprites / 4f / columns) * 1.25f);
            thing.Add<SpriteRenderer>(renderer =>
            {
                renderer.Sprite = Resources.LoadSprite(isGround ? (cell + cell / columns) % 2 == 0 ? "tiles@grass-a" : "tiles@grass-b" : pictures[i % pictures.Length]);
                renderer.SortingLayer = isGround ? SortingLayers.Tiles : SortingLayers.Objects;
            });
        }
        new SceneObject("Camera").Add<WorldCamera>(camera => camera.Size = Sprites / 4f / columns * 1.25f + 1);
    }
}
