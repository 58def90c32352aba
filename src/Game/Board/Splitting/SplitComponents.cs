namespace Quorvel.Pinegrove;

/// Command: split the object into two of the level below.
[Game]
public sealed class SplitCommandComponent : IComponent;

/// Price of splitting the object.
[Config]
public sealed class SplitConfigComponent : IComponent
{
    public string splitCostCurrency;
    public int splitCostAmount;
}

/// The object that merges into this one. Worked out after loading, never written.
[Config]
public sealed class SplitResultConfigComponent : IComponent
{
    public string splitObjectId;
}
