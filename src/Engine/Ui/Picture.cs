namespace Hollowmarch.Engine;

/// <summary>A finished texture in a canvas.</summary>
public sealed class Picture : Graphic
{
    public Texture? Texture { get; set; }

    internal override void Draw(ScreenPainter painter)
    {
        if (Texture != null)
            painter.DrawTexture(Texture, Rect.OwnRect, this);
    }
}
