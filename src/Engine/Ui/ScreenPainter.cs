using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// Draws the canvases of the scene. Walking the objects anew in every frame is cheap; what is costly, the layout of
/// texts and boxes, is kept by the objects themselves.
/// </summary>
internal sealed class ScreenPainter : IFrameLayer
{
    // No mipmaps: sprites come at the size at which they are seen, and on the processor mipmaps cost far too much.
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private static readonly Color FocusColor = Color.FromHex("ffb22e");

    private readonly SKPaint paint = new() { IsAntialias = true };
    private readonly SKPaint textPaint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private readonly SKPaint layerPaint = new();
    private readonly Dictionary<float, SKMaskFilter> blurs = [];
    private readonly Dictionary<(SKRect, Border), SKLattice> lattices = [];
    private readonly Dictionary<(SKRect, float), SKPath> slices = [];
    private SKCanvas canvas = null!;
    private Matrix3x2 view;
    private Matrix3x2 place; // from the present object to pixels
    private SKRect clip;
    private float alpha = 1;

    public int Order => 100;

    public void Draw(DrawContext context)
    {
        Look(context.Canvas, new Matrix3x2(context.Scale, 0, 0, -context.Scale, context.Width / 2f, context.Height / 2f), new SKRect(0, 0, context.Width, context.Height));
        foreach (var screen in Canvas.InOrder)
        {
            if (!screen.StandsAlone)
                continue;
            alpha = InheritedAlpha(screen.SceneObject.Parent);
            DrawTree(screen.SceneObject, isRoot: true);
        }
        alpha = 1;
        if (Selectable.Framed is { TargetGraphic: { IsActive: true } framed })
            DrawFocus(framed);
    }

    /// <summary>Draws a canvas that stands in the world.</summary>
    /// <param name="worldView">From the world to pixels.</param>
    public void Draw(WorldCanvas root, SKCanvas target, in Matrix3x2 worldView, SKRect window)
    {
        Look(target, worldView, window);
        DrawTree(root.SceneObject, isRoot: true);
    }

    private void Look(SKCanvas target, in Matrix3x2 newView, SKRect window)
    {
        canvas = target;
        view = newView;
        clip = window;
    }

    private void DrawFocus(Graphic framed)
    {
        Enter(framed.Rect);
        DrawBox(framed.Rect.OwnRect.Grow(8), 30, 8, FocusColor, framed);
    }

    private static float InheritedAlpha(SceneObject? place)
    {
        var product = 1f;
        for (; place != null; place = place.Parent)
        {
            if (place.Transform is RectTransform { Group: { IsActive: true } group })
                product *= group.Alpha;
        }
        return product;
    }

    private void DrawTree(SceneObject place, bool isRoot = false)
    {
        if (!place.ActiveInHierarchy || place.IsDestroyed)
            return;
        if (place.Transform is not RectTransform box)
        {
            DrawChildren(place);
            return;
        }
        if (!isRoot && box.Canvas is { IsActive: true, HasOwnOrder: true })
            return;
        if (box.Group is not { IsActive: true } group || group.Alpha == 1)
        {
            DrawBox(box);
        }
        else if (group.Alpha > 0)
        {
            DrawFaded(box, group.Alpha);
        }
    }

    /// <summary>One graphic fades by itself; several are drawn into a layer and faded together.</summary>
    private void DrawFaded(RectTransform box, float groupAlpha)
    {
        var bounds = SKRect.Empty;
        var count = Measure(box.SceneObject, ref bounds);
        bounds.Intersect(clip);
        if (count == 0 || bounds.IsEmpty)
            return;
        var before = alpha;
        alpha *= groupAlpha;
        if (count == 1)
        {
            DrawBox(box);
            alpha = before;
            return;
        }
        layerPaint.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
        alpha = 1;
        canvas.ResetMatrix();
        canvas.SaveLayer(bounds, layerPaint);
        DrawBox(box);
        canvas.Restore();
        alpha = before;
    }

