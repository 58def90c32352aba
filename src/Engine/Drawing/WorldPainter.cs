using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Draws the world as its camera sees it.</summary>
internal sealed class WorldPainter : IFrameLayer
{
    private static readonly SKPaint KeepInside = new() { BlendMode = SKBlendMode.DstIn };
    private static readonly SKPaint KeepOutside = new() { BlendMode = SKBlendMode.DstOut };

    private SKCanvas canvas = null!;
    private Matrix3x2 view;
    private Rect window;
    private float zoom;
    private int zoomRest;

    public int Order => 0;

    public void Draw(DrawContext context)
    {
        PrintRoom.BeginFrame(context.Graphics);
        if (WorldCamera.Main is not { } camera)
            return;
        var size = new Vector2(context.Width, context.Height);
        Look(context.Canvas, camera.Transform.Position, camera.Zoom * context.Scale, size);
        foreach (var renderer in camera.SceneObject.Scene.DrawOrder.Renderers)
            Draw(renderer);
    }

    /// <summary>Draws one object with everything below it, as icons are drawn: sharp, without ground shadows or particles.</summary>
    public void DrawIcon(SKCanvas target, SceneObject root, Rect world, Vector2 size)
    {
        Look(target, world.Center, size.y / world.Height, size);
        foreach (var renderer in new DrawOrder([root]).Renderers)
        {
            if (renderer is not ParticleEmitter)
                Draw(renderer);
        }
        // The renderers know their places in the icon now, not those in the scene.
        root.Scene.DrawOrder.Changed();
    }

    /// <summary>Whether an area, given in coordinates of the object at that place, reaches into the picture.</summary>
    public bool Sees(Rect area, in Matrix3x2 place) => Cover(area, place * view).Overlaps(window);

    /// <param name="place">From the object's coordinates to the world.</param>
    public void Draw(Sprite sprite, Rect area, in Matrix3x2 place, Color color, Look look, int rest, SKBlendMode blend = SKBlendMode.SrcOver) =>
        SpritePainter.Draw(canvas, sprite, area, place * view, color, look, zoom / Sprite.PixelsPerUnit, Math.Min(rest, zoomRest), blend);

    public void Draw(WorldCanvas screen, ScreenPainter screens) =>
        screens.Draw(screen, canvas, view, new SKRect(0, 0, window.Width, window.Height));

    /// <summary>Draws once more what has been drawn within a part of the world, through a filter.</summary>
    /// <param name="filter">Gets the part in pixels.</param>
    public void Bend(Rect world, Func<SKRect, SKImageFilter> filter)
    {
        var area = ToPixels(world);
        if (!area.IntersectsWith(new SKRect(0, 0, window.Width, window.Height)))
            return;
        using var backdrop = filter(area);
        canvas.ResetMatrix();
        canvas.Save();
        canvas.ClipRect(area);
        canvas.SaveLayer(new SKCanvasSaveLayerRec { Bounds = area, Backdrop = backdrop });
        canvas.Restore();
        canvas.Restore();
    }

    /// <summary>The upright rectangle around an area at some place.</summary>
    public static Rect Cover(Rect area, in Matrix3x2 place)
    {
        var center = System.Numerics.Vector2.Transform(area.Center, place);
        var width = MathF.Abs(place.M11) * area.Width + MathF.Abs(place.M21) * area.Height;
        var height = MathF.Abs(place.M12) * area.Width + MathF.Abs(place.M22) * area.Height;
        return Rect.FromCenter(center, new Vector2(width, height));
    }

    /// <summary>The view moves by whole pixels, so that resting sprites stay on theirs while the camera glides.</summary>
    private void Look(SKCanvas target, Vector2 center, float newZoom, Vector2 size)
    {
        canvas = target;
        zoomRest = newZoom == zoom ? zoomRest + 1 : 0;
        zoom = newZoom;
        window = new Rect(0, 0, size.x, size.y);
        view = new Matrix3x2(zoom, 0, 0, -zoom, MathF.Round(size.x / 2 - center.x * zoom), MathF.Round(size.y / 2 + center.y * zoom));
    }

    private void Draw(WorldRenderer renderer)
    {
        if (renderer.SceneObject.IsDestroyed)
            return;
        if (renderer.MaskInteraction == MaskInteraction.None || renderer.Bounds is not { } bounds)
        {
            renderer.Draw(this);
            return;
        }
        var area = ToPixels(bounds.Grow(1 / zoom));
        canvas.ResetMatrix();
        canvas.SaveLayer(area, null);
        renderer.Draw(this);
        canvas.ResetMatrix();
        canvas.SaveLayer(area, renderer.MaskInteraction == MaskInteraction.VisibleInsideMask ? KeepInside : KeepOutside);
        foreach (var mask in SpriteMask.Active)
        {
            if (mask.Cuts(renderer))
                mask.Draw(this);
        }
        canvas.Restore();
        canvas.Restore();
    }

    private SKRect ToPixels(Rect world)
    {
        var pixels = Cover(world, view);
        return new SKRect(pixels.X, pixels.Y, pixels.XMax, pixels.YMax);
    }
}
