using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>A finished picture of fixed size in pixels.</summary>
public sealed class Texture(SKImage image) : IDisposable
{
    public int Width => Image.Width;

    public int Height => Image.Height;

    public SKImage Image { get; } = image;

    /// <summary>The picture as a PNG file's content.</summary>
    public byte[] ToPng()
    {
        using var data = Image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Dispose() => Image.Dispose();
}
