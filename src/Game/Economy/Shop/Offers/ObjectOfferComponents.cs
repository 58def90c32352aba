using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>Price, weight and stock of an object that the shop may offer.</summary>
[Config]
public sealed class ObjectBuyConfigComponent : IComponent
{
    [RefersTo(typeof(CurrencyConfigComponent))]
    public string currency;
    public int currencyAmount;

    /// <summary>How likely it is on offer, measured against the others.</summary>
    public int weight;

    /// <summary>How many an offer has.</summary>
    public int stock;
}

/// <summary>Objects on offer, with the number left of each.</summary>
[Player, Unique, Event(Any, Added)]
public sealed class ShopObjectOfferComponent : IComponent
{
    public OrderedDictionary<string, int> content;
}

/// <summary>Seconds until the offer changes.</summary>
[Player, Event(Self, Added)]
public sealed class ShopObjectOfferTimeComponent : IComponent
{
    public float remainingTime;
}

/// <summary>Request: make a new offer.</summary>
[Player, Unique]
public sealed class CreateShopObjectOfferComponent : IComponent;

/// <summary>Request: pay for a new offer.</summary>
[Player]
public sealed class RefreshShopObjectOfferComponent : IComponent;

/// <summary>Request: buy one of the objects on offer.</summary>
[Player]
public sealed class BuyObjectFromOfferComponent : IComponent
{
    public string id;
}
