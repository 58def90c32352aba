using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class WalletTests : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly PlayerContext player;
    private readonly WalletService wallet;

    public WalletTests()
    {
        Contexts.sharedInstance = null;
        player = Contexts.sharedInstance.player;
        player.SetCurrency(new() { ["gold"] = 90, ["energy"] = 4 }, new() { ["gold"] = 100 });
        wallet = new WalletService(player);
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_gain_is_cut_at_the_limit_and_recorded_whole()
    {
        wallet.AddCurrency("gold", 25);

        Assert.Equal(100, wallet.GetCurrency("gold"));
        Assert.True(wallet.IsStorageFull("gold"));
        Assert.Equal(0, wallet.GetStorageEmptySpace("gold"));
        Assert.Equal(25, Assert.Single(player.GetGroup(PlayerMatcher.CurrencyAdded).GetEntities()).currencyAdded.value);
    }

    [Fact]
    public void Spending_ends_at_nothing_and_unknown_currencies_begin_there()
    {
        wallet.ChangeCurrency("energy", -10);
        wallet.AddCurrency("shell", 3);

        Assert.Equal(0, wallet.GetCurrency("energy"));
        Assert.Equal(3, wallet.GetCurrency("shell"));
        Assert.False(wallet.CanAfford("pearl", 0));
    }

    [Fact]
    public void Energy_is_free_while_a_booster_runs()
    {
        player.currencyEntity!.AddEnergyBooster(60, 60, 0);

        Assert.True(wallet.CanAfford("energy", 1000));
        wallet.SpendCurrency("energy", 3);

        Assert.Equal(4, wallet.GetCurrency("energy"));
        Assert.Equal(1, player.currencyEntity!.energyBooster.usageAmount);
    }
}
