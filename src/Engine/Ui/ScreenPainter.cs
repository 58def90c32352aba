using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Draws the canvases of the scene. Walking the objects anew in every frame is cheap; what is costly, the layout
/// of texts and boxes, is kept by the objects themselves.</summary>
internal sealed class ScreenPainter : IFrameLayer
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKPaint paint = new() { IsAntialias = true };
    private readonly SKPaint textPaint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private readonly SKPaint layerPaint = new();
    private readonly Dictionary<(Color, Look), SKColorFilter> tints = [];
    private readonly Dictionary<float, SKMaskFilter> blurs = [];
    private SKCanvas canvas = null!;
    private Matrix3x2 view;
    private SKRect clip;
    private float alpha = 1;

    public int Order => 100;

    public void Draw(DrawContext context)
    {
        canvas = context.Canvas;
        view = new Matrix3x2(context.Scale, 0, 0, -context.Scale, context.Width / 2f, context.Height / 2f);
        clip = new SKRect(0, 0, context.Width, context.Height);
        foreach (var screen in Canvas.InOrder)
        {
            if (!screen.StandsAlone)
                continue;
            alpha = InheritedAlpha(screen.SceneObject.Parent);
            DrawTree(screen.SceneObject, isRoot: true);
        }
        alpha = 1;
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

    /// <summary>From now on, drawing is in the object's own coordinates, but with y down as Skia likes it.</summary>
    private void Enter(RectTransform box)
    {
        var m = box.RootMatrix * view;
        canvas.SetMatrix(new SKMatrix(m.M11, -m.M21, m.M31, m.M12, -m.M22, m.M32, 0, 0, 1));
    }

    private SKRect PixelBounds(RectTransform box, Rect area)
    {
        var m = box.RootMatrix * view;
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
        textPaint.Color = color.WithAlpha(color.a * graphic.Color.a * alpha);
        textPaint.MaskFilter = blur > 0 ? Blur(blur) : null;
        canvas.DrawText(letters, origin.x, -origin.y, textPaint);
    }

    public void FillRect(Rect area, Color color, Graphic graphic)
    {
        paint.ColorFilter = graphic.Look.Filter;
        paint.Color = color.WithAlpha(color.a * graphic.Color.a * alpha);
        canvas.DrawRect(ToSkia(area), paint);
    }

    public void DrawTexture(Texture texture, Rect area, Graphic graphic)
    {
        Tint(graphic.Color, graphic);
        canvas.DrawImage(texture.Image, ToSkia(area), Smooth, paint);
    }

    /// <summary>A sprite that fills an area.</summary>
    public void DrawSprite(Sprite sprite, Rect area, Color color, Graphic graphic)
    {
    }

    /// <summary>A sprite whose edges keep their size while its middle is stretched.</summary>
    public void DrawSliced(Sprite sprite, Rect area, float borderScale, Graphic graphic)
    {
    }

    private void Tint(Color color, Graphic graphic)
    {
        var look = graphic.Look.Filter;
        var solid = color.WithAlpha(1);
        paint.Color = SKColors.White.WithAlpha((byte)(Math.Clamp(color.a * alpha, 0, 1) * 255 + 0.5f));
        if (solid == Color.White)
        {
            paint.ColorFilter = look;
            return;
        }
        if (!tints.TryGetValue((solid, graphic.Look), out var filter))
        {
            if (tints.Count > 500)
                tints.Clear(); // colours that change over time would gather without end
            filter = SKColorFilter.CreateBlendMode(solid, SKBlendMode.Modulate);
            if (look != null)
                filter = SKColorFilter.CreateCompose(look, filter);
            tints[(solid, graphic.Look)] = filter;
        }
        paint.ColorFilter = filter;
    }

    private SKMaskFilter Blur(float size)
    {
        if (!blurs.TryGetValue(size, out var filter))
            blurs[size] = filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, size / 2);
        return filter;
    }

    private static SKRect ToSkia(Rect area) => new(area.X, -area.YMax, area.XMax, -area.Y);
}
