using SkiaSharp;
using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class LoopTests : IDisposable
{
    private readonly HeadlessHost host = new(90, 195);

    public void Dispose() => host.Dispose();

    [Fact]
    public void LayersAreDrawnInOrderAndOneFailureSparesTheOthers()
    {
        Loop.Current!.Add(new Box(order: 100, SKColors.Red));
        Loop.Current!.Add(new Box(order: 0, SKColors.Blue));
        Loop.Current!.Add(new Box(order: 200, null));
        var path = Path.GetTempFileName();

        host.Picture(path);

        using var picture = SKBitmap.Decode(path);
        Assert.Equal((90, 195), (picture.Width, picture.Height));
        Assert.Equal(SKColors.Red, picture.GetPixel(10, 10));
        File.Delete(path);
    }

    private sealed class Box(int order, SKColor? color) : IFrameLayer
    {
        public int Order => order;

        public void Draw(DrawContext context)
        {
            using var paint = new SKPaint { Color = color ?? throw new InvalidOperationException("no colour") };
            context.Canvas.DrawRect(0, 0, 50, 50, paint);
            context.Canvas.Translate(1000, 0);
        }
    }
}
