using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Paints display lists. One thread at a time can use it.</summary>
internal sealed class Rasterizer
{
    // No mipmaps: pictures come at the size at which they are seen, and on the processor mipmaps cost far too much.
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKSamplingOptions DotByDot = new(SKFilterMode.Nearest);

    private readonly SKPaint paint = new() { StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private readonly SKRoundRect roundBox = new();
    private (DrawKind Kind, Paint Paint)? lastPaint;

    /// <summary>Paints a part of a picture anew, on black.</summary>
    public void Paint(DisplayList displayList, SKCanvas canvas, SKRectI part)
    {
        var saved = canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(part);
        canvas.Clear(SKColors.Black);
        Paint(displayList.Commands, canvas, part);
        canvas.RestoreToCount(saved);
    }

    public void Paint(ReadOnlySpan<DrawCommand> commands, SKCanvas canvas, SKRectI part)
    {
        var skipped = 0; // openings that do not reach into the part, with all that belongs to them
        foreach (ref readonly var command in commands)
        {
            // Nearly all commands lie elsewhere, and this is asked for each of them and each part.
            if (command.Kind < DrawKind.HardClip)
            {
                if (skipped == 0 && Meet(command.Bounds, part))
                    Draw(command, canvas);
            }
            else if (skipped > 0 || command.IsOpening && !Meet(command.Bounds, part))
                skipped += command.IsOpening ? 1 : -1;
            else if (command.IsEnd)
                canvas.Restore();
            else
                Open(command, canvas);
        }
    }

    private static bool Meet(in SKRectI a, in SKRectI b) =>
        a.Left < b.Right && b.Left < a.Right && a.Top < b.Bottom && b.Top < a.Bottom;

    private void Open(in DrawCommand command, SKCanvas canvas)
    {
        if (command.Kind == DrawKind.Layer)
        {
            canvas.SetMatrix(ToSkia(command.Place));
            canvas.SaveLayer(command.To, PaintOf(command));
            return;
        }
        canvas.Save();
        canvas.SetMatrix(ToSkia(command.Place));
        if (command.Kind == DrawKind.PathClip)
            canvas.ClipPath((SKPath)command.What!, antialias: true);
        else if (command.Radius > 0)
            canvas.ClipRoundRect(Rounded(command), antialias: true);
        else
            canvas.ClipRect(command.To, antialias: command.Kind == DrawKind.SoftClip);
    }

    private void Draw(in DrawCommand command, SKCanvas canvas)
    {
        canvas.SetMatrix(ToSkia(command.Place));
        var paint = PaintOf(command);
        switch (command.Kind)
        {
            case DrawKind.CachedPicture:
                // Equal sizes are whole pixels on whole pixels: the same result for half the work.
                var sampling = command.From.Size == command.To.Size ? DotByDot : Smooth;
                var copy = (CachedPicture)command.What!;
                canvas.DrawImage(copy.Page!.Image, copy.OnPage(command.From), command.To, sampling, paint);
                break;
            case DrawKind.Image:
                canvas.DrawImage((SKImage)command.What!, command.To, Smooth, paint);
                break;
            case DrawKind.Sliced:
                var sliced = (CachedPicture)command.What!;
                canvas.DrawImageLattice(sliced.Page!.Image, sliced.Lattice, command.To, SKFilterMode.Linear, paint);
                break;
            case DrawKind.Shapes:
                canvas.SaveLayer(command.To, paint);
                ((Artwork)command.What!).Draw(canvas, command.To.Width, command.To.Height);
                canvas.Restore();
                break;
            case DrawKind.Text:
                canvas.DrawText((SKTextBlob)command.What!, 0, 0, paint);
                break;
            case DrawKind.Box when command.Radius > 0:
                canvas.DrawRoundRect(Rounded(command), paint);
                break;
            case DrawKind.Box:
                canvas.DrawRect(command.To, paint);
                break;
            case DrawKind.BackdropFilter:
                canvas.Save();
                canvas.ClipRect(command.To);
                canvas.SaveLayer(new SKCanvasSaveLayerRec { Bounds = command.To, Backdrop = (SKImageFilter)command.What! });
                canvas.Restore();
                canvas.Restore();
                break;
        }
    }

    private SKPaint PaintOf(in DrawCommand command)
    {
        if (lastPaint == (command.Kind, command.Paint))
            return paint;
        var wanted = command.Paint;
        lastPaint = (command.Kind, wanted);
        paint.Color = wanted.Color;
        paint.ColorFilter = wanted.Filter;
        paint.BlendMode = wanted.Blend;
        paint.StrokeWidth = wanted.Line;
        paint.Style = wanted.Line == 0 ? SKPaintStyle.Fill : command.Kind == DrawKind.Text ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Stroke;
        // Images may lie side by side, and soft edges would leave a seam between them.
        paint.IsAntialias = command.Kind is not (DrawKind.CachedPicture or DrawKind.Image);
        return paint;
    }

    private SKRoundRect Rounded(in DrawCommand command)
    {
        roundBox.SetRect(command.To, command.Radius, command.Radius);
        return roundBox;
    }

    private static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