    private void DrawBox(RectTransform box)
    {
        var mask = box.Mask is { IsActive: true } found ? found : null;
        if (box.Graphic is { IsActive: true } graphic && (mask == null || mask.ShowImage || mask.Shape != graphic))
            DrawGraphic(graphic);
        if (mask == null)
        {
            DrawChildren(box.SceneObject);
            return;
        }
        var clipBefore = clip;
        clip.Intersect(PixelBounds(box, box.OwnRect));
        if (!clip.IsEmpty)
            DrawMasked(box, mask);
        clip = clipBefore;
    }

    private void DrawMasked(RectTransform box, Mask mask)
    {
        var saved = canvas.Save();
        Enter(box);
        var shape = mask.Shape;
        var area = ToSkia(box.OwnRect);
        if (shape != null)
            canvas.SaveLayer(area, null);
        else if (mask.CornerRadius > 0)
            canvas.ClipRoundRect(mask.RoundedShape(area), antialias: true);
        else
            canvas.ClipRect(area, antialias: box.Rotation != 0);
        DrawChildren(box.SceneObject);
        if (shape != null)
        {
            Enter(box);
            layerPaint.Color = SKColors.White;
            layerPaint.BlendMode = SKBlendMode.DstIn;
            canvas.SaveLayer(area, layerPaint);
            layerPaint.BlendMode = SKBlendMode.SrcOver;
            shape.Draw(this);
        }
        canvas.RestoreToCount(saved);
    }

    private void DrawChildren(SceneObject place)
    {
        foreach (var child in place.ChildList)
            DrawTree(child);
    }

    private void DrawGraphic(Graphic graphic)
    {
        var box = graphic.Rect;
        graphic.IsCulled = !PixelBounds(box, graphic.DrawnRect).IntersectsWith(clip);
        if (graphic.IsCulled || graphic.Color.a <= 0)
            return;
        Enter(box);
        graphic.Draw(this);
    }

    /// <summary>Counts the graphics of a subtree and finds the pixels that they touch.</summary>
    private int Measure(SceneObject place, ref SKRect bounds)
    {
        if (!place.ActiveInHierarchy || place.IsDestroyed)
            return 0;
        var count = 0;
        if (place.Transform is RectTransform { Graphic: { IsActive: true } graphic } box)
        {
            var own = PixelBounds(box, graphic.DrawnRect);
            bounds = bounds.IsEmpty ? own : SKRect.Union(bounds, own);
            count++;
        }
        foreach (var child in place.ChildList)
            count += Measure(child, ref bounds);
        return count;
    }

    /// <summary>
    /// For how many frames a graphic has been seen in its present size and colours. Moving by whole pixels counts as
    /// resting, so lists stay sharp while they glide.
    /// </summary>
    public int RestOf(Graphic graphic, ref Stillness stillness)
    {
        var phase = place;
        phase.M31 = PartOfPixel(place.M31);
        phase.M32 = PartOfPixel(place.M32);
        return stillness.See(phase, Finish.Of(graphic.Look, graphic.Color * graphic.Shade));
    }

    private static float PartOfPixel(float length) => MathF.Round((length - MathF.Floor(length)) * 64) % 64;

    /// <summary>From now on, drawing is in the object's own coordinates, but with y down as Skia likes it.</summary>
    private void Enter(RectTransform box)
    {
        place = box.RootMatrix * view;
        canvas.SetMatrix(new SKMatrix(place.M11, -place.M21, place.M31, place.M12, -place.M22, place.M32, 0, 0, 1));
    }

    private SKRect PixelBounds(RectTransform box, Rect area) => PixelBounds(box.RootMatrix * view, area);

