using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Paints sketches. One thread at a time can use it.</summary>
internal sealed class Brush
{
    // No mipmaps: pictures come at the size at which they are seen, and on the processor mipmaps cost far too much.
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKSamplingOptions DotByDot = new(SKFilterMode.Nearest);

    private readonly SKPaint paint = new() { StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private readonly SKRoundRect roundBox = new();
    private (StrokeKind Kind, Ink Ink)? dipped;

    /// <summary>Paints a part of a picture anew, on black.</summary>
    public void Paint(Sketch sketch, SKCanvas canvas, SKRectI part)
    {
        var saved = canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(part);
        canvas.Clear(SKColors.Black);
        Paint(sketch.Strokes, canvas, part);
        canvas.RestoreToCount(saved);
    }

    public void Paint(ReadOnlySpan<Stroke> strokes, SKCanvas canvas, SKRectI part)
    {
        var skipped = 0; // openings that do not reach into the part, with all that belongs to them
        foreach (ref readonly var stroke in strokes)
        {
            // Nearly all strokes lie elsewhere, and this is asked for each of them and each part.
            if (stroke.Kind < StrokeKind.HardCut)
            {
                if (skipped == 0 && Meet(stroke.Bounds, part))
                    Draw(stroke, canvas);
            }
            else if (skipped > 0 || stroke.IsOpening && !Meet(stroke.Bounds, part))
                skipped += stroke.IsOpening ? 1 : -1;
            else if (stroke.IsEnd)
                canvas.Restore();
            else
                Open(stroke, canvas);
        }
    }

    private static bool Meet(in SKRectI a, in SKRectI b) =>
        a.Left < b.Right && b.Left < a.Right && a.Top < b.Bottom && b.Top < a.Bottom;

    private void Open(in Stroke stroke, SKCanvas canvas)
    {
        if (stroke.Kind == StrokeKind.Layer)
        {
            canvas.SetMatrix(ToSkia(stroke.Place));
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

    private void Draw(in Stroke stroke, SKCanvas canvas)
    {
        canvas.SetMatrix(ToSkia(stroke.Place));
        var paint = Dip(stroke);
        switch (stroke.Kind)
        {
            case StrokeKind.Print:
                // Equal sizes are whole pixels on whole pixels: the same result for half the work.
                var sampling = stroke.From.Size == stroke.To.Size ? DotByDot : Smooth;
                var copy = (Print)stroke.What!;
                canvas.DrawImage(copy.Page!.Image, copy.OnPage(stroke.From), stroke.To, sampling, paint);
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

    private SKPaint Dip(in Stroke stroke)
    {
        if (dipped == (stroke.Kind, stroke.Ink))
            return paint;
        var ink = stroke.Ink;
        dipped = (stroke.Kind, ink);
        paint.Color = ink.Color;
        paint.ColorFilter = ink.Filter;
        paint.BlendMode = ink.Blend;
        paint.StrokeWidth = ink.Line;
        paint.Style = ink.Line == 0 ? SKPaintStyle.Fill : stroke.Kind == StrokeKind.Text ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Stroke;
        // Images may lie side by side, and soft edges would leave a seam between them.
        paint.IsAntialias = stroke.Kind is not (StrokeKind.Print or StrokeKind.Image);
        return paint;
    }

    private SKRoundRect Rounded(in Stroke stroke)
    {
        roundBox.SetRect(stroke.To, stroke.Radius, stroke.Radius);
        return roundBox;
    }

    private static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
