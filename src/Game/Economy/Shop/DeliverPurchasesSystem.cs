namespace Quorvel.Pinegrove;

/// <summary>Hands out what was paid for in the store, at the end of a frame, when the game can be saved.</summary>
public sealed class DeliverPurchasesSystem : IInitializeSystem, IExecuteSystem
{
    public void Initialize() => GameServices.Shop.Open();

    public void Execute() => GameServices.Shop.DeliverPurchases();
}
