using System.Numerics;

namespace Hollowmarch.Engine;

/// <summary>Shows a sprite, its middle at the object's place.</summary>
public sealed class SpriteRenderer : WorldRenderer, IFading
{
    private Stillness stillness;
    private KeptCommand kept;

    public Sprite? Sprite { get; set => Set(ref field, value); }

    /// <summary>Multiplied with the picture's colours.</summary>
    public Color Color { get; set => Set(ref field, value); } = Color.White;

    public float Alpha
    {
        get => Color.a;
        set => Color = Color.WithAlpha(value);
    }

    public Look Look { get; set => Set(ref field, value); }

    public bool FlipX { get; set => Set(ref field, value); }

    /// <summary>Size in local units in place of the sprite's own.</summary>
    public Vector2? Size { get; set => Set(ref field, value); }

    /// <summary>The point of the picture that lies on the object's place, as a fraction from its lower left corner.</summary>
    public Vector2 Pivot { get; set => Set(ref field, value); } = new(0.5f, 0.5f);

    public override Rect? Bounds => Sprite == null ? null : WorldPainter.Cover(Area, Transform.RootMatrix);

    private Rect Area
    {
        get
        {
            var size = Size ?? Sprite!.Size;
            return new Rect(-size.x * Pivot.x, -size.y * Pivot.y, size.x, size.y);
        }
    }

    internal override void Draw(WorldPainter painter)
    {
        if (Sprite == null || Color.a <= 0)
            return;
        var place = Transform.RootMatrix;
        if (FlipX)
            place = Matrix3x2.CreateScale(-1, 1) * place;
        if (!painter.Repeat(kept, place))
            kept = painter.DrawToKeep(Sprite, Area, place, Color, Look, stillness.See(place, ColorEffect.Of(Look, Color)));
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        kept = default;
    }
}
