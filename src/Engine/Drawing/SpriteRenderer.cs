namespace Hollowmarch.Engine;

/// <summary>Shows a sprite at its object's place.</summary>
public sealed class SpriteRenderer : WorldRenderer, IFading, ITinted
{
    public Sprite? Sprite { get; set; }

    /// <summary>Multiplied with the picture's colours.</summary>
    public Color Color { get; set; } = Color.White;

    public float Alpha
    {
        get => Color.a;
        set => Color = Color.WithAlpha(value);
    }

    public bool FlipX { get; set; }

    public bool FlipY { get; set; }

    public Look Look { get; set; }

    /// <summary>Size in local units in place of the sprite's own.</summary>
    public Vector2? Size { get; set; }

    public override Rect Bounds => default;
}
