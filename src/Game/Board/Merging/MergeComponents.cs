using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// What two of the object merge into, and the actions that the merge runs.
[Config]
public sealed class MergeConfig : IComponent
{
    public string? next;
    public string[]? actions;
}

/// Command: merge the object with the others.
[Game]
public sealed class InitiateMergeCmd : IComponent
{
    public List<GameEntity> others;
}

/// Command: look whether the merge result merges on.
[Game]
public sealed class CheckChainMergeCmdComponent : IComponent;

/// A merge is running: its objects move together, then the new ones appear.
[Game]
public sealed class ProcessMergeComponent : IComponent
{
    public Vector3 mergePosition;
    public List<GameEntity> removedObjects;
    public List<string> createdObjects;
    public float duration;
}

/// Command: end the running merge.
[Game]
public sealed class CompleteMergeComponent : IComponent;

/// The object went into a merge.
[Game]
public sealed class MergedComponent : IComponent;

/// The object came out of a merge, the how-manieth in a row.
[Game]
public sealed class MergeResultComponent : IComponent
{
    public int chain;
}

/// The object shows that it could be merged.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class MergeHintComponent : IComponent;

/// The object that the dragged one would merge with.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class PossibleMergeComponent : IComponent
{
    public GameEntity targetEntity;
}

/// The dragged object would change places with this one.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class PossibleSwapComponent : IComponent;

/// The object stands out.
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
