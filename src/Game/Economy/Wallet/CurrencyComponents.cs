namespace Quorvel.Pinegrove;

/// <summary>Record of a gain, for one frame.</summary>
[Player]
public sealed class CurrencyAddedComponent : IComponent
{
    public string id;
    public double value;
}

/// <summary>The object holds an amount of a currency.</summary>
[Game]
public sealed class CurrencyBagComponent : IComponent
{
    public string id;
    public double amount;
}

/// <summary>A currency: what a new player gets, how much can be held and where the rest goes.</summary>
[Config]
public sealed class CurrencyConfigComponent : IComponent
{
    /// <summary>Of energy also what comes back by itself.</summary>
    public int initialAmount;
    public string? textSprite;
    public int initialLimit;

    [RefersTo(typeof(GridObjectComponent))]
    public string? bagId;

    [RefersTo(typeof(GridObjectComponent))]
    public string? dupeContainerObjectId;
}
