using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>The object lies in the storage.</summary>
[Game, Event(Any, Removed)]
public sealed class InObjectStorageComponent : IComponent;

/// <summary>The object may not be put into the storage.</summary>
[Game, Config]
public sealed class CannotStoreInStorageComponent : IComponent;

/// <summary>The button that objects are dropped on to store them.</summary>
[Game, Unique]
public sealed class ObjectStorageButtonComponent : IComponent;

/// <summary>A dragged object is over the storage button.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class ObjectStorageButtonHoverComponent : IComponent
{
    public bool isFull;
    public bool canStore;
}

/// <summary>Id of the object that was stored in this frame, on the storage button.</summary>
[Game, Cleanup(CleanupMode.RemoveComponent)]
public sealed class ObjectDraggedToStorageComponent : IComponent
{
    public string id;
}

/// <summary>Command: take the object out of the storage.</summary>
[Game]
public sealed class RemoveObjectFromStorageComponent : IComponent
{
    public Vector2 storagePosition;
    public Vector2 outsidePosition;
}

/// <summary>Number of storage slots the player has.</summary>
[Player, Event(Self, Added)]
public sealed class ObjectStorageSizeComponent : IComponent
{
    public int size;
}

/// <summary>Request: buy the next slot.</summary>
[Player]
public sealed class BuyObjectStorageSlotComponent : IComponent;

/// <summary>Price and currency of each slot; free ones come first.</summary>
[Config]
public sealed class ObjectStorageConfigComponent : IComponent
{
    public int[] cost;

    [RefersTo(typeof(CurrencyConfigComponent))]
    public string[] currency;

    [JsonIgnore]
    public int StorageSize => cost.Length;
}
