using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class DailyBonusTests : IDisposable
{
    private readonly GameDriver game = new();

    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    private static DailyBonusComponent Bonus => Player.dailyBonus;

    public void Dispose() => game.Dispose();

    [Fact]
    public void One_card_a_day_is_turned_over_and_pays()
    {
        Assert.True(Bonus.isReady);
        Assert.Equal(9, Bonus.rewards!.Distinct().Count());
        // All cards hide the same, so that any of them can be checked.
        Player.ReplaceDailyBonus(0, true, [.. Enumerable.Repeat("daily_more_coins", 9)], -1);
        var gold = GameServices.Wallet.GetCurrency("gold");
        Open();
        var cards = UIManager.Instance!.SceneObject.GetAllInChildren<UIDailyBonusCard>();

        // Two fingers in one frame, and a third one later.
        cards[4].button.Click();
        cards[7].button.Click();
        game.Run(1);
        game.Touch(cards[1].Rect.LocalToScreen(Vector2.Zero));
        game.Run(1);

        Assert.Equal(gold + 30, GameServices.Wallet.GetCurrency("gold"));
        Assert.Equal([4], Enumerable.Range(0, 9).Where(i => cards[i].selectedBg.ActiveSelf));
        Assert.Equal(86398, Bonus.remainingTime, 1f);
        Assert.True(UIManager.Instance.HasActivePopup);
        game.Press("Good");
        game.Run(1);
        Assert.False(UIManager.Instance.HasActivePopup);
        Open();
        game.Touch(new Vector2(20, 20));
        game.Run(1);
        Assert.False(UIManager.Instance.HasActivePopup);

        game.Restart(TimeSpan.FromHours(23));
        Assert.False(Bonus.isReady);
        Open();
        game.Host.Pause(true);
        game.Host.PassTime(TimeSpan.FromHours(1));
        game.Host.Pause(false);
        game.Run(1);
        Assert.True(Bonus.isReady);
        Assert.False(UIManager.Instance!.HasActivePopup);
        Assert.Empty(game.Faults);
    }

    /// <summary>Another window may come over them at any moment.</summary>
    [Theory]
    [InlineData(0.2f)]
    [InlineData(1.5f)]
    public void Picked_cards_lie_open_until_there_are_new_ones(float pause)
    {
        Open();
        var cards = UIManager.Instance!.SceneObject.GetAllInChildren<UIDailyBonusCard>();
        cards[4].button.Click();
        game.Run(pause);
        UIManager.Instance.ShowPopup(UIIDs.Popups.RATE_US);
        game.Run(1);
        UIManager.Instance.HidePopup(UIIDs.Popups.RATE_US);
        game.Run(1);
        Assert.All(cards, static card => Assert.False(card.SceneObject.Find("Cover")!.ActiveSelf));
        Assert.True(cards[4].selectedLine.ActiveInHierarchy);

        game.Host.Pause(true);
        game.Host.PassTime(TimeSpan.FromHours(25));
        game.Host.Pause(false);
        game.Run(1);
        Assert.False(UIManager.Instance.HasActivePopup);
    }

    [Fact]
    public void A_second_tap_on_the_way_to_the_cards_picks_none()
    {
        // Here a card comes to lie under the finger.
        game.Host.Resize(1000, 900);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1);
        var way = UIManager.Instance.SceneObject.GetInChildren<UIShopDailyBonusItem>()!.button.Rect;
        var place = way.LocalToScreen(way.Rect.Center - new Vector2(way.Rect.Width * 0.4f, 0));
        game.Touch(place);
        game.Run(0.45f);
        game.Touch(place);
        game.Run(1.5f);
        Assert.True(UIManager.Instance.IsActive(UIIDs.Popups.DAILY_BONUS));
        Assert.True(Bonus.isReady);
    }

    [Fact]
    public void Cards_wait_for_the_player_and_those_that_no_longer_exist_are_laid_out_anew()
    {
        var cards = Bonus.rewards!.ToArray();
        game.Restart();
        Assert.Equal(cards, Bonus.rewards!);

        Bonus.rewards![3] = "gone";
        game.Restart();
        Assert.True(Bonus.isReady);
        Assert.Equal(9, Bonus.rewards!.Count(ConfigManager.ConfigEntityExists));
        Assert.Empty(game.Faults);
    }

    private void Open()
    {
        UIManager.Instance!.ShowPopup(UIIDs.Popups.DAILY_BONUS);
        game.Run(1);
    }
}
