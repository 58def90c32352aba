using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// Price, weight and stock of an object that the shop may offer.
[Config]
public sealed class ObjectBuyConfigComponent : IComponent
{
    public string currency;
    public int currencyAmount;
    public int weight;
    public int stock;
}

/// Objects on offer, with the number left of each.
[Player, Unique, Event(Any, Added)]
public sealed class ShopObjectOfferComponent : IComponent
{
    public OrderedDictionary<string, int> content;
}

/// Seconds until the offer changes.
[Player, Event(Self, Added)]
public sealed class ShopObjectOfferTimeComponent : IComponent
{
    public float remainingTime;
}

/// Request: make a new offer.
[Player, Unique]
public sealed class CreateShopObjectOfferComponent : IComponent;

/// Request: pay for a new offer.
[Player]
public sealed class RefreshShopObjectOfferComponent : IComponent;

/// Request: buy one of the objects on offer.
[Player]
public sealed class BuyObjectFromOfferComponent : IComponent
{
    public string id;
}
