using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class ChestTests
{
    [Fact]
    public void One_chest_is_unlocked_at_a_time_and_money_ends_it_at_once()
    {
        using var meadow = new Meadow(3, 1);
        var (first, second) = (meadow.Put("chest_1", 0, 0), meadow.Put("chest_1", 1, 0));
        GameServices.Wallet.SetCurrency("gem", 2);

        first.isUnlockChestCmd = true;
        second.isUnlockChestCmd = true;
        meadow.Game.Step();
        Assert.True(first is { hasChestTimer: true, isCannotStoreInStorage: true });
        Assert.False(second.hasChestTimer || second.isUnlockChestCmd);
        Assert.True(UIManager.Instance!.IsActive(UIIDs.Popups.TIMED_CHEST));
        UIManager.Instance.HideAllPopups();
        meadow.Game.Run(0.5f);

        first.isFastForwardChestCmd = true;
        meadow.Game.Step();
        Assert.True(first is { isUnlockedChest: true, hasChestTimer: false, isCannotStoreInStorage: false });
        Assert.Equal(0, GameServices.Wallet.GetCurrency("gem"));

        second.isUnlockChestCmd = true;
        meadow.Game.Step();
        second.isFastForwardChestCmd = true;
        meadow.Game.Step();
        Assert.True(second is { isUnlockedChest: false, isFastForwardChestCmd: false });
        Assert.True(UIManager.Instance.IsActive(UIIDs.Popups.SHOP));

        // A locked chest does not open, an unlocked one gives its first find.
        UIManager.Instance.HideAllPopups();
        meadow.Game.Run(0.5f);
        meadow.Tap(1, 0);
        meadow.Tap(0, 0);
        Assert.Equal(3, Meadow.Objects.Count);
        Assert.True(first.hasActionSequenceCounter);
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void Two_taps_on_a_chest_lead_to_its_lock_and_two_more_to_the_rest_of_the_time()
    {
        using var meadow = new Meadow(2, 1);
        var chest = meadow.Put("chest_1", 0, 0);
        meadow.Put("chest_1", 1, 0);
        DoubleTap(0);
        meadow.Game.Press("Unlock");
        meadow.Game.Run(1);
        Assert.True(chest.hasChestTimer);

        // The other one looks just the same.
        DoubleTap(1);
        Assert.Contains("Another chest comes first. It is ready in:", Words());
        UIManager.Instance!.HideAllPopups();
        meadow.Game.Run(1);
        DoubleTap(0);
        Assert.Contains("Ready in:", Words());
        chest.chestTimer.timer = 600;
        meadow.Game.Run(0.5f);
        Assert.True(chest.isUnlockedChest);
        Assert.False(UIManager.Instance.HasActivePopup);
        Assert.Empty(meadow.Faults);

        static IEnumerable<string> Words() => UIManager.Instance!.SceneObject.GetInChildren<TimedChestPopup>()!.SceneObject
            .GetAllInChildren<Label>().Select(static label => label.Text);

        void DoubleTap(int x)
        {
            meadow.Tap(x, 0);
            meadow.Tap(x, 0);
            meadow.Game.Run(0.7f);
        }
    }

    [Fact]
    public void A_chest_goes_on_while_the_game_is_closed()
    {
        using var game = new GameDriver();
        var chest = GameDriver.Put("chest_1");
        var id = chest.uniqueId.id;
        chest.isUnlockChestCmd = true;
        game.Step();

        game.Restart(TimeSpan.FromSeconds(590));
        Assert.Equal(590, Chest().chestTimer.timer, 4f);
        game.Restart(TimeSpan.FromSeconds(10));
        Assert.True(Chest().isUnlockedChest);

        GameEntity Chest() => GameDriver.Contexts.game.GetEntityWithUniqueId(id)!;
    }
}
