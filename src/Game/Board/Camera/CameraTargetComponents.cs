namespace Quorvel.Pinegrove;

/// The camera glides to a position and zoom.
[Game]
public sealed class CameraTargetComponent : IComponent
{
    public Vector2 position;
    public float zoom;
    public float duration;
    public Easing.Functions easing;
}
