namespace Hollowmarch.Ecs.Tests;

public sealed class LandAttribute : ContextAttribute;

public sealed class BookAttribute : ContextAttribute;

[Land]
[Event(EventTarget.Self, EventType.Removed), Event(EventTarget.Self, EventType.Added)]
[Event(EventTarget.Any, EventType.Added), Event(EventTarget.Any, EventType.Removed)]
public sealed class HeatComponent : IComponent
{
    public float value;
    public string? source;
}

[Land, Event(EventTarget.Self, EventType.Added, 1)]
public sealed class AlarmComponent : IComponent;

[Land, Unique]
public sealed class StageComponent : IComponent
{
    public string id = "";
    public LandEntity? camera;
}

[Land, Unique]
public sealed class PickedComponent : IComponent;

[Land, Cleanup(CleanupMode.RemoveComponent)]
public sealed class BlinkComponent : IComponent;

[Land, Cleanup(CleanupMode.DestroyEntity)]
public sealed class SparkComponent : IComponent
{
    public List<LandEntity> others = [];
}

[Land]
public sealed class KeyComponent : IComponent
{
    [PrimaryEntityIndex] public string id = "";
}

[Land, Book, Event(EventTarget.Any, EventType.Added)]
public sealed class KindComponent : IComponent
{
    [EntityIndex] public string value = "";
}
