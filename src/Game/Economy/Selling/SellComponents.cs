using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>Command: sell the object.</summary>
[Game, Event(Any, Added)]
public sealed class SellObjectComponent : IComponent;

/// <summary>The last object sold, kept so that the sale can be undone.</summary>
[Game, Unique, Event(Any, Added), Event(Any, Removed)]
public sealed class SoldObjectComponent : IComponent
{
    public Vector2Int? lastGridPosition;
    public string currencyId;
    public double currencyAmount;
}

/// <summary>Command: take the last sale back.</summary>
[Game]
public sealed class UndoSellingComponent : IComponent;

/// <summary>Screen position of the button that objects are dropped on to sell them.</summary>
[Game, Unique]
public sealed class SellButtonComponent : IComponent
{
    public Vector2 position;
}

/// <summary>Letting go here would sell the object.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class PotentialSellComponent : IComponent
{
    public GameEntity sellEntity;
}
