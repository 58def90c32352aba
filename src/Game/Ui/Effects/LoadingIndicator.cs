namespace Quorvel.Pinegrove;

/// <summary>Turns while something is awaited.</summary>
public sealed class LoadingIndicator : Behaviour
{
    /// <summary>Degrees a second.</summary>
    public float speed = 200;

    protected override void OnFrame() => Transform.Rotation += speed * Time.DeltaTime;
}
