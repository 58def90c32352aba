namespace Quorvel.Pinegrove;

/// <summary>What belongs to the player and not to a board: levels, energy, treats, what the shop offers, and live events. The order is behaviour.</summary>
public sealed class PlayerSystems : Feature
{
    public PlayerSystems(Contexts contexts, UIManager screens) : base("PlayerSystems")
    {
        Add(new RefreshShopObjectOfferSystem(contexts));
        Add(new UnlockShopObjectOfferSystem(contexts));
        Add(new ShopObjectOfferTimeSystem(contexts));
        Add(new CreateShopObjectOfferSystem(contexts));
        Add(new BuyObjectFromOfferSystem(contexts));
        Add(new PlayerXpTutorialSystem(contexts));
        Add(new PlayerLevelSystem(contexts, screens));
        Add(new DailyBonusTimeSystem(contexts));
        Add(new SelectDailyBonusSystem(contexts));
        Add(new GoldVaultUnlockableSystem(contexts));
        Add(new OpenGoldVaultSystem(contexts));
        Add(new EnergySystem(contexts));
        Add(new EnergyBoosterSystem(contexts));
        Add(new VIPBoostSystem(contexts));
        Add(new CreateSpecialPackSystem(contexts));
        Add(new UnlockStageDurationPackSystem(contexts));
        Add(new SpecialPackSystem(contexts));
        Add(new UnlockGoldVaultFeatureSystem(contexts));
        Add(new UnlockShopPackSystem(contexts));
        Add(new InGameEventSystems(contexts, screens));
    }
}
