namespace Quorvel.Pinegrove;

/// <summary>Command: split the object into two of the level below.</summary>
[Game]
public sealed class SplitCommandComponent : IComponent;

/// <summary>Price of splitting the object.</summary>
[Config]
public sealed class SplitConfigComponent : IComponent
{
    [RefersTo(typeof(CurrencyConfigComponent))]
    public string splitCostCurrency;
    public int splitCostAmount;
}

/// <summary>The object that merges into this one. Worked out after loading, never written.</summary>
[Config]
public sealed class SplitResultConfigComponent : IComponent
{
    public string splitObjectId;
}
