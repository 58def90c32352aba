using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class EnergyTests : IDisposable
{
    private readonly GameDriver game = new();

    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    private static WalletService Wallet => GameServices.Wallet;

    public void Dispose() => game.Dispose();

    /// <summary>One energy in 120 seconds, up to 70.</summary>
    [Theory]
    [InlineData(60, 500, 64, 20)]
    [InlineData(68, 1000, 70, 0)]
    [InlineData(75, 1000, 75, 0)]
    [InlineData(69.5, 200, 69.5, 80)]
    [InlineData(60, -600, 60, -600)]
    public void Energy_comes_back_after_an_absence_up_to_its_limit(double held, float secondsAway, double expected, float timer)
    {
        Wallet.SetCurrency("energy", held);
        Player.energy.timer = secondsAway;

        game.Step();

        Assert.Equal(expected, Wallet.GetCurrency("energy"));
        Assert.Equal(timer, Player.energy.timer, 0.1f);
    }

    [Fact]
    public void A_raised_limit_is_granted_at_once_and_a_booster_ends_by_itself()
    {
        var actions = GameDriver.Contexts.action;
        ConfigManager.LoadJSON("""
            {
              "more": { "ActionConfig": { "actionType": "IncreaseEnergyLimit", "actionData": { "amount": 5 } } },
              "boost": { "ActionConfig": { "actionType": "AddEnergyBooster", "actionData": { "seconds": 1 } } }
            }
            """);
        actions.ExecuteAction("more", default);
        actions.ExecuteAction("boost", default);
        actions.ExecuteAction("boost", default);
        game.Step();
        Assert.Equal(75, Wallet.GetCurrency("energy"));
        Assert.Equal(75, EnergySystem.GetLimit(Player));
        Assert.Equal(2, Player.energyBooster.totalTime);

        game.Run(1.5f);
        Assert.True(Player.hasEnergyBooster);
        game.Run(1);
        Assert.False(Player.hasEnergyBooster);
    }

    [Fact]
    public void Free_energy_waits_until_its_whirligig_is_tapped_twice()
    {
        GameDriver.Contexts.action.ExecuteAction("box_energy_wind", default);
        game.Step();
        var whirligig = GameDriver.Contexts.game.GetGroup(GameMatcher.IncomingItem).GetEntities().Single();
        whirligig.isPlaceIncomingItem = true;
        game.Run(2);
        var place = WorldCamera.Main!.WorldToScreen(whirligig.position.value);

        game.Touch(place);
        Assert.False(Player.hasEnergyBooster);
        game.Touch(place);
        game.Run(0.5f);
        Assert.Equal(300, Player.energyBooster.totalTime);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("energy_wind"));
    }

    /// <summary>The button that pays only ticks, and no button opens that window.</summary>
    [Theory]
    [InlineData("gold", 5, true)]
    [InlineData("gem", 5, true)]
    [InlineData("gem", 0, false)] // the last moments of a fire
    [InlineData("energy", 1, false)]
    public void A_price_is_heard_and_so_is_the_end_of_all_energy(string currency, int price, bool isHeard)
    {
        game.RunUntil(() => !IsHeard(), "silence");
        Wallet.Pay(currency, price, "test");
        Assert.Equal(isHeard, IsHeard());
        game.RunUntil(() => !IsHeard(), "silence again");
        UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_ENERGY, new OutOfEnergyPopupProperties());
        game.Run(0.1f);
        Assert.True(IsHeard());

        static bool IsHeard() => App.PersistentObject.GetAllInChildren<SoundVoice>().Exists(static voice => voice is { IsPlaying: true, Loop: false });
    }

    [Fact]
    public void When_energy_has_come_back_the_window_goes()
    {
        Wallet.SetCurrency("energy", 0);
        Player.energy.timer = GeneralVariablesConfig.Instance.energyRefillDuration - 3;
        UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_ENERGY, new OutOfEnergyPopupProperties());
        game.Run(1.5f);
        Assert.True(UIManager.Instance.IsOpen(UIIDs.Popups.OUT_OF_ENERGY));
        Assert.Equal("02s", UIManager.Instance.SceneObject.GetInChildren<OutOfEnergyPopup>()!.timeText.Text);
        game.Run(2);
        Assert.Equal((1, false), (Wallet.GetCurrency("energy"), UIManager.Instance.IsOpen(UIIDs.Popups.OUT_OF_ENERGY)));
    }

    /// <summary>The window leads to the shop, where energy is given. It may be free as well by the time the shop closes.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_is_sold_energy_who_has_got_some_in_another_way(bool isFree)
    {
        Wallet.SetCurrency("energy", 0);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_ENERGY, new OutOfEnergyPopupProperties());
        game.Run(1);
        UIManager.Instance.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1);
        if (isFree)
            Player.AddEnergyBooster(60, 60, 0);
        else
            Wallet.AddCurrency("energy", 10);
        game.Run(2);
        UIManager.Instance.HidePopup(UIIDs.Popups.SHOP);
        game.Run(1);
        Assert.False(UIManager.Instance.HasActivePopup);
    }

    [Fact]
    public void A_refill_is_sold_once_and_only_to_those_who_can_pay()
    {
        Wallet.SetCurrency("energy", 0);
        Wallet.SetCurrency("gem", 5);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_ENERGY, new OutOfEnergyPopupProperties());
        game.Run(2);
        var popup = UIManager.Instance.SceneObject.GetAllInChildren<OutOfEnergyPopup>().Single();

        popup.buyButton.Click();
        game.Run(1);
        Assert.Equal((0, 5), (Wallet.GetCurrency("energy"), Wallet.GetCurrency("gem")));
        Assert.True(UIManager.Instance.IsActive(UIIDs.Popups.SHOP));

        UIManager.Instance.HidePopup(UIIDs.Popups.SHOP);
        Wallet.SetCurrency("gem", 25);
        game.Run(2);
        popup.buyButton.Click();
        popup.buyButton.Click();
        game.Run(3);
        Assert.Equal((70, 15), (Wallet.GetCurrency("energy"), Wallet.GetCurrency("gem")));
        Assert.False(UIManager.Instance.HasActivePopup);
        var spent = Told.All(game).Single(static told => told.Kind == "econ_spend").Fields!;
        Assert.Equal(("70", "15"), ((string?)spent["energy_amount"], (string?)spent["gem_amount"]));
    }

    [Fact]
    public void The_thanks_for_a_purchase_end_also_when_another_window_interrupts_them()
    {
        Wallet.SetCurrency("energy", 0);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_ENERGY, new OutOfEnergyPopupProperties());
        game.Run(1);
        UIManager.Instance.SceneObject.GetInChildren<OutOfEnergyPopup>()!.buyButton.Click();
        game.Run(0.5f);
        UIManager.Instance.ShowPopup(UIIDs.Popups.SETTINGS);
        game.Run(1);
        UIManager.Instance.HidePopup(UIIDs.Popups.SETTINGS);
        game.Run(3);
        Assert.False(UIManager.Instance.HasActivePopup);
    }
}
