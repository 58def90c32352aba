namespace Quorvel.Pinegrove;

/// <summary>A row of the shop.</summary>
public interface IUIShopItem
{
    /// <summary>Lower ones stand first.</summary>
    int Priority { get; }

    /// <summary>Sets the whole look, for a row may have shown something else before.</summary>
    void Create(ConfigEntity? config, object? itemData);

    /// <summary>Gives back what the row has borrowed, before it is put aside.</summary>
    void Destroy();
}
