using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Draws the world as its camera sees it.</summary>
internal sealed class WorldPainter
{
    private static readonly Paint KeepInside = Paint.Plain with { Blend = SKBlendMode.DstIn };
    private static readonly Paint KeepOutside = Paint.Plain with { Blend = SKBlendMode.DstOut };

    private static int lastView;

    private DisplayList displayList = null!;
    private Matrix3x2 view;
    private int viewNumber; // another one for each view, also of other painters
    private Rect window;
    private float zoom;
    private int zoomRest;

    public void Draw(DisplayList target)
    {
        if (WorldCamera.Main is not { } camera)
            return;
        SetView(target, camera.View.Center, camera.Zoom * Screen.PixelsPerUnit);
        target.View = view;
        foreach (var renderer in camera.SceneObject.Scene.DrawOrder.BehindScreens)
            Draw(renderer);
    }

    /// <summary>Draws what the player carries, when the screens have been drawn into the same picture.</summary>
    public void DrawCarried()
    {
        if (WorldCamera.Main is not { } camera)
            return;
        foreach (var renderer in camera.SceneObject.Scene.DrawOrder.BeforeScreens)
            Draw(renderer);
    }

    /// <summary>Draws the same into a picture that is not the window's.</summary>
    public void DrawView(DisplayList target)
    {
        if (WorldCamera.Main is not { } camera)
            return;
        SetView(target, camera.View.Center, target.Size.Height / (2 * camera.Size));
        var order = camera.SceneObject.Scene.DrawOrder;
        foreach (var renderer in order.Renderers)
            Draw(renderer);
        // The renderers know their places in that picture now, not those in the window.
        order.Changed();
    }

    /// <summary>Draws one object with everything below it, as icons are drawn: sharp, without ground shadows or particles.</summary>
    public void DrawIcon(DisplayList target, SceneObject root, Rect world)
    {
        SetView(target, world.Center, target.Size.Height / world.Height);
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
    /// <returns>Whether it stays the same until the sprite or the view changes.</returns>
    public bool Draw(Sprite sprite, Rect area, in Matrix3x2 place, Color color, Look look, int rest, SKBlendMode blend = SKBlendMode.SrcOver) =>
        SpritePainter.Draw(displayList, sprite, area, place * view, color, look, zoom / Sprite.PixelsPerUnit, Math.Min(rest, zoomRest), blend);

    /// <summary>Draws a sprite where it is seen. Nearly all sprites rest, so what it draws is worth keeping.</summary>
    public KeptCommand DrawToKeep(Sprite sprite, Rect area, in Matrix3x2 place, Color color, Look look, int rest)
    {
        if (!Sees(area, place))
            return new KeptCommand(viewNumber, place, default);
        var count = displayList.Commands.Length;
        if (!Draw(sprite, area, place, color, look, rest))
            return default;
        return new KeptCommand(viewNumber, place, displayList.Commands.Length > count ? displayList.Commands[^1] : default);
    }

    /// <summary>Draws once more what a sprite has drawn before.</summary>
    /// <returns>False when that no longer holds.</returns>
    public bool Repeat(in KeptCommand kept, in Matrix3x2 place) =>
        kept.View == viewNumber && kept.Place == place && (kept.Command.What == null || displayList.TryRepeat(kept.Command));

    public void Draw(WorldCanvas screen, ScreenPainter screens) =>
        screens.Draw(screen, displayList, view);

    /// <summary>Draws once more what has been drawn within a part of the world, through a filter.</summary>
    /// <param name="filter">Gets the part in pixels.</param>
    public void FilterBackdrop(Rect world, Func<SKRect, SKImageFilter> filter)
    {
        var area = ToPixels(world);
        if (area.IntersectsWith(displayList.ClipBounds))
            displayList.FilterBackdrop(area, filter(area));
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
    private void SetView(DisplayList target, Vector2 center, float newZoom)
    {
        displayList = target;
        zoomRest = newZoom == zoom ? zoomRest + 1 : 0;
        zoom = newZoom;
        var (width, height) = (target.Size.Width, target.Size.Height);
        var newWindow = new Rect(0, 0, width, height);
        var now = new Matrix3x2(zoom, 0, 0, -zoom, MathF.Round(width / 2f - center.x * zoom), MathF.Round(height / 2f + center.y * zoom));
        if (viewNumber == 0 || view != now || window != newWindow)
            viewNumber = ++lastView;
        (view, window) = (now, newWindow);
    }

    private void Draw(WorldRenderer renderer)
    {
        if (renderer.SceneObject is { Scene.HasDestroyed: true, IsDestroyed: true })
            return;
        if (renderer.MaskInteraction == MaskInteraction.None || renderer.Bounds is not { } bounds)
        {
            renderer.Draw(this);
            return;
        }
        var area = ToPixels(bounds.Grow(1 / zoom));
        if (!area.IntersectsWith(displayList.ClipBounds))
            return;
        displayList.Layer(area, Paint.Plain);
        renderer.Draw(this);
        displayList.Layer(area, renderer.MaskInteraction == MaskInteraction.VisibleInsideMask ? KeepInside : KeepOutside);
        foreach (var mask in SpriteMask.Active)
        {
            if (mask.Cuts(renderer))
                mask.Draw(this);
        }
        displayList.End();
        displayList.End();
    }

    private SKRect ToPixels(Rect world)
    {
        var pixels = Cover(world, view);
        return new SKRect(pixels.X, pixels.Y, pixels.XMax, pixels.YMax);
    }
}
