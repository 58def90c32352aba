namespace Quorvel.Pinegrove;

/// <summary>Moves a view through the physics of the board.</summary>
public interface IPhysicsBody
{
    Vector2 velocity { get; set; }

    void MovePosition(Vector2 position);
}
