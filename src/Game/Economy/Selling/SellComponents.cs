using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// Command: sell the object.
[Game, Event(Any, Added)]
public sealed class SellObjectComponent : IComponent;

/// The last object sold, kept so that the sale can be undone.
[Game, Unique, Event(Any, Added), Event(Any, Removed)]
public sealed class SoldObjectComponent : IComponent
{
    public Vector2Int? lastGridPosition;
    public string currencyId;
    public double currencyAmount;
}

/// Command: take the last sale back.
[Game]
public sealed class UndoSellingComponent : IComponent;

/// Screen position of the button that objects are dropped on to sell them.
[Game, Unique]
public sealed class SellButtonComponent : IComponent
{
    public Vector2 position;
}

/// Letting go here would sell the object.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class PotentialSellComponent : IComponent
{
    public GameEntity sellEntity;
}
