using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>What is paid for in the store reaches the player once.</summary>
public sealed class PurchaseTests
{
    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    private static double Gems => GameServices.Wallet.GetCurrency("gem");

    [Fact]
    public void What_the_store_gives_stays()
    {
        using var game = new GameDriver();
        var gems = Gems;
        Choose("gems_small");
        game.Run(0.5f);
        Assert.Equal(gems + 2, Gems);

        game.Restart(crash: true);
        Assert.Equal(gems + 2, Gems);
        Assert.Equal(1, Player.GetPurchaseAmount("gems_small"));
        Assert.Empty(game.Faults);
    }

    /// <summary>A real store is not asked to wait, the one that gives is.</summary>
    [Fact]
    public void The_store_gives_one_a_day_and_says_when_it_has_the_next()
    {
        using var game = new GameDriver();
        // Ten in the morning, wherever this runs.
        game.Host.PassTime(Time.UtcNow.ToLocalTime().Date.AddHours(34).ToUniversalTime() - Time.UtcNow);
        var gems = Gems;
        for (var day = 1; day <= 2; day++)
        {
            UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
            game.Run(1);
            for (var tap = 0; tap < 3; tap++)
            {
                Choose("gems_small");
                game.Run(0.5f);
            }
            Assert.Equal(gems + 2 * day, Gems);
            Assert.Equal("Tomorrow", GameServices.Shop.GetPriceString(ConfigManager.GetConfigEntity("gems_small")!.GetBundleID()));
            game.Host.PassTime(TimeSpan.FromHours(24));
            game.Restart();
        }
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void A_land_of_the_camp_that_is_bought_elsewhere_waits_for_the_camp()
    {
        using var game = new GameDriver();
        StageGameStateSystem.ChangeStage("lantern_night");
        game.RunUntil(() => GameDriver.Contexts.game is { hasStage: true, stage.id: "lantern_night" } && game.IsInCamp, "the river");
        PurchaseExtensions.Deliver(GameDriver.Contexts, "land_willow_isle");
        Assert.Equal(["open_willow_isle", "sound_new_land"], Player.pendingPurchases.actions["camp_3"]);

        // What is paid for during a change of stages is given on the next one.
        var (till, gems) = (new Till(), Gems);
        var shop = new ShopManager(GameDriver.Contexts, till);
        StageGameStateSystem.ChangeStage("camp_3");
        game.RunUntil(static () => !GameDriver.Contexts.game.hasStage, "the way home");
        till.Purchase("gems_small");
        shop.DeliverPurchases();
        Assert.Equal((gems, 1), (Gems, till.Unconfirmed.Count));
        game.RunUntil(() => game.IsInCamp, "the camp");
        shop.DeliverPurchases();
        Assert.Equal((gems + 2, 0), (Gems, till.Unconfirmed.Count));

        Assert.False(Player.hasPendingPurchases);
        Assert.Contains(Player.GetUnlockedLands("camp_3").unlockedIndices, static land => ActionExtensions.GetPremiumLandIAPId(land) != null);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void A_pack_with_a_broken_gift_gives_the_others_once()
    {
        using var game = new GameDriver();
        ConfigManager.GetConfigEntity("spawn_chest_1")!.actionConfig.actionClassInfo = default;
        var (till, gems) = (new Till(), Gems);
        GameServices.Shop.Use(till);

        till.Purchase("starter_pack");
        game.Run(0.2f);

        Assert.Equal(gems + 10, Gems);
    }

    private static void Choose(string product) =>
        GameDriver.Contexts.game.CreateEntity().AddShopPurchase(ConfigManager.GetConfigEntity(product)!);
}
