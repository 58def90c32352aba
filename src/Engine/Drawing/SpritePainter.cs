using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// Draws sprites onto a canvas whose coordinates are pixels. A sprite that rests is put onto whole pixels, so that
/// its copy is shown dot by dot; one that moves glides between them.
/// </summary>
internal static class SpritePainter
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKPaint Paint = new();

    /// <summary>True draws shapes in place of pixel copies: slower, but sharp at once and free of ground shadows.</summary>
    public static bool ForIcons { get; set; }

    /// <param name="area">What the sprite fills, in the object's coordinates.</param>
    /// <param name="place">From the object's coordinates, y up, to pixels, y down.</param>
    /// <param name="natural">Pixels for one unit of the picture's own measure when nothing is enlarged.</param>
    /// <param name="rest">For how many frames the sprite has been seen like this; see <see cref="Stillness"/>.</param>
    public static void Draw(SKCanvas canvas, Sprite sprite, Rect area, in Matrix3x2 place, Color color, Look look, float natural, int rest, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        var width = MathF.Sqrt(place.M11 * place.M11 + place.M12 * place.M12) * area.Width;
        var height = MathF.Sqrt(place.M21 * place.M21 + place.M22 * place.M22) * area.Height;
        if (width < 0.5f || height < 0.5f || color.a <= 0)
            return;
        var finish = Finish.Of(look, color);
        Paint.Color = SKColors.White.WithAlpha((byte)(Math.Clamp(color.a, 0, 1) * 255 + 0.5f));
        Paint.BlendMode = blend;
        if (ForIcons)
        {
            DrawShapes(canvas, sprite.Icon.Artwork, area, place, finish);
            return;
        }
        var isStill = rest > 0 || PrintRoom.AtOnce;
        var (columns, rows) = (Artwork.Pixels(width), Artwork.Pixels(height));
        if (sprite.Artwork.Pick(columns, rows, finish, rest >= Stillness.Long || PrintRoom.AtOnce, natural) is not { } print)
            return;
        Paint.ColorFilter = print.Finish == finish ? null : finish.Filter;
        var image = print.Page!.Use();
        if (place.M12 != 0 || place.M21 != 0)
        {
            canvas.SetMatrix(ToSkia(place));
            canvas.DrawImage(image, print.Source, new SKRect(area.X, -area.YMax, area.XMax, -area.Y), Smooth, Paint);
            return;
        }
        var middle = System.Numerics.Vector2.Transform(area.Center, place);
        var target = SKRect.Create(middle.X - width / 2, middle.Y - height / 2, width, height);
        var source = print.Source;
        if (isStill && print.Width == columns && print.Height == rows)
        {
            // Both edges go to the nearest pixel, so neighbours neither part nor overlap; a column too many is left out.
            target = new SKRect(Nearest(target.Left), Nearest(target.Top), Nearest(target.Right), Nearest(target.Bottom));
            source.Size = new SKSize(MathF.Min(target.Width, print.Width), MathF.Min(target.Height, print.Height));
        }
        else
        {
            target.Inflate(0.01f, 0.01f); // so that moving neighbours do not part either
        }
        Mirror(canvas, target, place.M11 < 0, place.M22 > 0);
        canvas.DrawImage(image, source, target, Smooth, Paint);
    }

    /// <summary>The nearest whole pixel. Edges often lie right between two, where the last digit of neighbours may differ.</summary>
    private static float Nearest(float edge) => MathF.Floor(edge + 0.51f);

    private static void DrawShapes(SKCanvas canvas, Artwork artwork, Rect area, in Matrix3x2 place, Finish finish)
    {
        canvas.Save();
        canvas.SetMatrix(ToSkia(place));
        canvas.Translate(area.X, -area.YMax);
        Paint.ColorFilter = finish.Filter;
        canvas.SaveLayer(new SKRect(0, 0, area.Width, area.Height), Paint);
        artwork.Draw(canvas, area.Width, area.Height);
        canvas.Restore();
        canvas.Restore();
    }

    private static void Mirror(SKCanvas canvas, SKRect around, bool sideways, bool upsideDown)
    {
        var matrix = SKMatrix.Identity;
        if (sideways)
            (matrix.ScaleX, matrix.TransX) = (-1, around.Left + around.Right);
        if (upsideDown)
            (matrix.ScaleY, matrix.TransY) = (-1, around.Top + around.Bottom);
        canvas.SetMatrix(matrix);
    }

    /// <summary>Skia's coordinates in the object have y down.</summary>
    private static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, -m.M21, m.M31, m.M12, -m.M22, m.M32, 0, 0, 1);
}
