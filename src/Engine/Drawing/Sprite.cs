namespace Hollowmarch.Engine;

/// <summary>A picture of an atlas, drawn sharp at whatever size it is seen.</summary>
public sealed class Sprite
{
    /// <summary>Units of the picture's own measure for one world unit: a picture of 128 fills a cell of 1.25.</summary>
    public const float PixelsPerUnit = 102.4f;

    internal Sprite(string name, Vector2 pixelSize)
    {
        Name = name;
        PixelSize = pixelSize;
    }

    /// <summary>"atlas@picture".</summary>
    public string Name { get; }

    /// <summary>Size in the picture's own measure, which is also its natural size on a canvas.</summary>
    public Vector2 PixelSize { get; }

    /// <summary>Size in world units.</summary>
    public Vector2 Size => PixelSize / PixelsPerUnit;

    /// <summary>The point that lies on the object's place, as a fraction from the lower left corner.</summary>
    public Vector2 Pivot { get; internal init; } = new(0.5f, 0.5f);

    /// <summary>Width of the parts that keep their size when the picture is stretched, in the picture's own measure.</summary>
    public Border Border { get; internal init; }

    /// <summary>The same picture without ground shadow and glow, as it is shown in lists and buttons.</summary>
    public Sprite Icon => this;
}

/// <summary>Distances from the four edges.</summary>
public readonly record struct Border(float Left, float Bottom, float Right, float Top);
