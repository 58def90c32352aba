namespace Quorvel.Pinegrove;

/// <summary>A part of an object's picture that needs to know what it shows, and hears the events its class header names.</summary>
public interface ICampObjectView
{
    void Show(GameEntity entity) => entity.AddListeners(this);

    void Destroy(GameEntity entity) => entity.RemoveListeners(this);
}
