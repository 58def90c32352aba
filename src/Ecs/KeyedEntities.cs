namespace Hollowmarch.Ecs;

/// <summary>The sets of entities of an index. Most are small, so they are plain lists.</summary>
internal sealed class KeyedEntities<TEntity, TKey>
    where TKey : notnull
{
    private readonly Dictionary<TKey, Members> sets = [];

    public TEntity[] Get(TKey key) => sets.TryGetValue(key, out var members) ? members.Snapshot ??= [.. members.List] : [];

    public void Add(TKey key, TEntity entity)
    {
        if (!sets.TryGetValue(key, out var members))
            sets.Add(key, members = new Members());

        members.List.Add(entity);
        members.Snapshot = null;
    }

    public void Remove(TKey key, TEntity entity)
    {
        if (!sets.TryGetValue(key, out var members))
            return;

        members.List.Remove(entity);
        members.Snapshot = null;
        if (members.List.Count == 0)
            sets.Remove(key);
    }

    private sealed class Members
    {
        public readonly List<TEntity> List = [];
        public TEntity[]? Snapshot;
    }
}
