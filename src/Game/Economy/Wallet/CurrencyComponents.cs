namespace Quorvel.Pinegrove;

/// Record of a gain, for one frame.
[Player]
public sealed class CurrencyAddedComponent : IComponent
{
    public string id;
    public double value;
}

/// The object holds an amount of a currency.
[Game]
public sealed class CurrencyBagComponent : IComponent
{
    public string id;
    public double amount;
}

/// A currency: what a new player gets, how much can be held and where the rest goes.
[Config]
public sealed class CurrencyConfigComponent : IComponent
{
    public int initialAmount;
    public string? textSprite;
    public int initialLimit;
    public string? bagId;
    public string? dupeContainerObjectId;
}
