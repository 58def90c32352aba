namespace Hollowmarch.Engine;

/// <summary>Cuts everything below its object at the object's rectangle, or at the shape of the image on it.</summary>
public sealed class Mask : Behaviour
{
    /// <summary>Rounds the corners of the rectangle.</summary>
    public float CornerRadius { get; set; }

    /// <summary>The image whose shape cuts, if any.</summary>
    internal Image? Shape => Rect.Graphic is Image { Sprite: not null, IsActive: true } image ? image : null;

    internal override void Join(SceneObject sceneObject)
    {
        base.Join(sceneObject);
        Rect.Mask = this;
    }
}
