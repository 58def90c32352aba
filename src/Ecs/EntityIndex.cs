namespace Hollowmarch.Ecs;

/// <summary>
/// Finds entities by a value in one of their components. An index is current before anybody hears of a change. It takes
/// its keys from the component handed over, so a key field must not be changed in place.
/// </summary>
public abstract class EntityIndex<TEntity>(string name, int component)
    where TEntity : Entity
{
    /// <summary>The name under which the context knows the index.</summary>
    public string Name { get; } = name;

    /// <summary>The index covers exactly the entities that have this component.</summary>
    public int Component { get; } = component;

    /// <summary>Raises an error when the entity cannot be filed with this component. Changes nothing.</summary>
    internal abstract void Check(TEntity entity, IComponent component);

    internal abstract void Add(TEntity entity, IComponent component);

    internal abstract void Remove(TEntity entity, IComponent component);

    private protected EcsException MissingKey(TEntity entity) =>
        new($"{entity} has no key for the index {Name}.", $"Give {entity.Context.ComponentNames[Component]} its key before adding it.");
}

/// <summary>At most one entity for a key.</summary>
public sealed class PrimaryEntityIndex<TEntity, TKey>(string name, int component, Func<IComponent, TKey> getKey)
    : EntityIndex<TEntity>(name, component)
    where TEntity : Entity
    where TKey : notnull
{
    private readonly Dictionary<TKey, TEntity> entities = [];

    public TEntity? GetEntity(TKey key) => entities.GetValueOrDefault(key);

    internal override void Check(TEntity entity, IComponent component)
    {
        var key = getKey(component) ?? throw MissingKey(entity);
        if (entities.TryGetValue(key, out var other) && other != entity)
        {
            throw new EcsException(
                $"The index {Name} holds {other} for '{key}' already, so {entity} cannot have that key.",
                $"Look for the key in the context {entity.Context.Name} first.");
        }
    }

    internal override void Add(TEntity entity, IComponent component) => entities[getKey(component)] = entity;

    internal override void Remove(TEntity entity, IComponent component) => entities.Remove(getKey(component));
}

/// <summary>Any number of entities for a key.</summary>
public sealed class EntityIndex<TEntity, TKey>(string name, int component, Func<IComponent, TKey> getKey)
    : EntityIndex<TEntity>(name, component)
    where TEntity : Entity
    where TKey : notnull
{
    private readonly KeyedEntities<TEntity, TKey> entities = new();

    /// <summary>A snapshot in the order of filing, empty when no entity has the key. Read it only.</summary>
    public TEntity[] GetEntities(TKey key) => entities.Get(key);

    internal override void Check(TEntity entity, IComponent component)
    {
        if (getKey(component) is null)
            throw MissingKey(entity);
    }

    internal override void Add(TEntity entity, IComponent component) => entities.Add(getKey(component), entity);

    internal override void Remove(TEntity entity, IComponent component) => entities.Remove(getKey(component), entity);
}

/// <summary>Any number of entities for a key, and any number of keys for an entity.</summary>
public abstract class MultiKeyEntityIndex<TEntity, TKey>(string name, int component) : EntityIndex<TEntity>(name, component)
    where TEntity : Entity
    where TKey : notnull
{
    private readonly KeyedEntities<TEntity, TKey> entities = new();

    protected abstract IEnumerable<TKey> GetKeys(IComponent component);

    /// <summary>A snapshot in the order of filing, empty when no entity has the key. Read it only.</summary>
    protected TEntity[] GetEntities(TKey key) => entities.Get(key);

    internal override void Check(TEntity entity, IComponent component)
    {
        if (GetKeys(component).Any(key => key is null))
            throw MissingKey(entity);
    }

    internal override void Add(TEntity entity, IComponent component)
    {
        foreach (var key in GetKeys(component).Distinct())
            entities.Add(key, entity);
    }

    internal override void Remove(TEntity entity, IComponent component)
    {
        foreach (var key in GetKeys(component))
            entities.Remove(key, entity);
    }
}
