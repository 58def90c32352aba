namespace Quorvel.Pinegrove;

/// <summary>Softens a picture: each pixel becomes the mean of its neighbours in the row, then in the column.</summary>
public sealed class LinearBlur
{
    private const int Channels = 4;

    /// <param name="radius">Neighbours on each side.</param>
    public Texture Blur(Texture image, int radius, int iterations)
    {
        if (iterations <= 0)
            return image;
        var (pixels, row) = (image.ToPixels(), image.Width * Channels);
        for (var i = 0; i < iterations; i++)
        {
            pixels = Pass(pixels, image.Width, image.Height, Channels, row, radius);
            pixels = Pass(pixels, image.Height, image.Width, row, Channels, radius);
        }
        return Texture.FromPixels(image.Width, image.Height, pixels);
    }

    /// <summary>The means along all lines. Beyond the ends of a line its last pixel goes on.</summary>
    /// <param name="step">Bytes from one pixel of a line to the next.</param>
    /// <param name="lineStep">Bytes from one line to the next.</param>
    internal static byte[] Pass(byte[] source, int length, int lines, int step, int lineStep, int radius)
    {
        var result = new byte[source.Length];
        var window = 2 * radius + 1;
        for (var line = 0; line < lines; line++)
        {
            for (var channel = 0; channel < Channels; channel++)
            {
                var start = line * lineStep + channel;
                int At(int x) => source[start + Math.Clamp(x, 0, length - 1) * step];
                var sum = 0;
                for (var x = -radius; x <= radius; x++)
                    sum += At(x);
                for (var x = 0; x < length; x++)
                {
                    result[start + x * step] = (byte)((sum + window / 2) / window);
                    sum += At(x + radius + 1) - At(x - radius);
                }
            }
        }
        return result;
    }
}
