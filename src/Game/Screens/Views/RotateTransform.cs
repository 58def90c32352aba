namespace Quorvel.Pinegrove;

/// Turns its object without end.
public sealed class RotateTransform : Behaviour
{
    /// Degrees in a second.
    public float speed = 1;

    protected override void OnFrame() => Transform.Rotation += speed * Time.DeltaTime;
}
