namespace Hollowmarch.Engine;

public enum ImageKind { Simple, Sliced, Filled }

/// <summary>The side at which a filled image begins, or the direction in which it fills from the top.</summary>
public enum FillFrom { Left, Right, Bottom, Top, Clockwise, CounterClockwise }

/// <summary>A sprite in a canvas; without a sprite, a plain coloured rectangle.</summary>
public class Image : Graphic
{
    private Stillness stillness;

    public Sprite? Sprite { get; set; }

    public ImageKind Kind { get; set; }

    /// <summary>Size of a sliced sprite's fixed edges, as a multiple of their natural size.</summary>
    public float BorderScale { get; set; } = 1;

    /// <summary>The visible part of a filled image, from 0 to 1.</summary>
    public float FillAmount { get; set => field = Math.Clamp(value, 0f, 1f); } = 1;

    public FillFrom FillFrom { get; set; }

    /// <summary>Keeps the sprite's proportions, centred in the rectangle.</summary>
    public bool PreserveAspect { get; set; }

    /// <summary>Keeps the proportions by standing out of the rectangle, not by leaving a part of it free. For what fills the window.</summary>
    public bool Covers { get; set; }

    internal override void Draw(ScreenPainter painter)
    {
        var area = Rect.OwnRect;
        if (Sprite == null)
        {
            painter.FillRect(area, Color.WithAlpha(1), this);
            return;
        }
        var rest = painter.RestOf(this, ref stillness);
        if (Kind == ImageKind.Sliced)
            painter.DrawSliced(Sprite, area, BorderScale, this, rest);
        else if (Kind == ImageKind.Filled)
            painter.DrawFilled(Sprite, Placed(area, Sprite), FillFrom, FillAmount, this, rest);
        else
            painter.DrawSprite(Sprite, Placed(area, Sprite), Color, this, rest);
    }

    private Rect Placed(Rect area, Sprite sprite)
    {
        if (!PreserveAspect && !Covers)
            return area;
        var size = sprite.PixelSize;
        var (across, along) = (area.Width / size.x, area.Height / size.y);
        var scale = Covers ? MathF.Max(across, along) : MathF.Min(across, along);
        return Engine.Rect.FromCenter(area.Center, size * scale);
    }
}
