namespace Quorvel.Pinegrove;

/// <summary>
/// A behaviour of a view that follows its entity's components while the view shows that entity. Listeners belong to the
/// view's own template; what a view borrows later must carry none.
/// </summary>
public interface IEntityListener
{
    void RegisterListeners(GameEntity entity);

    void UnregisterListeners(GameEntity entity);
}
