namespace Quorvel.Pinegrove;

/// <summary>Turns its object without end.</summary>
public sealed class RotateTransform : Behaviour
{
    /// <summary>Degrees in a second.</summary>
    public float speed = 1;

    protected override void OnFrame() => Transform.Rotation += speed * Time.DeltaTime;
}
