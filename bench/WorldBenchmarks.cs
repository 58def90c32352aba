using BenchmarkDotNet.Attributes;
using Hollowmarch.Engine;

namespace Hollowmarch.Bench;

/// <summary>A whole frame of a resting world, all sprites in view.</summary>
[MemoryDiagnoser]
public class WorldBenchmarks
{
    private BenchWindow window = null!;
    private SceneObject board = null!;

    [Params(400, 4000)]
    public int Sprites { get; set; }

    [GlobalSetup]
    public void SetUp()
    {
        window = new BenchWindow();
        BuildBoard();
        window.Settle();
    }

    [GlobalCleanup]
    public void CleanUp() => window.Dispose();

    [Benchmark(Description = "nothing moves")]
    public void Frame() => window.Frame();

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
        var columns = (int)MathF.Sqrt(Sprites / 2f * BenchWindow.Width / BenchWindow.Height) + 1;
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
