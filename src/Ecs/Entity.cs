namespace Hollowmarch.Ecs;

/// <summary>
/// A bundle of components, at most one of each kind. Each context has its own entity class with a typed member per
/// component; those members end up here. An entity object is never used again after its death, so a reference to it
/// can never come to mean another entity.
/// </summary>
public abstract class Entity
{
    private IComponent?[] components = [];
    private IEntityOwner owner = null!;
    private HashSet<object>? retainers;

    /// <summary>The entities of a context are numbered 0, 1, 2 ... as they are created. Stays readable after death.</summary>
    public int CreationIndex { get; private set; }

    /// <summary>False once the entity has been destroyed.</summary>
    public bool IsEnabled { get; private set; }

    public IContext Context => owner;

    /// <summary>A small number among the living entities, so that sets can find the entity without hashing.</summary>
    internal int Slot { get; private set; }

    internal void Start(IEntityOwner owner, int creationIndex, int slot)
    {
        this.owner = owner;
        components = new IComponent?[owner.ComponentNames.Count];
        CreationIndex = creationIndex;
        Slot = slot;
        IsEnabled = true;
    }

    public bool HasComponent(int index) => components[index] != null;

    public bool HasAnyComponent(ReadOnlySpan<int> indices)
    {
        foreach (var index in indices)
        {
            if (components[index] != null)
                return true;
        }

        return false;
    }

    public bool HasAllComponents(ReadOnlySpan<int> indices)
    {
        foreach (var index in indices)
        {
            if (components[index] == null)
                return false;
        }

        return true;
    }

    public IComponent GetComponent(int index) => components[index] ?? throw Absent("read", index);

    /// <summary>The indices of the components present, in ascending order.</summary>
    public IEnumerable<int> GetComponentIndices()
    {
        for (var index = 0; index < components.Length; index++)
        {
            if (components[index] != null)
                yield return index;
        }
    }

    public void AddComponent(int index, IComponent component)
    {
        RefuseWhenDestroyed("add", index);
        if (components[index] != null)
        {
            var name = owner.ComponentNames[index];
            throw new EcsException($"Cannot add {name} to {this}: it is there already.", $"Ask for {name} first, or use Replace{name}.");
        }

        owner.Check(this, index, component);
        components[index] = component;
        owner.Added(this, index, component);
    }

    /// <summary>Sets the component, also when it is absent. Counts as a change even when nothing differs.</summary>
    public void ReplaceComponent(int index, IComponent component)
    {
        if (components[index] is not { } previous)
        {
            AddComponent(index, component);
            return;
        }

        owner.Check(this, index, component);
        components[index] = component;
        owner.Replaced(this, index, previous, component);
    }

    public void RemoveComponent(int index)
    {
        RefuseWhenDestroyed("remove", index);
        var component = components[index] ?? throw Absent("remove", index);
        components[index] = null;
        owner.Removed(this, index, component);
    }

    /// <summary>Removes all components, as single removals in ascending order, and ends the entity.</summary>
    public void Destroy()
    {
        if (!IsEnabled)
            throw new EcsException($"Cannot destroy {this}: it is dead already.", "Destroy an entity once, or ask for IsEnabled first.");

        // A callback may put a component back while others are still being removed.
        while (Array.FindIndex(components, component => component != null) is var index and >= 0)
            RemoveComponent(index);

        // A callback may also have destroyed the entity already.
        if (!IsEnabled)
            return;

        IsEnabled = false;
        owner.Destroyed(this);
    }

    /// <summary>Notes that the owner holds on to the entity, for example a view that shows it.</summary>
    public void Retain(object owner)
    {
        retainers ??= new HashSet<object>(ReferenceEqualityComparer.Instance);
        if (!retainers.Add(owner))
            throw new EcsException($"{owner} retains {this} already.", "An owner retains an entity once.");
    }

    public void Release(object owner)
    {
        if (retainers?.Remove(owner) != true)
            throw new EcsException($"{owner} does not retain {this}.", "Only an owner releases an entity, and once.");
    }

    /// <summary>An instance to fill and add: a spare one, whose fields still hold old values, or a new one.</summary>
    protected T TakeComponent<T>(int index) where T : class, IComponent, new() => owner.TakeSpare(index) as T ?? new T();

    protected void SetFlag(int index, bool value, IComponent flag)
    {
        if (value == HasComponent(index))
            return;

        if (value)
            AddComponent(index, flag);
        else
            RemoveComponent(index);
    }

    protected void AddListener<TComponent, TListener>(int index, TListener listener)
        where TComponent : ListenerComponent<TListener>, new()
    {
        var list = components[index] is TComponent present ? present.value : [];
        list.Add(listener);
        ReplaceListeners<TComponent, TListener>(index, list);
    }

    protected void RemoveListener<TComponent, TListener>(int index, TListener listener, bool removeComponentWhenEmpty)
        where TComponent : ListenerComponent<TListener>, new()
    {
        var list = ((TComponent)GetComponent(index)).value;
        list.Remove(listener);
        if (removeComponentWhenEmpty && list.Count == 0)
            RemoveComponent(index);
        else
            ReplaceListeners<TComponent, TListener>(index, list);
    }

    private void ReplaceListeners<TComponent, TListener>(int index, List<TListener> list)
        where TComponent : ListenerComponent<TListener>, new()
    {
        var component = TakeComponent<TComponent>(index);
        component.value = list;
        ReplaceComponent(index, component);
    }

    public override string ToString()
    {
        var names = string.Join(", ", GetComponentIndices().Select(index => owner.ComponentNames[index]));
        return $"{GetType().Name} {CreationIndex} ({(IsEnabled ? names : "destroyed")})";
    }

    private void RefuseWhenDestroyed(string action, int index)
    {
        if (!IsEnabled)
        {
            throw new EcsException(
                $"Cannot {action} {owner.ComponentNames[index]}: {this} is dead.",
                "Keep no reference to an entity beyond its life, or ask for IsEnabled first.");
        }
    }

    private EcsException Absent(string action, int index)
    {
        var name = owner.ComponentNames[index];
        return new EcsException($"Cannot {action} {name} of {this}: it is not there.", $"Ask for {name} first.");
    }
}
