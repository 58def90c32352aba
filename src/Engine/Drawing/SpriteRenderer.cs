using System.Numerics;

namespace Hollowmarch.Engine;

/// <summary>Shows a sprite, its middle at the object's place.</summary>
public sealed class SpriteRenderer : WorldRenderer, IFading, ITinted
{
    private Stillness stillness;

    public Sprite? Sprite { get; set; }

    /// <summary>Multiplied with the picture's colours.</summary>
    public Color Color { get; set; } = Color.White;

    public float Alpha
    {
        get => Color.a;
        set => Color = Color.WithAlpha(value);
    }

    public Look Look { get; set; }

    public bool FlipX { get; set; }

    public bool FlipY { get; set; }

    /// <summary>Size in local units in place of the sprite's own.</summary>
    public Vector2? Size { get; set; }

    /// <summary>The point of the picture that lies on the object's place, as a fraction from its lower left corner.</summary>
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);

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
        var area = Area;
        var place = Transform.RootMatrix;
        if (FlipX || FlipY)
            place = Matrix3x2.CreateScale(FlipX ? -1 : 1, FlipY ? -1 : 1) * place;
        if (painter.Sees(area, place))
            painter.Draw(Sprite, area, place, Color, Look, stillness.See(place, Finish.Of(Look, Color)));
    }
}
