namespace Hollowmarch.Ecs;

/// <summary>The subscribers of one event on one entity, in the order of their registration.</summary>
public abstract class ListenerComponent<TListener> : IComponent
{
    public List<TListener> value = [];
}
