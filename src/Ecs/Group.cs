namespace Hollowmarch.Ecs;

internal sealed class Group<TEntity>(Matcher<TEntity> matcher) : IGroup<TEntity>
    where TEntity : Entity
{
    private readonly EntitySet<TEntity> entities = new();
    private Collector<TEntity>[] addedCollectors = [];
    private Collector<TEntity>[] removedCollectors = [];

    public event GroupChanged<TEntity>? EntityAdded;

    public event GroupChanged<TEntity>? EntityRemoved;

    public event GroupUpdated<TEntity>? EntityUpdated;

    public Matcher<TEntity> Matcher => matcher;

    public int Count => entities.Count;

    public bool Contains(TEntity entity) => entities.Contains(entity);

    public TEntity[] GetEntities() => entities.ToArray();

    public TEntity? GetSingleEntity() => entities.Count switch
    {
        0 => null,
        1 => entities.ToArray()[0],
        _ => throw new EcsException(
            $"{this} holds {entities.Count} entities where one at most is expected.",
            "Let one entity at a time carry a unique component."),
    };

    /// <summary>Fills a new group, which nobody listens to yet.</summary>
    public void Fill(TEntity entity)
    {
        if (matcher.Matches(entity))
            entities.Add(entity);
    }

    /// <summary>Lets the entity join or leave after one of its components came or went.</summary>
    public GroupChange Update(TEntity entity)
    {
        if (matcher.Matches(entity))
        {
            if (!entities.Add(entity))
                return GroupChange.None;

            Gather(addedCollectors, entity);
            return GroupChange.Added;
        }

        if (!entities.Remove(entity))
            return GroupChange.None;

        Gather(removedCollectors, entity);
        return GroupChange.Removed;
    }

    public GroupChange Replace(TEntity entity)
    {
        if (!entities.Contains(entity))
            return GroupChange.None;

        Gather(addedCollectors, entity);
        Gather(removedCollectors, entity);
        return GroupChange.Replaced;
    }

    public bool IsHeard(GroupChange change) => change switch
    {
        GroupChange.None => false,
        GroupChange.Added => EntityAdded != null,
        GroupChange.Removed => EntityRemoved != null,
        _ => EntityAdded != null || EntityRemoved != null || EntityUpdated != null,
    };

    public void Report(GroupChange change, TEntity entity, int index, IComponent previous, IComponent component)
    {
        if (change.HasFlag(GroupChange.Removed))
            EntityRemoved?.Invoke(this, entity, index, previous);
        if (change.HasFlag(GroupChange.Added))
            EntityAdded?.Invoke(this, entity, index, component);
        if (change == GroupChange.Replaced)
            EntityUpdated?.Invoke(this, entity, index, previous, component);
    }

    public void Attach(Collector<TEntity> collector, GroupChange change)
    {
        if (change.HasFlag(GroupChange.Added))
            addedCollectors = [.. addedCollectors, collector];
        if (change.HasFlag(GroupChange.Removed))
            removedCollectors = [.. removedCollectors, collector];
    }

    public void Detach(Collector<TEntity> collector)
    {
        addedCollectors = [.. addedCollectors.Where(other => other != collector)];
        removedCollectors = [.. removedCollectors.Where(other => other != collector)];
    }

    public override string ToString() => $"Group {matcher}";

    private static void Gather(Collector<TEntity>[] collectors, TEntity entity)
    {
        foreach (var collector in collectors)
            collector.Gather(entity);
    }
}
