using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class TapTests
{
    private static double Energy => GameServices.Wallet.GetCurrency("energy");

    [Fact]
    public void A_tap_costs_something_only_when_it_gives_something()
    {
        using var meadow = new Meadow(2, 1);
        var stump = meadow.Put("stump_1", 0, 0);
        var stone = meadow.Put("stone_1", 1, 0);
        var energy = Energy;

        meadow.Tap(0, 0);
        Assert.Equal(energy, Energy);
        Assert.False(stump.hasTapCounter);
        Assert.Equal(["No space left!"],
            FloatingTextManager.Instance.SceneObject.GetAllInChildren<BaseFloatingText>().Select(static said => said.text.Text));

        stone.RemoveFromGrid();
        stone.Destroy();
        meadow.Game.Run(1);
        meadow.Tap(0, 0);
        Assert.Equal(energy - 1, Energy);
        Assert.Equal(1, stump.tapCounter.counter);
        Assert.Equal(2, Meadow.Objects.Count);
    }

    [Fact]
    public void A_maker_hears_a_tap_on_the_bar_of_its_stock()
    {
        using var game = new GameDriver();
        var tree = GameDriver.Put("tree_3");
        game.Run(1);
        var bar = UIManager.Instance!.ContextUIParent.SceneObject.GetAllInChildren<TapStockContextUI>().Single().slider.Rect;
        game.Touch(bar.LocalToScreen(bar.Rect.Center));
        game.Run(0.5f);
        Assert.Equal(3, tree.tapCounter.currentTapCharge);
    }

    /// <summary>Whoever has merged all makers of a kind is still asked for single daisies, and cannot make one from less.</summary>
    [Theory]
    [InlineData("stump_3", "mushroom_2")]
    [InlineData("garden_3", "flower_2")]
    [InlineData("wheel_3", "stone_2")]
    [InlineData("pier_3", "shell_2")]
    public void The_best_makers_keep_nobody_waiting_for_a_small_thing(string maker, string thing)
    {
        using var meadow = new Meadow(1, 1);
        const int patience = 9;
        // Both the maker and its sequence count the tap.
        for (var seed = 0; seed < 1000; seed++)
            Assert.Contains(Enumerable.Range(0, patience), tap => ActionExtensions.GetActionContent($"{maker}_finds", seed + 2 * tap).ContainsKey(thing));
    }

    [Fact]
    public void Without_energy_the_player_is_asked_and_nothing_happens()
    {
        using var meadow = new Meadow(2, 1);
        meadow.Put("stump_1", 0, 0);
        GameServices.Wallet.SetCurrency("energy", 0);

        meadow.Tap(0, 0);

        Assert.True(UIManager.Instance!.IsActive(UIIDs.Popups.OUT_OF_ENERGY));
        Assert.Single(Meadow.Objects);
    }

    [Fact]
    public void A_tap_tells_what_a_thing_is_and_a_double_tap_takes_it()
    {
        using var meadow = new Meadow(2, 1);
        meadow.Put("energy_1", 0, 0);
        GameServices.Wallet.SetCurrency("energy", 10);

        meadow.Tap(0, 0);
        meadow.Game.Run(1);
        Assert.Equal(10, Energy);
        Assert.Equal("Spark", UIManager.Instance!.SceneObject.GetInChildren<SelectedObjectPanel>()!.titleText.Text);

        meadow.Tap(0, 0);
        meadow.Game.Run(0.2f);
        meadow.Tap(0, 0);
        meadow.Game.Run(0.5f);
        Assert.Equal(12, Energy);
        Assert.Empty(Meadow.Objects);
    }

    /// <summary>Four charges, one comes back every half hour.</summary>
    [Fact]
    public void Charges_run_out_come_back_step_by_step_and_are_sold_only_while_some_are_missing()
    {
        using var meadow = new Meadow(3, 3);
        var tree = meadow.Put("tree_3", 0, 0);
        for (var i = 0; i < 4; i++)
        {
            tree.ReplaceExecuteTapAction(false);
            meadow.Game.Step();
        }
        meadow.Game.Run(2.1f);
        Assert.Equal(0, tree.tapCounter.currentTapCharge);
        meadow.Tap(0, 0);
        Assert.True(UIManager.Instance!.IsActive(UIIDs.Popups.OUT_OF_TAP));
        AssertRingBreathes(meadow);

        tree.tapCooldown.timer -= 1800;
        meadow.Game.Step();
        Assert.Equal(1, tree.tapCounter.currentTapCharge);

        var gems = GameServices.Wallet.GetCurrency("gem");
        tree.isSpeedUpTapCooldown = true;
        meadow.Game.Run(0.2f);
        Assert.Equal(4, tree.tapCounter.currentTapCharge);
        Assert.False(tree.hasTapCooldown);
        gems -= GeneralVariablesConfig.Instance.tapCooldownSpeedUpCost;
        Assert.Equal(gems, GameServices.Wallet.GetCurrency("gem"));

        // Too late: nothing is missing any more, and the next tap must not be charged for it.
        tree.isSpeedUpTapCooldown = true;
        meadow.Game.Step();
        tree.ReplaceExecuteTapAction(false);
        meadow.Game.Run(0.2f);
        Assert.Equal(gems, GameServices.Wallet.GetCurrency("gem"));
        Assert.Equal(3, tree.tapCounter.currentTapCharge);
    }

    /// <summary>Three finds, the last of which ends the chest.</summary>
    [Fact]
    public void A_chest_gives_its_finds_one_by_one_also_over_a_restart()
    {
        using var game = new GameDriver();
        GameDriver.Put("energy_chest_1");
        Open();
        Assert.Equal(1, Chests.Single().actionSequenceCounter.currentAction);
        game.Restart();
        Open();
        Assert.Equal(2, Chests.Single().actionSequenceCounter.currentAction);
        Open();
        Assert.Empty(Chests);

        void Open()
        {
            Chests.Single().AddExecuteTapAction(false);
            game.Run(0.1f);
        }
    }

    [Fact]
    public void The_clock_of_a_tree_makes_way_while_the_thing_below_it_speaks()
    {
        using var meadow = new Meadow(1, 2);
        meadow.Put("tree_3", 0, 1).ReplaceTapCounter(0, 0);
        var coin = meadow.Put("coin_1", 0, 0);
        foreach (var speaks in new[] { false, true, false })
        {
            coin.ReplaceHint(coin.hint.text, speaks ? 0 : 100, speaks ? 5 : 0);
            meadow.Game.Run(0.1f);
            Assert.Equal(!speaks, UIManager.Instance!.ContextUIParent.SceneObject.GetInChildren<TapStockContextUI>()!.timerContainer.ActiveInHierarchy);
        }
    }

    private static IEnumerable<GameEntity> Chests =>
        GameDriver.Contexts.game.GetGroup(GameMatcher.CampObject).GetEntities().Where(static entity => entity.id.value == "energy_chest_1");

    private static void AssertRingBreathes(Meadow meadow)
    {
        var ring = UIManager.Instance!.ContextUIParent.SceneObject.GetInChildren<TapCooldownContextUI>()!.ring.Transform;
        for (var frame = 0; frame < 150; frame++)
        {
            var before = ring.LocalScale.x;
            meadow.Game.Step();
            Assert.Equal(before, ring.LocalScale.x, 0.01f);
        }
    }
}
