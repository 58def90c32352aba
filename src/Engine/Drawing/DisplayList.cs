using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// All draw commands of a picture in their order, before anything is painted. Commands outside the picture, or outside the
/// clip around them, are left out.
/// </summary>
internal sealed class DisplayList
{
    private readonly List<DrawCommand> commands = [];
    private readonly Stack<DrawCommand> open = new();

    public SKSizeI Size { get; private set; }

    /// <summary>Draws shapes in place of pixel copies: slower, but sharp at once and free of ground shadows.</summary>
    public bool IsIcon { get; init; }

    public ReadOnlySpan<DrawCommand> Commands => CollectionsMarshal.AsSpan(commands);

    /// <summary>Some of its commands change what lies behind them, see <see cref="FilterBackdrop"/>.</summary>
    public bool HasBackdropFilters { get; private set; }

    /// <summary>How the world is seen, if it is. The view moves by whole pixels.</summary>
    public Matrix3x2 View { get; set; }

    /// <summary>The pixels that can be drawn on now.</summary>
    public SKRectI ClipBounds => open.TryPeek(out var around) ? around.Bounds : SKRectI.Create(Size);

    /// <summary>How many clips and layers wait for their end.</summary>
    public int Depth => open.Count;

    /// <summary>Begins a new picture of a size in pixels.</summary>
    public DisplayList Start(int width, int height)
    {
        Size = new SKSizeI(width, height);
        HasBackdropFilters = false;
        View = default;
        commands.Clear();
        open.Clear();
        return this;
    }

    /// <param name="from">The part of the copy that is shown.</param>
    public void Draw(CachedPicture copy, SKRect from, SKRect to, in Matrix3x2 place, in Paint paint) =>
        Add(DrawKind.CachedPicture, copy, to, place, paint, from);

    /// <summary>Draws a cached picture as an earlier frame of the same view did, unless it is gone.</summary>
    public bool TryRepeat(in DrawCommand command)
    {
        if ((CachedPicture)command.What! is not { IsReady: true } copy)
            return false;
        copy.Use();
        commands.Add(command);
        return true;
    }

    public void Draw(SKImage image, SKRect to, in Matrix3x2 place, in Paint paint) => Add(DrawKind.Image, image, to, place, paint);

    /// <summary>Keeps the size of the copy's edges and stretches its middle.</summary>
    public void DrawSliced(CachedPicture copy, SKRect to, in Matrix3x2 place, in Paint paint) => Add(DrawKind.Sliced, copy, to, place, paint);

    public void DrawShapes(Artwork artwork, SKRect to, in Matrix3x2 place, in Paint paint) => Add(DrawKind.Shapes, artwork, to, place, paint);

    public void DrawText(SKTextBlob letters, in Matrix3x2 place, in Paint paint) => Add(DrawKind.Text, letters, letters.Bounds, place, paint);

    public void DrawBox(SKRect to, float radius, in Matrix3x2 place, in Paint paint) => Add(DrawKind.Box, null, to, place, paint, radius: radius);

    /// <summary>Draws what is there already once more.</summary>
    /// <param name="filter">A new one for each frame, because equal commands must leave equal pixels.</param>
    public void FilterBackdrop(SKRect pixels, SKImageFilter filter)
    {
        HasBackdropFilters = true;
        Add(DrawKind.BackdropFilter, filter, pixels, Matrix3x2.Identity, Paint.Plain);
    }

    /// <summary>Cuts off what is drawn outside a box until the <see cref="End"/>.</summary>
    public void Clip(SKRect box, float radius, in Matrix3x2 place, bool soft) => Open(new DrawCommand(
        soft ? DrawKind.SoftClip : DrawKind.HardClip, null, default, AtOrigin(box), radius, Corner(box, place), Paint.Plain, Pixels(box, place)));

    /// <param name="area">The part of the path that matters.</param>
    public void Clip(SKPath path, SKRect area, in Matrix3x2 place) =>
        Open(new DrawCommand(DrawKind.PathClip, path, default, area, 0, Corner(default, place), Paint.Plain, Pixels(area, place)));

    /// <summary>Puts down all that is drawn until the <see cref="End"/> as one picture.</summary>
    public void Layer(SKRect pixels, in Paint paint) => Open(new DrawCommand(
        DrawKind.Layer, null, default, AtOrigin(pixels), 0, Corner(pixels, Matrix3x2.Identity), paint, Pixels(pixels, Matrix3x2.Identity)));

    public void End() => commands.Add(open.Pop() with { IsEnd = true });

    /// <summary>Ends what was opened since the display list had that depth.</summary>
    public void EndTo(int depth)
    {
        while (Depth > depth)
            End();
    }

    private void Open(in DrawCommand command)
    {
        commands.Add(command);
        open.Push(command);
    }

    private void Add(DrawKind kind, object? what, SKRect to, in Matrix3x2 place, in Paint paint, SKRect from = default, float radius = 0)
    {
        var pixels = Pixels(SKRect.Inflate(to, paint.Line, paint.Line), place);
        if (pixels.IsEmpty)
            return;
        (what as CachedPicture)?.Use();
        commands.Add(kind is DrawKind.Text or DrawKind.BackdropFilter
            ? new DrawCommand(kind, what, from, to, radius, Corner(default, place), paint, pixels)
            : new DrawCommand(kind, what, from, AtOrigin(to), radius, Corner(to, place), paint, pixels));
    }

    /// <summary>Commands say where they are by their place alone, so that those of a gliding world differ in nothing else.</summary>
    private static SKRect AtOrigin(SKRect area) => SKRect.Create(area.Width, area.Height);

    /// <summary>
    /// The place from which an area's upper left corner is the origin. Steps far below a pixel keep the last digits from
    /// depending on where in the window something is.
    /// </summary>
    private static Matrix3x2 Corner(SKRect area, in Matrix3x2 place)
    {
        const float steps = 1024;
        var corner = System.Numerics.Vector2.Transform(new(area.Left, area.Top), place);
        return place with { M31 = MathF.Round(corner.X * steps) / steps, M32 = MathF.Round(corner.Y * steps) / steps };
    }

    /// <summary>All whole pixels that an area touches within the clip.</summary>
    private SKRectI Pixels(SKRect area, in Matrix3x2 place)
    {
        var halfWidth = (MathF.Abs(place.M11) * area.Width + MathF.Abs(place.M21) * area.Height) / 2;
        var halfHeight = (MathF.Abs(place.M12) * area.Width + MathF.Abs(place.M22) * area.Height) / 2;
        var middle = System.Numerics.Vector2.Transform(new(area.MidX, area.MidY), place);
        // Soft edges reach half a pixel beyond the shape.
        var touched = new SKRect(middle.X - halfWidth - 0.5f, middle.Y - halfHeight - 0.5f, middle.X + halfWidth + 0.5f, middle.Y + halfHeight + 0.5f);
        touched.Intersect(ClipBounds);
        return SKRectI.Ceiling(touched, outwards: true);
    }
}
