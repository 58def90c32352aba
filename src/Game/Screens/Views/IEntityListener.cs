namespace Quorvel.Pinegrove;

/// <summary>
/// A behaviour of a view that hears the events its class header names while the view shows an entity. Listeners belong to
/// the view's own template; what a view borrows later must carry none.
/// </summary>
public interface IEntityListener
{
    void RegisterListeners(GameEntity entity) => entity.AddListeners(this);

    void UnregisterListeners(GameEntity entity) => entity.RemoveListeners(this);
}
