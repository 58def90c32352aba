namespace Hollowmarch.Ecs;

/// <summary>What all lists of subscribers have in common, whatever the event is.</summary>
internal interface IListenerComponent : IComponent
{
    void Add(object listener);

    /// <summary>Whether somebody else is still listening.</summary>
    bool Remove(object listener);
}

/// <summary>The subscribers of one event on one entity, in the order of their registration.</summary>
public abstract class ListenerComponent<TListener> : IListenerComponent
{
    public List<TListener> value = [];

    void IListenerComponent.Add(object listener) => value.Add((TListener)listener);

    bool IListenerComponent.Remove(object listener)
    {
        value.Remove((TListener)listener);
        return value.Count > 0;
    }
}
