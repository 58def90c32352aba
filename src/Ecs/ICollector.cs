namespace Hollowmarch.Ecs;

/// <summary>
/// Gathers entities whose components changed, each once and in the order of their first change, until it is cleared.
/// An entity stays gathered when it has changed back or died since, so users ask for its present state.
/// </summary>
public interface ICollector<TEntity>
    where TEntity : Entity
{
    int Count { get; }

    /// <summary>A snapshot of what has been gathered. Read it only.</summary>
    TEntity[] GetEntities();

    /// <summary>Moves what has been gathered to the end of the list and starts afresh.</summary>
    void MoveTo(List<TEntity> entities);

    void Clear();

    /// <summary>Gathers again after <see cref="Deactivate"/>. A new collector is active.</summary>
    void Activate();

    /// <summary>Stops gathering and keeps what is there.</summary>
    void Deactivate();
}
