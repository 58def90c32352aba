namespace Quorvel.Pinegrove;

/// <summary>Sells the next place in the storage.</summary>
public sealed class BuyObjectStorageSlotSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.BuyObjectStorageSlot)
{
    private readonly WalletService wallet = GameServices.Wallet;

    protected override void Execute(List<PlayerEntity> entities)
    {
        foreach (var player in entities)
        {
            player.isBuyObjectStorageSlot = false;
            var (amount, currency) = ObjectStorageExtensions.GetNextStorageSpaceCost();
            if (!string.IsNullOrEmpty(currency) && wallet.TryPay(currency, amount, Constants.Analytics.ECON_SPEND_EXTRA_STORAGE))
                player.ReplaceObjectStorageSize(player.objectStorageSize.size + 1);
        }
    }
}
