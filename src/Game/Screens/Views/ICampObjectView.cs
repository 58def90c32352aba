namespace Quorvel.Pinegrove;

/// A part of an object's picture that needs to know what it shows.
public interface ICampObjectView
{
    void Show(GameEntity entity);

    void Destroy(GameEntity entity);
}
