using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>How and by what the action was started.</summary>
[Action]
public sealed class ActionInfoComponent : IComponent
{
    public Info info;

    public struct Info
    {
        public GameEntity? activator;
        public Vector2 activatePosition;
        public bool isFocus;
        public bool drop;
        public GameEntity? carrier;
        public bool isAuto;

        /// <summary>Why the action runs, for reports. The reasons in <see cref="ActionSource"/> also decide what is seen and where things go.</summary>
        public string? source;

        /// <summary>Makes the random choices of the action repeatable.</summary>
        public int? seed;
    }
}

/// <summary>Reasons of actions that change how the player gets something. All others are only told in reports.</summary>
public static class ActionSource
{
    /// <summary>Bought things wait beside the board, even if it has room, and are seen flying there.</summary>
    public const string Shop = "shop";

    /// <summary>What an order gives is seen flying there as well.</summary>
    public const string Order = "collect_auto_quest";

    /// <summary>Experience hovers over what was merged before it flies to its counter.</summary>
    public const string Merge = "merge";
}

/// <summary>Runs one action at a time, each for its number of steps.</summary>
[Action]
public sealed class ActionSequence : IComponent
{
    [RefersTo(typeof(ActionConfig))]
    public OrderedDictionary<string, int> actions;
    public bool destroyActivatorAfterLastAction;
}

/// <summary>Progress of an object's action sequence.</summary>
[Game, Event(Self, Added)]
public sealed class ActionSequenceCounter : IComponent
{
    public int currentAction;
    public int max;
}

/// <summary>Gives the player an amount of a currency.</summary>
[Action]
public sealed class AddCurrency : IComponent
{
    [RefersTo(typeof(CurrencyConfigComponent))]
    public string id;
    public double amount;
}

/// <summary>Lets the energy booster run longer.</summary>
[Action]
public sealed class AddEnergyBooster : IComponent
{
    public float seconds;
}

/// <summary>Gives points of the active live event.</summary>
[Action]
public sealed class AddEventPoint : IComponent
{
    public int amount;
}

/// <summary>Puts gold into the vault.</summary>
[Action]
public sealed class AddToGoldVault : IComponent
{
    public int amount;
}

/// <summary>Gives experience.</summary>
[Action]
public sealed class AddXp : IComponent
{
    public int amount;
}

/// <summary>Gives the player a quest.</summary>
[Action]
public sealed class CreateQuest : IComponent
{
    [RefersTo(typeof(QuestConfig))]
    public string questId;
}

/// <summary>The action has been carried out; its entity goes.</summary>
[Action]
public sealed class DestroyActionComponent : IComponent;

/// <summary>The object that started the action goes once the action has run.</summary>
[Action]
public sealed class DestroyActivatorComponent : IComponent;

/// <summary>Destroys the object that started the action.</summary>
[Action]
public sealed class DestroySelf : IComponent;

/// <summary>Runs all listed actions.</summary>
[Action]
public sealed class ExecuteActions : IComponent
{
    [RefersTo(typeof(ActionConfig))]
    public string[] actions;
}

/// <summary>Runs one action, drawn by weight.</summary>
[Action]
public sealed class ExecuteRandomAction : IComponent
{
    [RefersTo(typeof(ActionConfig))]
    public OrderedDictionary<string, float> actions;
}

/// <summary>Shows a text that floats away.</summary>
[Action]
public sealed class FloatingText : IComponent
{
    public string text;

    /// <summary>Seconds. 0: as long as the template says.</summary>
    public float duration;

    /// <summary>0: on the board, 1: over the screens.</summary>
    public int layer;
    public float size;
    public string? resource;
    public Color color;
}

/// <summary>Raises the energy limit.</summary>
[Action]
public sealed class IncreaseEnergyLimit : IComponent
{
    public int amount;
}

/// <summary>Plays a sound, or one of a group.</summary>
[Action]
public sealed class PlaySound : IComponent
{
    public string? key;
    public string[]? group;
    public bool dontPlayIfNotOnScreen;
}

/// <summary>Plays a visual effect.</summary>
[Action]
public sealed class PlayVFX : IComponent
{
    public string path;
    public bool followActivator;
}

/// <summary>Puts objects on the board, by id and number.</summary>
[Action]
public sealed class SpawnObjects : IComponent
{
    [RefersTo(typeof(GridObjectComponent))]
    public OrderedDictionary<string, int> objects;
    public bool dead;

    /// <summary>The objects wait in the crate, even if there is room on the board.</summary>
    public bool incomingItem;
}

/// <summary>Opens a land: the given one or the next.</summary>
[Action]
public sealed class UnlockFog : IComponent
{
    /// <summary>A land that is bought. One of the story's would keep all before it closed.</summary>
    public int fogIndex;
    public bool next;
}
