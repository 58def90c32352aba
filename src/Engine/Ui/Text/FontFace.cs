using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Hollowmarch.Engine;

/// <summary>One font of the system, ready to shape and draw.</summary>
internal sealed class FontFace(SKTypeface typeface, bool embolden)
{
    private readonly Dictionary<float, SKFont> sizes = [];

    public SKShaper Shaper { get; } = new(typeface);

    public bool Has(int character) => At(36).ContainsGlyph(character);

    public SKFont At(float size)
    {
        if (!sizes.TryGetValue(size, out var font))
        {
            if (sizes.Count > 200)
                sizes.Clear(); // shrinking and growing texts pass through many sizes
            font = new SKFont(typeface, size)
            {
                Subpixel = true,
                LinearMetrics = true,
                Hinting = SKFontHinting.None,
                Edging = SKFontEdging.Antialias,
                Embolden = embolden,
            };
            sizes[size] = font;
        }
        return font;
    }
}
