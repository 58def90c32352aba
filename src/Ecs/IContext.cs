namespace Hollowmarch.Ecs;

/// <summary>One world of entities and what is known of its components.</summary>
public interface IContext
{
    string Name { get; }

    /// <summary>The component names in index order.</summary>
    IReadOnlyList<string> ComponentNames { get; }

    /// <summary>The component classes in index order.</summary>
    IReadOnlyList<Type> ComponentTypes { get; }

    /// <summary>The number of living entities.</summary>
    int Count { get; }

    Entity CreateEntity();

    void DestroyAllEntities();

    /// <summary>Empties all collectors and lets them gather no more: nobody will ask them again.</summary>
    void StopCollectors();

    /// <summary>Destroys all entities and numbers new ones from 0 again.</summary>
    void Reset();
}

/// <summary>A context with its own entity class.</summary>
public interface IContext<TEntity> : IContext
    where TEntity : Entity
{
    new TEntity CreateEntity();

    /// <summary>A snapshot in the order of creation. Read it only: it is shared until the next change.</summary>
    TEntity[] GetEntities();

    /// <summary>The group of the matcher, the same for equal matchers.</summary>
    IGroup<TEntity> GetGroup(Matcher<TEntity> matcher);

    /// <summary>
    /// Gathers entities from now on, for example with
    /// <c>CreateCollector(GameMatcher.Position, GameMatcher.Destroyed.Removed())</c>.
    /// </summary>
    ICollector<TEntity> CreateCollector(params ReadOnlySpan<Trigger<TEntity>> triggers);
}

/// <summary>What an entity needs of its context.</summary>
internal interface IEntityOwner : IContext
{
    /// <summary>Refuses a component that an index cannot take, before anything has changed.</summary>
    void Check(Entity entity, int index, IComponent component);

    void Added(Entity entity, int index, IComponent component);

    void Replaced(Entity entity, int index, IComponent previous, IComponent component);

    void Removed(Entity entity, int index, IComponent component);

    void Destroyed(Entity entity);

    IComponent? TakeSpare(int index);
}
