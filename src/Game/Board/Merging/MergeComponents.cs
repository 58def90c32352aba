using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>What two of the object merge into, and the actions that the merge runs.</summary>
[Config]
public sealed class MergeConfig : IComponent
{
    [RefersTo(typeof(GridObjectComponent))]
    public string? next;

    [RefersTo(typeof(ActionConfig))]
    public string[]? actions;
}

/// <summary>Command: merge the object with the others.</summary>
[Game]
public sealed class InitiateMergeCmd : IComponent
{
    public List<GameEntity> others;
}

/// <summary>Command: look whether the merge result merges on.</summary>
[Game]
public sealed class CheckChainMergeCmdComponent : IComponent;

/// <summary>A merge is running: its objects move together, then the new ones appear.</summary>
[Game]
public sealed class ProcessMergeComponent : IComponent
{
    public Vector3 mergePosition;
    public List<GameEntity> removedObjects;
    public List<string> createdObjects;
    public float duration;
}

/// <summary>Command: end the running merge.</summary>
[Game]
public sealed class CompleteMergeComponent : IComponent;

/// <summary>The object went into a merge.</summary>
[Game]
public sealed class MergedComponent : IComponent;

/// <summary>The object came out of a merge, the how-manieth in a row.</summary>
[Game]
public sealed class MergeResultComponent : IComponent
{
    public int chain;
}

/// <summary>The object shows that it could be merged.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class MergeHintComponent : IComponent;

/// <summary>The object that the dragged one would merge with.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class PossibleMergeComponent : IComponent
{
    public GameEntity targetEntity;
}

/// <summary>The object would make way for the dragged one.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class PossibleSwapComponent : IComponent;

/// <summary>The object stands out.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class HighlightComponent : IComponent
{
    public HighlightType type;
}

public enum HighlightType
{
    Normal = 0,
    Interactable = 1,
}
