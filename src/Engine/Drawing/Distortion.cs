using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Bends what lies behind it, as hot air and opening portals do: most in a ring, not at all at the edge.</summary>
public sealed class Distortion : WorldRenderer
{
    private const int MapSide = 64;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private static SKImage? map;

    /// <summary>Width and height in local units.</summary>
    public Vector2 Size { get; set; } = new(2, 2);

    /// <summary>How far the picture is moved, as a part of the width; 0 shows nothing of it.</summary>
    public float Strength { get; set; }

    public override Rect? Bounds => WorldPainter.Cover(Engine.Rect.FromCenter(Vector2.Zero, Size), Transform.RootMatrix);

    internal override void Draw(WorldPainter painter)
    {
        if (Strength != 0)
            painter.FilterBackdrop(Bounds!.Value, Filter);
    }

    private SKImageFilter Filter(SKRect area)
    {
        map ??= DrawMap();
        using var stretched = SKImageFilter.CreateImage(map, new SKRect(0, 0, MapSide, MapSide), area, Smooth);
        // The map's channels reach half of the scale to either side.
        return SKImageFilter.CreateDisplacementMapEffect(SKColorChannel.R, SKColorChannel.G, 2 * Strength * area.Width, stretched, null);
    }

    /// <summary>Red and green say how far each point is moved right and down; the middle value is not at all.</summary>
    private static SKImage DrawMap()
    {
        using var bitmap = new SKBitmap(MapSide, MapSide);
        for (var y = 0; y < MapSide; y++)
        {
            for (var x = 0; x < MapSide; x++)
            {
                var point = new Vector2(x + 0.5f, y + 0.5f) / (MapSide / 2f) - Vector2.One;
                var distance = MathF.Min(point.Length(), 1);
                var push = point.Normalized() * MathF.Sin(distance * MathF.PI);
                bitmap.SetPixel(x, y, new Color(0.5f + push.x / 2, 0.5f + push.y / 2, 0));
            }
        }
        return SKImage.FromBitmap(bitmap);
    }
}
