namespace Quorvel.Pinegrove;

/// <summary>Lets a flying icon look like the board object that it stands for.</summary>
public sealed class CampObjectFloatingImageView : Behaviour, FloatingImageManager.IFloatingImageView
{
    /// <summary>Canvas units for one of the board.</summary>
    private const float Scale = 100;

    public Image picture = null!;

    /// <param name="metadata">The object's id.</param>
    public void Init(object? metadata)
    {
        var drawing = Kit.Drawing($"{metadata}");
        picture.Sprite = drawing;
        picture.Rect.SizeDelta = drawing.PixelSize * (Scale / Sprite.PixelsPerUnit);
    }
}
