using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>A part of the picture, drawn anew in every frame: the world, the screens above it.</summary>
public interface IFrameLayer
{
    /// <summary>Layers with higher numbers are drawn on top.</summary>
    int Order { get; }

    void Draw(DrawContext context);
}

/// <summary>
/// What a layer draws on. The canvas is in pixels, its origin in the upper left corner, y down; each layer finds
/// it without any transformation or clip and need not tidy up.
/// </summary>
public sealed class DrawContext
{
    public SKCanvas Canvas { get; private set; } = null!;

    /// <summary>Size of the picture in pixels.</summary>
    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>Pixels for one canvas unit.</summary>
    public float Scale { get; private set; }

    /// <summary>The graphics card's context; nothing when the processor draws.</summary>
    public GRContext? Graphics { get; private set; }

    internal void Set(SKCanvas canvas, int width, int height, GRContext? graphics)
    {
        Canvas = canvas;
        Width = width;
        Height = height;
        Scale = Screen.PixelsPerUnit;
        Graphics = graphics;
    }
}
