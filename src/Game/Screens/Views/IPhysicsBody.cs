namespace Quorvel.Pinegrove;

/// Moves a view through the physics of the board.
public interface IPhysicsBody
{
    Vector2 velocity { get; set; }

    void MovePosition(Vector2 position);
}
