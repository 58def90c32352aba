namespace Hollowmarch.Engine;

/// <summary>Cuts sprites that ask for it by the shape of a picture.</summary>
public sealed class SpriteMask : Behaviour
{
    public Sprite? Sprite { get; set; }
}
