using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// How and by what the action was started.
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

        /// Why the action runs, for reports.
        public string? source;

        /// Makes the random choices of the action repeatable.
        public int? seed;
    }
}

/// Runs one action at a time, each for its number of steps.
[Action]
public sealed class ActionSequence : IComponent
{
    public OrderedDictionary<string, int> actions;
    public bool destroyActivatorAfterLastAction;
}

/// Progress of an object's action sequence.
[Game, Event(Self, Added)]
public sealed class ActionSequenceCounter : IComponent
{
    public int currentAction;
    public int max;
}

/// Gives the player an amount of a currency.
[Action]
public sealed class AddCurrency : IComponent
{
    public string id;
    public double amount;
}

/// Lets the energy booster run longer.
[Action]
public sealed class AddEnergyBooster : IComponent
{
    public float seconds;
}

/// Gives points of the active live event.
[Action]
public sealed class AddEventPoint : IComponent
{
    public int amount;
}

/// Puts gold into the vault.
[Action]
public sealed class AddToGoldVault : IComponent
{
    public int amount;
}

/// Gives experience.
[Action]
public sealed class AddXp : IComponent
{
    public int amount;
}

/// Gives the player a quest.
[Action]
public sealed class CreateQuest : IComponent
{
    public string questId;
}

/// The action has been carried out; its entity goes.
[Action]
public sealed class DestroyActionComponent : IComponent;

/// The object that started the action goes once the action has run.
[Action]
public sealed class DestroyActivatorComponent : IComponent;

/// Destroys the object that started the action.
[Action]
public sealed class DestroySelf : IComponent;

/// Runs all listed actions.
[Action]
public sealed class ExecuteActions : IComponent
{
    public string[] actions;
}

/// Runs one action, drawn by weight.
[Action]
public sealed class ExecuteRandomAction : IComponent
{
    public OrderedDictionary<string, float> actions;
}

/// Shows a text that floats away.
[Action]
public sealed class FloatingText : IComponent
{
    public string text;
    public float duration;
    public int layer;
    public float size;
    public string? resource;
    public Color color;
}

/// Raises the energy limit.
[Action]
public sealed class IncreaseEnergyLimit : IComponent
{
    public int amount;
}

/// Plays a sound, or one of a group.
[Action]
public sealed class PlaySound : IComponent
{
    public string? key;
    public string[]? group;
    public bool dontPlayIfNotOnScreen;
}

/// Plays a visual effect.
[Action]
public sealed class PlayVFX : IComponent
{
    public string path;
    public bool followActivator;
}

/// Puts objects on the board, by id and number.
[Action]
public sealed class SpawnObjects : IComponent
{
    public OrderedDictionary<string, int> objects;
    public bool dead;
    public bool incomingItem;
}

/// Opens a land: the given one or the next.
[Action]
public sealed class UnlockFog : IComponent
{
    public int fogIndex;
    public bool next;
}
