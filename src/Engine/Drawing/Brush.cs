using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Paints sketches.</summary>
internal static class Brush
{
    // No mipmaps: pictures come at the size at which they are seen, and on the processor mipmaps cost far too much.
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private static readonly SKPaint Paint = new() { StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private static readonly SKRoundRect RoundBox = new();
    private static readonly Dictionary<float, SKMaskFilter> Blurs = [];

    /// <summary>Paints a part of a picture anew, on black.</summary>
    public static void Draw(Sketch sketch, SKCanvas canvas, SKRectI part)
    {
        var saved = canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(part);
        canvas.Clear(SKColors.Black);
        Draw(sketch.Strokes, canvas, part);
        canvas.RestoreToCount(saved);
    }

    public static void Draw(ReadOnlySpan<Stroke> strokes, SKCanvas canvas, SKRectI part)
    {
        var skipped = 0; // openings that do not reach into the part, with all that belongs to them
        foreach (ref readonly var stroke in strokes)
        {
            if (skipped > 0 || stroke.IsOpening && !stroke.Bounds.IntersectsWith(part))
                skipped += stroke.IsOpening ? 1 : stroke.IsEnd ? -1 : 0;
            else if (stroke.IsEnd)
                canvas.Restore();
            else if (stroke.IsOpening)
                Open(stroke, canvas);
            else if (stroke.Bounds.IntersectsWith(part))
                Draw(stroke, canvas);
        }
    }

    private static void Open(in Stroke stroke, SKCanvas canvas)
    {
        if (stroke.Kind == StrokeKind.Layer)
        {
            canvas.ResetMatrix();
            canvas.SaveLayer(stroke.To, Dip(stroke));
            return;
        }
        canvas.Save();
        canvas.SetMatrix(ToSkia(stroke.Place));
        if (stroke.Kind == StrokeKind.PathCut)
            canvas.ClipPath((SKPath)stroke.What!, antialias: true);
        else if (stroke.Radius > 0)
            canvas.ClipRoundRect(Rounded(stroke), antialias: true);
        else
            canvas.ClipRect(stroke.To, antialias: stroke.Kind == StrokeKind.SoftCut);
    }

    private static void Draw(in Stroke stroke, SKCanvas canvas)
    {
        canvas.SetMatrix(ToSkia(stroke.Place));
        var paint = Dip(stroke);
        switch (stroke.Kind)
        {
            case StrokeKind.Print:
                canvas.DrawImage(((Print)stroke.What!).Page!.Image, stroke.From, stroke.To, Smooth, paint);
                break;
            case StrokeKind.Image:
                canvas.DrawImage((SKImage)stroke.What!, stroke.To, Smooth, paint);
                break;
            case StrokeKind.Frame:
                var print = (Print)stroke.What!;
                canvas.DrawImageLattice(print.Page!.Image, print.Lattice, stroke.To, SKFilterMode.Linear, paint);
                break;
            case StrokeKind.Shapes:
                canvas.SaveLayer(stroke.To, paint);
                canvas.Translate(stroke.To.Left, stroke.To.Top);
                ((Artwork)stroke.What!).Draw(canvas, stroke.To.Width, stroke.To.Height);
                canvas.Restore();
                break;
            case StrokeKind.Text:
                canvas.DrawText((SKTextBlob)stroke.What!, 0, 0, paint);
                break;
            case StrokeKind.Box when stroke.Radius > 0:
                canvas.DrawRoundRect(Rounded(stroke), paint);
                break;
            case StrokeKind.Box:
                canvas.DrawRect(stroke.To, paint);
                break;
            case StrokeKind.Bend:
                canvas.Save();
                canvas.ClipRect(stroke.To);
                canvas.SaveLayer(new SKCanvasSaveLayerRec { Bounds = stroke.To, Backdrop = (SKImageFilter)stroke.What! });
                canvas.Restore();
                canvas.Restore();
                break;
        }
    }

    private static SKPaint Dip(in Stroke stroke)
    {
        var ink = stroke.Ink;
        Paint.Color = ink.Color;
        Paint.ColorFilter = ink.Filter;
        Paint.BlendMode = ink.Blend;
        Paint.MaskFilter = ink.Blur > 0 ? Blur(ink.Blur) : null;
        Paint.StrokeWidth = ink.Line;
        Paint.Style = ink.Line == 0 ? SKPaintStyle.Fill : stroke.Kind == StrokeKind.Text ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Stroke;
        Paint.IsAntialias = stroke.Kind is not StrokeKind.Print;
        return Paint;
    }

    private static SKMaskFilter Blur(float size)
    {
        if (!Blurs.TryGetValue(size, out var filter))
            Blurs[size] = filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, size);
        return filter;
    }

    private static SKRoundRect Rounded(in Stroke stroke)
    {
        RoundBox.SetRect(stroke.To, stroke.Radius, stroke.Radius);
        return RoundBox;
    }

    private static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
