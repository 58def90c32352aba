using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// Draws the canvases of the scene. Walking the objects anew in every frame is cheap; what is costly, the layout of
/// texts and boxes, is kept by the objects themselves.
/// </summary>
internal sealed class ScreenPainter
{
    private static readonly Color FocusColor = Color.FromHex("ffb22e");

    private readonly Dictionary<(SKRect, float), SKPath> slices = [];
    private DisplayList displayList = null!;
    private Matrix3x2 view;
    private Matrix3x2 place; // from the present object to pixels
    private float alpha = 1;

    public void Draw(DisplayList target)
    {
        var scale = Screen.PixelsPerUnit;
        displayList = target;
        view = new Matrix3x2(scale, 0, 0, -scale, target.Size.Width / 2f, target.Size.Height / 2f);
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
    public void Draw(WorldCanvas root, DisplayList target, in Matrix3x2 worldView)
    {
        displayList = target;
        view = worldView;
        alpha = 1;
        DrawTree(root.SceneObject, isRoot: true);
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
        // What has shrunk to a point would still be drawn and compared in every frame.
        if (box.LocalScale is { x: 0, y: 0 } || !isRoot && box.Canvas is { IsActive: true, HasOwnOrder: true })
            return;
        if (box.Group is not { IsActive: true } group || group.Alpha == 1)
        {
            DrawNode(box);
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
        if (count == 0 || !bounds.IntersectsWith(displayList.ClipBounds))
            return;
        var before = alpha;
        alpha *= groupAlpha;
        if (count == 1)
        {
            DrawNode(box);
            alpha = before;
            return;
        }
        displayList.Layer(bounds, Paint.Faded(alpha));
        alpha = 1;
        DrawNode(box);
        displayList.End();
        alpha = before;
    }

    private void DrawNode(RectTransform box)
    {
        if (box.Graphic is { IsActive: true } graphic)
            DrawGraphic(graphic);
        if (box.Mask is not { IsActive: true } mask)
            DrawChildren(box.SceneObject);
        else if (PixelBounds(box, box.OwnRect).IntersectsWith(displayList.ClipBounds))
            DrawMasked(box, mask);
    }

    private void DrawMasked(RectTransform box, Mask mask)
    {
        Enter(box);
        var pixels = PixelBounds(box, box.OwnRect);
        var shape = mask.Shape;
        if (shape == null)
            displayList.Clip(SpritePainter.ToSkia(box.OwnRect), mask.CornerRadius, SpritePainter.YDown(place), soft: mask.CornerRadius > 0 || box.Rotation != 0);
        else
            displayList.Layer(pixels, Paint.Plain);
        DrawChildren(box.SceneObject);
        if (shape != null)
        {
            Enter(box);
            displayList.Layer(pixels, Paint.Plain with { Blend = SKBlendMode.DstIn });
            shape.Draw(this);
            displayList.End();
        }
        displayList.End();
    }

    private void DrawChildren(SceneObject place)
    {
        foreach (var child in place.ChildList)
            DrawTree(child);
    }

    private void DrawGraphic(Graphic graphic)
    {
        var box = graphic.Rect;
        graphic.IsCulled = !PixelBounds(box, graphic.DrawnRect).IntersectsWith(displayList.ClipBounds);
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
        return stillness.See(phase, ColorEffect.Of(graphic.Look, graphic.Color * graphic.Shade));
    }

    private static float PartOfPixel(float length) => MathF.Round((length - MathF.Floor(length)) * 64) % 64;

    /// <summary>From now on, drawing is in the object's own coordinates.</summary>
    private void Enter(RectTransform box) => place = box.RootMatrix * view;

    private SKRect PixelBounds(RectTransform box, Rect area) => PixelBounds(box.RootMatrix * view, area);

    private static SKRect PixelBounds(in Matrix3x2 m, Rect area)
    {
        var center = System.Numerics.Vector2.Transform(area.Center, m);
        var halfWidth = (MathF.Abs(m.M11) * area.Width + MathF.Abs(m.M21) * area.Height) / 2;
        var halfHeight = (MathF.Abs(m.M12) * area.Width + MathF.Abs(m.M22) * area.Height) / 2;
        return new SKRect(center.X - halfWidth, center.Y - halfHeight, center.X + halfWidth, center.Y + halfHeight);
    }

    private static SKRect WholePixels(SKRect area) =>
        new(MathF.Round(area.Left), MathF.Round(area.Top), MathF.Round(area.Right), MathF.Round(area.Bottom));

    /// <summary>Draws letters with their upper left corner at a point of the object.</summary>
    /// <param name="stroke">Width of a line around the letters that is drawn with them; 0 draws the letters alone.</param>
    public void DrawText(SKTextBlob letters, Vector2 origin, Color color, Graphic graphic, float stroke = 0)
    {
        var corner = System.Numerics.Vector2.Transform(origin, place);
        var down = SpritePainter.YDown(place) with { M31 = corner.X, M32 = corner.Y };
        displayList.DrawText(letters, down, Colored(color, graphic) with { Line = stroke });
    }

    public void FillRect(Rect area, Color color, Graphic graphic) => DrawBox(area, 0, 0, color, graphic);

    /// <summary>A box with round corners; a line width above 0 draws only its edge, inside the area.</summary>
    public void DrawBox(Rect area, float radius, float line, Color color, Graphic graphic) => displayList.DrawBox(
        SpritePainter.ToSkia(area.Grow(-line / 2)), radius, SpritePainter.YDown(place), Colored(color, graphic) with { Line = line });

    /// <summary>On whole pixels: of two that lie side by side, each finds their common edge by a calculation of its own.</summary>
    public void DrawTexture(Texture texture, Rect area, Graphic graphic)
    {
        var exact = PixelBounds(place, area);
        var whole = WholePixels(exact);
        if (whole.Width <= 0 || whole.Height <= 0)
            return;
        var fit = Matrix3x2.CreateTranslation(-exact.Left, -exact.Top)
            * Matrix3x2.CreateScale(whole.Width / exact.Width, whole.Height / exact.Height) * Matrix3x2.CreateTranslation(whole.Left, whole.Top);
        displayList.Draw(texture.Image, SpritePainter.ToSkia(area), SpritePainter.YDown(place) * fit, Tinted(graphic));
    }

    /// <summary>A sprite that fills an area.</summary>
    public void DrawSprite(Sprite sprite, Rect area, Color color, Graphic graphic, int rest = Stillness.Long)
    {
        color = (color * graphic.Shade).WithAlpha(color.a * graphic.Shade.a * alpha);
        SpritePainter.Draw(displayList, sprite, area, place, color, graphic.Look, Screen.PixelsPerUnit, rest);
    }

    /// <summary>A part of a sprite, cut straight or like a slice of a cake.</summary>
    public void DrawFilled(Sprite sprite, Rect area, FillFrom from, float amount, Graphic graphic, int rest)
    {
        if (amount <= 0)
            return;
        var depth = displayList.Depth;
        if (amount < 1)
            ClipPart(SpritePainter.ToSkia(area), from, amount);
        DrawSprite(sprite, area, graphic.Color, graphic, rest);
        displayList.EndTo(depth);
    }

    private void ClipPart(SKRect area, FillFrom from, float amount)
    {
        var down = SpritePainter.YDown(place);
        if (from is FillFrom.Clockwise or FillFrom.CounterClockwise)
        {
            displayList.Clip(SliceOf(area, from == FillFrom.Clockwise ? 360 * amount : -360 * amount), area, down);
            return;
        }
        var part = from switch
        {
            FillFrom.Left => new SKRect(area.Left, area.Top, area.Left + area.Width * amount, area.Bottom),
            FillFrom.Right => new SKRect(area.Right - area.Width * amount, area.Top, area.Right, area.Bottom),
            FillFrom.Bottom => new SKRect(area.Left, area.Bottom - area.Height * amount, area.Right, area.Bottom),
            _ => new SKRect(area.Left, area.Top, area.Right, area.Top + area.Height * amount),
        };
        displayList.Clip(part, 0, down, soft: true);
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
        if (scale <= 0 || sprite.At(unit * scale, rest) is not { } copy)
            return;
        var dot = scale * sprite.PixelSize.y / copy.Height; // one pixel of the copy, in units of the object
        if (rest > 0 && place.M12 == 0 && place.M21 == 0 && place.M11 > 0 && MathF.Abs(dot * unit - 1) < 0.05f)
        {
            // At rest it lies on whole pixels, dot by dot, so that its lines are sharp.
            displayList.DrawSliced(copy, WholePixels(PixelBounds(place, area)), Matrix3x2.Identity, Tinted(graphic));
            return;
        }
        var target = SpritePainter.ToSkia(area);
        displayList.DrawSliced(copy, new SKRect(target.Left / dot, target.Top / dot, target.Right / dot, target.Bottom / dot),
            Matrix3x2.CreateScale(dot) * SpritePainter.YDown(place), Tinted(graphic));
    }

    private Paint Colored(Color color, Graphic graphic) => new(
        (color * graphic.Shade).WithAlpha(color.a * graphic.Color.a * graphic.Shade.a * alpha), graphic.Look.Filter);

    private Paint Tinted(Graphic graphic) => Paint.Faded(graphic.Color.a * graphic.Shade.a * alpha) with
    {
        Filter = ColorEffect.Of(graphic.Look, graphic.Color * graphic.Shade).Filter,
    };
}
