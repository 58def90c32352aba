namespace Quorvel.Pinegrove;

/// Turns while something is awaited.
public sealed class LoadingIndicator : Behaviour
{
    /// Degrees a second.
    public float speed = 200;

    protected override void OnFrame() => Transform.Rotation += speed * Time.DeltaTime;
}
