using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>A finished picture of fixed size in pixels.</summary>
public sealed class Texture(SKImage image) : IDisposable
{
    public int Width => Image.Width;

    public int Height => Image.Height;

    public SKImage Image { get; } = image;

    /// <summary>Makes a picture of four bytes for each pixel, row by row from the top: red, green, blue, each already weakened by the opacity that follows.</summary>
    public static Texture FromPixels(int width, int height, ReadOnlySpan<byte> pixels) =>
        new(SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), pixels));

    /// <summary>Reads a PNG, JPEG or WebP file.</summary>
    /// <returns>Nothing when it holds no picture.</returns>
    public static Texture? TryDecode(byte[]? file) => file != null && SKImage.FromEncodedData(file) is { } image ? new Texture(image) : null;

    /// <summary>The bytes that <see cref="FromPixels"/> takes.</summary>
    public byte[] ToPixels()
    {
        using var bitmap = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        Image.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
        return bitmap.Bytes;
    }

    public void Dispose() => Image.Dispose();
}
