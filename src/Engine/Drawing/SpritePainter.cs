using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// Finds the copy of a sprite that is shown, and its exact place. A sprite that rests is put onto whole pixels, so that
/// its copy is seen dot by dot; one that moves glides between them.
/// </summary>
internal static class SpritePainter
{
    /// <param name="area">What the sprite fills, in the object's coordinates.</param>
    /// <param name="place">From the object's coordinates, y up, to pixels, y down.</param>
    /// <param name="natural">Pixels for one unit of the picture's own measure when nothing is enlarged.</param>
    /// <param name="rest">For how many frames the sprite has been seen like this; see <see cref="Stillness"/>.</param>
    /// <returns>Whether the very copy for this size and these colours lies in its final place.</returns>
    public static bool Draw(
        DisplayList displayList, Sprite sprite, Rect area, in Matrix3x2 place, Color color, Look look, float natural, int rest,
        SKBlendMode blend = SKBlendMode.SrcOver)
    {
        var width = MathF.Sqrt(place.M11 * place.M11 + place.M12 * place.M12) * area.Width;
        var height = MathF.Sqrt(place.M21 * place.M21 + place.M22 * place.M22) * area.Height;
        if (width < 0.5f || height < 0.5f || color.a <= 0)
            return false;
        var effect = ColorEffect.Of(look, color);
        var paint = Paint.Faded(color.a) with { Blend = blend };
        if (displayList.IsIcon)
        {
            displayList.DrawShapes(sprite.Icon.Artwork, ToSkia(area), YDown(place), paint with { Filter = effect.Filter });
            return false;
        }
        var isStill = rest > 0 || RasterCache.AtOnce;
        var (columns, rows) = (Artwork.Pixels(width), Artwork.Pixels(height));
        if (sprite.Artwork.Pick(columns, rows, effect, rest >= Stillness.Long || RasterCache.AtOnce, natural) is not { } copy)
            return false;
        var isExact = copy.Width == columns && copy.Height == rows && copy.Artwork == sprite.Artwork;
        if (copy.Effect != effect)
            paint = paint with { Filter = effect.Filter };
        var isFinal = isStill && isExact && copy.Effect == effect;
        if (place.M12 != 0 || place.M21 != 0)
        {
            displayList.Draw(copy, copy.Whole, ToSkia(area), YDown(place), paint);
            return isFinal;
        }
        var middle = System.Numerics.Vector2.Transform(area.Center, place);
        var target = SKRect.Create(middle.X - width / 2, middle.Y - height / 2, width, height);
        var source = copy.Whole;
        if (isStill && isExact)
        {
            // Both edges go to the nearest pixel, so neighbours neither part nor overlap; a column too many is left out.
            target = new SKRect(Nearest(target.Left), Nearest(target.Top), Nearest(target.Right), Nearest(target.Bottom));
            source.Size = new SKSize(MathF.Min(target.Width, copy.Width), MathF.Min(target.Height, copy.Height));
        }
        else
        {
            target.Inflate(0.01f, 0.01f); // so that moving neighbours do not part either
        }
        displayList.Draw(copy, source, target, Mirror(target, place.M11 < 0, place.M22 > 0), paint);
        return isFinal;
    }

    /// <summary>An area of an object, whose y goes up, for draw commands, whose y goes down.</summary>
    public static SKRect ToSkia(Rect area) => new(area.X, -area.YMax, area.XMax, -area.Y);

    /// <summary>The place of draw commands for the place of an object.</summary>
    public static Matrix3x2 YDown(in Matrix3x2 place) => new(place.M11, place.M12, -place.M21, -place.M22, place.M31, place.M32);

    /// <summary>The nearest whole pixel. Edges often lie right between two, where the last digit of neighbours may differ.</summary>
    private static float Nearest(float edge) => MathF.Floor(edge + 0.51f);

    private static Matrix3x2 Mirror(SKRect around, bool sideways, bool upsideDown)
    {
        var matrix = Matrix3x2.Identity;
        if (sideways)
        {
            matrix.M11 = -1;
            matrix.M31 = around.Left + around.Right;
        }
        if (upsideDown)
        {
            matrix.M22 = -1;
            matrix.M32 = around.Top + around.Bottom;
        }
        return matrix;
    }
}
