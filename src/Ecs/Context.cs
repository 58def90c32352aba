/*
 * Creates entities, hands out one shared group per matcher, and keeps tables that lead from a
 * component index to the groups and indices it concerns. An entity calls back through
 * IEntityOwner: Check before it stores a component, then Added, Removed or Replaced once its own
 * array has changed, and Destroyed last. Those callbacks update the indices, then the groups, and
 * queue what listeners must hear in one shared list. Component objects that leave an entity may be
 * kept as spares for later use.
 */
namespace Hollowmarch.Ecs;

/// <summary>
/// Holds the entities of one world with their groups, collectors and indices. A change of a component goes in two steps:
/// first everything here is brought up to date, then the listeners of the groups are called.
/// </summary>
public abstract class Context<TEntity> : IContext<TEntity>, IEntityOwner
    where TEntity : Entity, new()
{
    private readonly EntitySet<TEntity> entities = new();
    private readonly Stack<int> freeSlots = new();
    /// <summary>
    /// One stack per component index, null until TakeSpare first asks for that kind. Components of
    /// kinds nobody asks for are therefore not kept.
    /// </summary>
    private readonly Stack<IComponent>?[] spares;
    private readonly Dictionary<Matcher<TEntity>, Group<TEntity>> groups = [];
    private readonly Group<TEntity>[][] groupsByComponent;
    private readonly Group<TEntity>?[] uniqueGroups;
    private readonly List<Collector<TEntity>> collectors = [];
    private readonly Dictionary<string, EntityIndex<TEntity>> indices = [];
    private readonly EntityIndex<TEntity>[][] indicesByComponent;
    /// <summary>
    /// Used like a stack: a change made by a listener puts its reports behind those still being
    /// worked through, and takes them off before it returns.
    /// </summary>
    private readonly List<(Group<TEntity> Group, GroupChange Change)> reports = [];
    private int nextCreationIndex;

    protected Context(string name, IReadOnlyList<string> componentNames, IReadOnlyList<Type> componentTypes)
    {
        Name = name;
        ComponentNames = componentNames;
        ComponentTypes = componentTypes;

        var kinds = componentNames.Count;
        spares = new Stack<IComponent>?[kinds];
        uniqueGroups = new Group<TEntity>?[kinds];
        groupsByComponent = new Group<TEntity>[kinds][];
        indicesByComponent = new EntityIndex<TEntity>[kinds][];
        // All slots share one empty array, which works because the inner arrays are replaced by
        // longer ones and not written to.
        Array.Fill(groupsByComponent, []);
        Array.Fill(indicesByComponent, []);
    }

    public string Name { get; }

    public IReadOnlyList<string> ComponentNames { get; }

    public IReadOnlyList<Type> ComponentTypes { get; }

    public int Count => entities.Count;

    Entity IContext.CreateEntity() => CreateEntity();

    /// <summary>
    /// With slots 0, 1 and 2 in use and 1 then freed, the next entity gets slot 1 and the one after
    /// it slot 3, so slots stay small enough to serve as array positions.
    /// </summary>
    public TEntity CreateEntity()
    {
        // Without free slots the living entities hold exactly the slots below their number.
        var slot = freeSlots.TryPop(out var free) ? free : entities.Count;
        var entity = new TEntity();
        entity.Start(this, nextCreationIndex++, slot);
        entities.Add(entity);
        return entity;
    }

    public TEntity[] GetEntities() => entities.ToArray();

    public void DestroyAllEntities()
    {
        foreach (var entity in GetEntities())
        {
            // A listener may have destroyed it together with another one.
            if (entity.IsEnabled)
                entity.Destroy();
        }
    }

    /// <summary>
    /// Groups, collectors and indices stay registered; only the entities go and the numbering
    /// starts again at 0.
    /// </summary>
    public void Reset()
    {
        DestroyAllEntities();
        nextCreationIndex = 0;
    }

    public IGroup<TEntity> GetGroup(Matcher<TEntity> matcher) => FindGroup(matcher);

    public ICollector<TEntity> CreateCollector(params ReadOnlySpan<Trigger<TEntity>> triggers)
    {
        var sources = new (Group<TEntity> Group, GroupChange Change)[triggers.Length];
        for (var i = 0; i < triggers.Length; i++)
            sources[i] = (FindGroup(triggers[i].Matcher), triggers[i].Change);

        var collector = new Collector<TEntity>(sources);
        collectors.Add(collector);
        return collector;
    }

    /// <summary>
    /// Detaches each collector before emptying it. The collectors stay in the list and can be
    /// activated again.
    /// </summary>
    public void StopCollectors()
    {
        foreach (var collector in collectors)
        {
            collector.Deactivate();
            collector.Clear();
        }
    }

    /// <summary>Registers the index under its name and files the entities that are there.</summary>
    public void AddEntityIndex(EntityIndex<TEntity> index)
    {
        if (!indices.TryAdd(index.Name, index))
            throw new EcsException($"The context {Name} has an index {index.Name} already.", "Give each index of a context its own name.");

        // Builds a new array, so a loop that is running over the old one is not disturbed.
        indicesByComponent[index.Component] = [.. indicesByComponent[index.Component], index];
        foreach (var entity in GetEntities())
        {
            if (entity.HasComponent(index.Component))
                index.Add(entity, entity.GetComponent(index.Component));
        }
    }

    public EntityIndex<TEntity> GetEntityIndex(string name) => indices.TryGetValue(name, out var index)
        ? index
        : throw new EcsException($"The context {Name} has no index {name}.", "Add the index when the contexts are built.");

    public override string ToString() => Name;

    /// <summary>The carrier of a unique component or null.</summary>
    protected TEntity? GetUniqueEntity(int index) =>
        (uniqueGroups[index] ??= FindGroup(Matcher.Of<TEntity>(index, ComponentNames))).GetSingleEntity();

    protected TEntity GetExistingUniqueEntity(int index) => GetUniqueEntity(index) ?? throw new EcsException(
        $"No entity of the context {Name} has {ComponentNames[index]}.",
        $"Ask whether the context has {ComponentNames[index]} first.");

    /// <summary>Makes the carrier of a unique component, which must not exist yet.</summary>
    protected TEntity CreateUniqueEntity(int index, string entityMember)
    {
        if (GetUniqueEntity(index) == null)
            return CreateEntity();

        var component = ComponentNames[index];
        throw new EcsException(
            $"Could not set {component}!\n{this} already has an entity with {ComponentTypes[index]}!",
            $"You should check if the context already has a {entityMember} before setting it or use context.Replace{component}().");
    }

    /// <summary>
    /// Runs before the entity stores the component, so an exception from an index leaves entity,
    /// indices and groups as they were.
    /// </summary>
    void IEntityOwner.Check(Entity entity, int index, IComponent component)
    {
        foreach (var entityIndex in indicesByComponent[index])
            entityIndex.Check((TEntity)entity, component);
    }

    void IEntityOwner.Added(Entity changed, int index, IComponent component)
    {
        var entity = (TEntity)changed;
        // Indices go first because UpdateGroups ends by calling listeners, which may look the
        // entity up.
        foreach (var entityIndex in indicesByComponent[index])
            entityIndex.Add(entity, component);

        UpdateGroups(entity, index, component);
    }

    void IEntityOwner.Removed(Entity changed, int index, IComponent component)
    {
        var entity = (TEntity)changed;
        foreach (var entityIndex in indicesByComponent[index])
            entityIndex.Remove(entity, component);

        UpdateGroups(entity, index, component);
        // Only now may the component be reused: the listeners have just been given it, and an
        // earlier push would let one of them take and overwrite it.
        spares[index]?.Push(component);
    }

    void IEntityOwner.Replaced(Entity changed, int index, IComponent previous, IComponent component)
    {
        var entity = (TEntity)changed;
        foreach (var entityIndex in indicesByComponent[index])
        {
            // Remove must come before Add. If the key stays 5, the other order would file the
            // entity under 5 and then delete that same entry.
            entityIndex.Remove(entity, previous);
            entityIndex.Add(entity, component);
        }

        var first = reports.Count;
        foreach (var group in groupsByComponent[index])
            Note(group, group.Replace(entity));

        Report(first, entity, index, previous, component);
        // When the same object was set again it is still on the entity, so it must not become a
        // spare.
        if (previous != component)
            spares[index]?.Push(previous);
    }

    /// <summary>
    /// Called when the entity has lost all its components. The slot becomes free for the next
    /// CreateEntity.
    /// </summary>
    void IEntityOwner.Destroyed(Entity entity)
    {
        entities.Remove((TEntity)entity);
        freeSlots.Push(entity.Slot);
    }

    /// <summary>
    /// The first call for a kind creates its stack, and from then on Removed and Replaced fill it.
    /// </summary>
    IComponent? IEntityOwner.TakeSpare(int index) =>
        (spares[index] ??= new Stack<IComponent>()).TryPop(out var component) ? component : null;

    private Group<TEntity> FindGroup(Matcher<TEntity> matcher)
    {
        if (groups.TryGetValue(matcher, out var group))
            return group;

        group = new Group<TEntity>(matcher);
        // Fills the group with the entities already there before it is registered, so it is
        // complete when the first change reaches it.
        foreach (var entity in GetEntities())
            group.Fill(entity);

        groups.Add(matcher, group);
        foreach (var index in matcher.Indices)
            groupsByComponent[index] = [.. groupsByComponent[index], group];

        return group;
    }

    private void UpdateGroups(TEntity entity, int index, IComponent component)
    {
        // Remembers where this change's reports begin. All groups are updated before any listener
        // runs, so no listener sees one group current and another stale.
        var first = reports.Count;
        foreach (var group in groupsByComponent[index])
            Note(group, group.Update(entity));

        Report(first, entity, index, component, component);
    }

    private void Note(Group<TEntity> group, GroupChange change)
    {
        if (group.IsHeard(change))
            reports.Add((group, change));
    }

    /// <summary>Calls the listeners noted since the first one. They may cause changes, whose reports stand behind.</summary>
    private void Report(int first, TEntity entity, int index, IComponent previous, IComponent component)
    {
        // The end is fixed here. With two reports at 0 and 1, a change made by a listener adds its
        // own at 2, reports from 2 to 3 and removes them, so this loop still finds its entries in
        // place.
        var end = reports.Count;
        if (end == first)
            return;

        try
        {
            for (var i = first; i < end; i++)
                reports[i].Group.Report(reports[i].Change, entity, index, previous, component);
        }
        finally
        {
            // Also runs when a listener throws: the reports not yet delivered are dropped, and an
            // outer Report finds its positions unchanged.
            reports.RemoveRange(first, end - first);
        }
    }
}
