namespace Quorvel.Pinegrove;

/// <summary>Moves its object evenly. Nothing stops it: shapes are only asked for, they never collide. Nothing shows it yet.</summary>
public sealed class PhysicsBody : Behaviour, IPhysicsBody
{
    public Vector2 velocity { get; set; }

    public void MovePosition(Vector2 position) => Transform.Position = position;

    protected override void OnFrame() => Transform.Position += (Vector3)(velocity * Time.DeltaTime);
}
