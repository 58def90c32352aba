namespace Quorvel.Pinegrove;

/// <summary>A part of an object's picture that needs to know what it shows.</summary>
public interface ICampObjectView
{
    void Show(GameEntity entity);

    void Destroy(GameEntity entity);
}
