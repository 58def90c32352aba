namespace Hollowmarch.Ecs;

/// <summary>
/// An ordered list of systems, and a system itself, so that lists nest. Each phase runs through the members in the order
/// in which they were added.
/// </summary>
public class Feature : IInitializeSystem, IExecuteSystem, ICleanupSystem, ITearDownSystem
{
    private readonly List<ISystem> systems = [];
    private readonly List<IInitializeSystem> initializeSystems = [];
    private readonly List<IExecuteSystem> executeSystems = [];
    private readonly List<ICleanupSystem> cleanupSystems = [];
    private readonly List<ITearDownSystem> tearDownSystems = [];

    public Feature()
    {
    }

    /// <summary>The name serves the reader of the code.</summary>
    public Feature(string name) => _ = name;

    /// <summary>The members in their order.</summary>
    public IReadOnlyList<ISystem> Systems => systems;

    public virtual Feature Add(ISystem system)
    {
        systems.Add(system);
        if (system is IInitializeSystem initializeSystem)
            initializeSystems.Add(initializeSystem);
        if (system is IExecuteSystem executeSystem)
            executeSystems.Add(executeSystem);
        if (system is ICleanupSystem cleanupSystem)
            cleanupSystems.Add(cleanupSystem);
        if (system is ITearDownSystem tearDownSystem)
            tearDownSystems.Add(tearDownSystem);

        return this;
    }

    public virtual void Initialize()
    {
        foreach (var system in initializeSystems)
            system.Initialize();
    }

    public virtual void Execute()
    {
        foreach (var system in executeSystems)
            system.Execute();
    }

    public virtual void Cleanup()
    {
        foreach (var system in cleanupSystems)
            system.Cleanup();
    }

    public virtual void TearDown()
    {
        foreach (var system in tearDownSystems)
            system.TearDown();
    }

    public void ActivateReactiveSystems() => ForEachReactiveSystem(system => system.Activate());

    public void DeactivateReactiveSystems() => ForEachReactiveSystem(system => system.Deactivate());

    /// <summary>Forgets what the reactive systems of the whole tree have gathered.</summary>
    public void ClearReactiveSystems() => ForEachReactiveSystem(system => system.Clear());

    private void ForEachReactiveSystem(Action<IReactiveSystem> action)
    {
        foreach (var system in systems)
        {
            if (system is Feature feature)
                feature.ForEachReactiveSystem(action);
            else if (system is IReactiveSystem reactiveSystem)
                action(reactiveSystem);
        }
    }
}
