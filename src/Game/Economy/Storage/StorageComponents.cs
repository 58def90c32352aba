using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// The object lies in the storage.
[Game, Event(Any, Removed)]
public sealed class InObjectStorageComponent : IComponent;

/// The object may not be put into the storage.
[Game, Config]
public sealed class CannotStoreInStorageComponent : IComponent;

/// The button that objects are dropped on to store them.
[Game, Unique]
public sealed class ObjectStorageButtonComponent : IComponent;

/// A dragged object is over the storage button.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class ObjectStorageButtonHoverComponent : IComponent
{
    public bool isFull;
    public bool canStore;
}

/// Id of the object that was stored in this frame, on the storage button.
[Game, Cleanup(CleanupMode.RemoveComponent)]
public sealed class ObjectDraggedToStorageComponent : IComponent
{
    public string id;
}

/// Command: take the object out of the storage.
[Game]
public sealed class RemoveObjectFromStorageComponent : IComponent
{
    public Vector2 storagePosition;
    public Vector2 outsidePosition;
}

/// Number of storage slots the player has.
[Player, Event(Self, Added)]
public sealed class ObjectStorageSizeComponent : IComponent
{
    public int size;
}

/// Request: buy the next slot.
[Player]
public sealed class BuyObjectStorageSlotComponent : IComponent;

/// Price and currency of each slot; free ones come first.
[Config]
public sealed class ObjectStorageConfigComponent : IComponent
{
    public int[] cost;
    public string[] currency;

    [JsonIgnore]
    public int StorageSize => cost.Length;
}
