namespace Quorvel.Pinegrove;

/// <summary>A product of the shop and what it grants. It can be bought without end when the amount is negative.</summary>
[Config]
public sealed class ShopProductConfig : IComponent
{
    [RefersTo(typeof(ActionConfig))]
    public string[]? rewardActions;
    public string? analyticType;

    /// <summary>0: a large card for a pack, 5: a slim one, 1: a small card.</summary>
    public int shopElementSize;
    public bool showInShop;

    /// <summary>The lowest stands first.</summary>
    public int shopPriority;

    /// <summary>How often one player can buy it. -1: without end.</summary>
    public int purchasableAmount = -1;

    /// <summary>The only stage that sells it. Without it all do.</summary>
    [RefersTo(typeof(StageConfigComponent))]
    public string? stageId;
}

/// <summary>The product is sold by the platform's store.</summary>
[Config]
public sealed class IAPConfig : IComponent
{
    public string? androidBundleId;
    public string? iosBundleId;
    public string? storeProductType;
}

/// <summary>Command: grant a bought product.</summary>
[Game]
public sealed class ShopPurchaseComponent : IComponent
{
    public ConfigEntity configEntity;
}

/// <summary>How often each product was bought.</summary>
[Player]
public sealed class IngamePurchasesComponent : IComponent
{
    public Dictionary<string, int> dict;
}

/// <summary>Actions of bought products that wait for their stage, by stage.</summary>
[Player]
public sealed class PendingPurchasesComponent : IComponent
{
    public Dictionary<string, List<string>> actions;
}