    private static SKRect PixelBounds(in Matrix3x2 m, Rect area)
    {
        var center = System.Numerics.Vector2.Transform(area.Center, m);
        var halfWidth = (MathF.Abs(m.M11) * area.Width + MathF.Abs(m.M21) * area.Height) / 2;
        var halfHeight = (MathF.Abs(m.M12) * area.Width + MathF.Abs(m.M22) * area.Height) / 2;
        return new SKRect(center.X - halfWidth, center.Y - halfHeight, center.X + halfWidth, center.Y + halfHeight);
    }

    /// <summary>Draws letters with their upper left corner at a point of the object.</summary>
    /// <param name="stroke">Width of a line around the letters that is drawn with them; 0 draws the letters alone.</param>
    public void DrawText(SKTextBlob letters, Vector2 origin, Color color, Graphic graphic, float stroke = 0, float blur = 0)
    {
        textPaint.Style = stroke > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        textPaint.StrokeWidth = stroke;
        textPaint.ColorFilter = graphic.Look.Filter;
        textPaint.Color = Shaded(color, graphic);
        textPaint.MaskFilter = blur > 0 ? Blur(blur) : null;
        canvas.DrawText(letters, origin.x, -origin.y, textPaint);
    }

    public void FillRect(Rect area, Color color, Graphic graphic)
    {
        paint.ColorFilter = graphic.Look.Filter;
        paint.Color = Shaded(color, graphic);
        canvas.DrawRect(ToSkia(area), paint);
    }

