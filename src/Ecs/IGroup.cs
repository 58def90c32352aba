namespace Hollowmarch.Ecs;

/// <summary>A component made the entity join or leave the group, or was replaced while it was in it.</summary>
public delegate void GroupChanged<TEntity>(IGroup<TEntity> group, TEntity entity, int index, IComponent component)
    where TEntity : Entity;

public delegate void GroupUpdated<TEntity>(
    IGroup<TEntity> group, TEntity entity, int index, IComponent previous, IComponent component)
    where TEntity : Entity;

/// <summary>
/// All entities that a matcher selects, always current. Its events run inside the change that causes them, once all
/// groups, indices and collectors know of it. A replacement raises removed, added and updated, in this order.
/// </summary>
public interface IGroup<TEntity>
    where TEntity : Entity
{
    event GroupChanged<TEntity>? EntityAdded;

    event GroupChanged<TEntity>? EntityRemoved;

    event GroupUpdated<TEntity>? EntityUpdated;

    Matcher<TEntity> Matcher { get; }

    int Count { get; }

    bool Contains(TEntity entity);

    /// <summary>
    /// A snapshot in the order in which the entities joined, safe to walk while they change. Read it only: it is shared
    /// until the group changes.
    /// </summary>
    TEntity[] GetEntities();

    /// <summary>The only entity or null. More than one is an error.</summary>
    TEntity? GetSingleEntity();
}