    /// <summary>A box with round corners; a line width above 0 draws only its edge, inside the area.</summary>
    public void DrawBox(Rect area, float radius, float line, Color color, Graphic graphic)
    {
        paint.ColorFilter = graphic.Look.Filter;
        paint.Color = Shaded(color, graphic);
        paint.Style = line > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill;
        paint.StrokeWidth = line;
        canvas.DrawRoundRect(ToSkia(area.Grow(-line / 2)), radius, radius, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    public void DrawTexture(Texture texture, Rect area, Graphic graphic)
    {
        Tint(graphic.Color, graphic);
        canvas.DrawImage(texture.Image, ToSkia(area), Smooth, paint);
    }

    /// <summary>A sprite that fills an area.</summary>
    public void DrawSprite(Sprite sprite, Rect area, Color color, Graphic graphic, int rest = Stillness.Long)
    {
        color = (color * graphic.Shade).WithAlpha(color.a * graphic.Shade.a * alpha);
        SpritePainter.Draw(canvas, sprite, area, place, color, graphic.Look, Screen.PixelsPerUnit, rest);
    }

    /// <summary>A part of a sprite, cut straight or like a slice of a cake.</summary>
    public void DrawFilled(Sprite sprite, Rect area, FillFrom from, float amount, Graphic graphic, int rest)
    {
        if (amount <= 0)
            return;
        var saved = canvas.Save();
        if (amount < 1)
            ClipPart(ToSkia(area), from, amount);
        DrawSprite(sprite, area, graphic.Color, graphic, rest);
        canvas.RestoreToCount(saved);
    }

    private void ClipPart(SKRect area, FillFrom from, float amount)
    {
        if (from is FillFrom.Clockwise or FillFrom.CounterClockwise)
        {
            canvas.ClipPath(SliceOf(area, from == FillFrom.Clockwise ? 360 * amount : -360 * amount), antialias: true);
            return;
        }
        var part = from switch
        {
            FillFrom.Left => new SKRect(area.Left, area.Top, area.Left + area.Width * amount, area.Bottom),
            FillFrom.Right => new SKRect(area.Right - area.Width * amount, area.Top, area.Right, area.Bottom),
            FillFrom.Bottom => new SKRect(area.Left, area.Bottom - area.Height * amount, area.Right, area.Bottom),
            _ => new SKRect(area.Left, area.Top, area.Right, area.Top + area.Height * amount),
        };
        canvas.ClipRect(part, antialias: true);
    }

    /// <summary>A slice of a cake that reaches beyond the area. Rings that rest ask for the same one again and again.</summary>
    private SKPath SliceOf(SKRect area, float degrees)
    {
        if (slices.TryGetValue((area, degrees), out var slice))
            return slice;
        if (slices.Count > 100)
            slices.Clear();
        using var builder = new SKPathBuilder();
        var radius = area.Width + area.Height;
        builder.MoveTo(area.MidX, area.MidY);
        builder.ArcTo(new SKRect(area.MidX - radius, area.MidY - radius, area.MidX + radius, area.MidY + radius), -90, degrees, forceMoveTo: false);
        builder.Close();
        return slices[(area, degrees)] = builder.Detach();
    }

    /// <summary>A sprite whose edges keep their size while its middle is stretched.</summary>
    /// <param name="scale">Size of the edges as a multiple of their natural size; smaller where the area has no room for them.</param>
    public void DrawSliced(Sprite sprite, Rect area, float scale, Graphic graphic, int rest)
    {
        var border = sprite.Border;
        scale = MathF.Min(scale, MathF.Min(area.Width / (border.Left + border.Right + 1), area.Height / (border.Top + border.Bottom + 1)));
        var unit = MathF.Sqrt(MathF.Abs(place.GetDeterminant()));
        if (scale <= 0 || sprite.At(unit * scale, rest) is not { } picture)
            return;
        Tint(graphic.Color, graphic);
        var pixels = picture.Area.Height / sprite.PixelSize.y;
        var target = ToSkia(area);
        var dot = scale / pixels; // one pixel of the picture, in units of the object
        if (rest > 0 && place.M12 == 0 && place.M21 == 0 && place.M11 > 0 && MathF.Abs(dot * unit - 1) < 0.05f)
        {
            // A resting frame lies on whole pixels, dot by dot, so that its lines are sharp.
            target = PixelBounds(place, area);
            target = new SKRect(MathF.Round(target.Left), MathF.Round(target.Top), MathF.Round(target.Right), MathF.Round(target.Bottom));
            canvas.ResetMatrix();
        }
        else
        {
            canvas.Scale(dot);
            target = new SKRect(target.Left / dot, target.Top / dot, target.Right / dot, target.Bottom / dot);
        }
        canvas.DrawImageLattice(picture.Image, LatticeOf(picture.Area, border, pixels), target, SKFilterMode.Linear, paint);
    }

    private SKLattice LatticeOf(SKRect area, Border border, float pixels)
    {
        if (!lattices.TryGetValue((area, border), out var lattice))
        {
            if (lattices.Count > 500)
                lattices.Clear(); // another window size brings new pictures
            var bounds = SKRectI.Round(area);
            lattice = new SKLattice
            {
                Bounds = bounds,
                XDivs = Cuts(bounds.Left, bounds.Right, border.Left * pixels, border.Right * pixels),
                YDivs = Cuts(bounds.Top, bounds.Bottom, border.Top * pixels, border.Bottom * pixels),
            };
            lattices[(area, border)] = lattice;
        }
        return lattice;
    }

    /// <summary>Rounded down, because between the cuts there must be something left to stretch.</summary>
    private static int[] Cuts(int from, int to, float first, float last) =>
        first + last < 1 ? [] : [from + (int)first, to - (int)last];

    private Color Shaded(Color color, Graphic graphic) =>
        (color * graphic.Shade).WithAlpha(color.a * graphic.Color.a * graphic.Shade.a * alpha);

    private void Tint(Color color, Graphic graphic)
    {
        paint.ColorFilter = Finish.Of(graphic.Look, color * graphic.Shade).Filter;
        paint.Color = Color.White.WithAlpha(color.a * graphic.Shade.a * alpha);
    }

    private SKMaskFilter Blur(float size)
    {
        if (!blurs.TryGetValue(size, out var filter))
            blurs[size] = filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, size / 2);
        return filter;
    }

    private static SKRect ToSkia(Rect area) => new(area.X, -area.YMax, area.XMax, -area.Y);
}
