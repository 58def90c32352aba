using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class SellingTests
{
    private static double Gold => GameServices.Wallet.GetCurrency("gold");

    [Fact]
    public void An_undone_sale_brings_the_object_back_to_its_cell()
    {
        using var meadow = new Meadow(2, 1);
        var log = meadow.Put("firewood_3", 0, 0);
        var gold = Gold;
        log.isSellObject = true;
        meadow.Game.Run(0.2f);
        Assert.True(Gold > gold);
        Assert.False(log.hasView);

        var stone = meadow.Put("stone_1", 0, 0);
        log.isUndoSelling = true;
        meadow.Game.Run(0.5f);

        Assert.Equal(gold, Gold);
        Assert.Equal(new Vector2Int(0, 0), log.gridElement.position);
        Assert.Equal(new Vector2Int(1, 0), stone.gridElement.position);
        Assert.Equal(Meadow.Grid.Presenter.GetWorldPosition(Vector2Int.Zero), (Vector2)log.position.value);
        Assert.True(log is { hasView: true, isInteractable: true });
        Meadow.AssertSound();
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void The_picture_of_a_sold_thing_goes_and_is_used_again()
    {
        using var meadow = new Meadow(1, 1);
        var log = meadow.Put("firewood_3", 0, 0);
        meadow.Game.Run(0.5f);
        var picture = log.view.controller.sceneObject.GetInChildren<ObjectPicture>()!.SceneObject;
        log.isSellObject = true;
        meadow.Game.Run(0.1f);
        Assert.Equal((false, false), (log.hasView, picture.ActiveInHierarchy));

        log.isUndoSelling = true;
        meadow.Game.Run(0.5f);
        Assert.Same(picture, log.view.controller.sceneObject.GetInChildren<ObjectPicture>()!.SceneObject);
        Assert.Equal(1, picture.Transform.LocalScale.x);
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void Turning_to_another_object_makes_the_sale_final()
    {
        using var meadow = new Meadow(2, 1);
        var log = meadow.Put("firewood_3", 0, 0);
        meadow.Put("firewood_1", 1, 0);
        log.isSellObject = true;
        meadow.Game.Run(0.2f);

        meadow.Tap(1, 0);

        Assert.False(log.IsEnabled);
        Assert.False(Meadow.Context.hasSoldObject);
    }

    /// <summary>The offer goes with the coins and comes back with them, and nothing is lost meanwhile.</summary>
    [Fact]
    public void A_sale_can_be_undone_as_long_as_its_price_can_be_paid()
    {
        using var meadow = new Meadow(1, 1);
        var offer = UIManager.Instance!.SceneObject.GetInChildren<UISellButton>()!.tooltip;
        var log = meadow.Put("firewood_3", 0, 0);
        log.isSellObject = true;
        meadow.Game.Run(1);
        foreach (var gold in (double[])[0, 1, 100])
        {
            GameServices.Wallet.SetCurrency("gold", gold);
            meadow.Game.Run(1);
            Assert.Equal(gold == 100, offer.SceneObject.ActiveInHierarchy);
            meadow.Game.Touch(offer.Rect.LocalToScreen(offer.Rect.Rect.Center));
            meadow.Game.Run(0.5f);
        }
        Assert.True(log is { hasView: true, hasSoldObject: false });
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void A_double_click_that_takes_a_sale_back_uses_nothing_below()
    {
        using var meadow = new Meadow(30, 30);
        meadow.Put("firewood_3", 0, 0).isSellObject = true;
        meadow.Game.Run(1);
        var offer = UIManager.Instance!.SceneObject.GetInChildren<UISellButton>()!.tooltip.Rect;
        var place = offer.LocalToScreen(offer.Rect.Center);
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(place));
        meadow.Put("stump_1", cell.x, cell.y);
        foreach (var (pause, things) in (ReadOnlySpan<(float, int)>)[(0.5f, 2), (1, 2), (0.5f, 3)])
        {
            meadow.Game.Touch(place);
            meadow.Game.Run(pause);
            Assert.Equal(things, Meadow.Objects.Count);
        }
    }

    [Fact]
    public void The_sell_button_swells_at_each_sale()
    {
        using var meadow = new Meadow(1, 1);
        var icon = UIManager.Instance!.SceneObject.GetInChildren<UISellButton>()!.icon.Transform;
        meadow.Put("firewood_3", 0, 0).isSellObject = true;
        var largest = 0f;
        for (var frame = 0; frame < 30; frame++)
        {
            meadow.Game.Step();
            largest = MathF.Max(largest, icon.LocalScale.x);
        }
        Assert.InRange(largest, 1.1f, 1.3f);
        Assert.Equal(1, icon.LocalScale.x, 0.001f);
    }

    /// <summary>What was made comes out once, whether the sale is taken back or not.</summary>
    [Fact]
    public void What_a_house_has_made_is_not_sold_with_it()
    {
        using var meadow = new Meadow(4, 2);
        var lodge = meadow.Put("home_5", 0, 0);
        lodge.generator.actionStorage.AddRange([1, 2]);
        lodge.isSellObject = true;
        meadow.Game.Run(1);
        Assert.Equal(2, Meadow.Context.GetEntitiesWithId("gem_1").Length);
        lodge.isUndoSelling = true;
        meadow.Game.Run(1);
        meadow.Tap(0, 0);
        meadow.Game.Run(1);
        Assert.Equal(2, Meadow.Context.GetEntitiesWithId("gem_1").Length);
        Meadow.AssertSound();
        Assert.Empty(meadow.Faults);
    }

    /// <summary>A chest has no price, a bag is worth what is in it, and a full purse takes nothing.</summary>
    [Fact]
    public void Nobody_loses_or_gains_by_selling()
    {
        using var meadow = new Meadow(3, 1);
        ConfigManager.GetConfigEntity("gold_bag")!.objectConfig.sellCostCurrency = "gold";
        var (chest, bag, log) = (meadow.Put("chest_1", 0, 0), meadow.Put("gold_bag", 1, 0), meadow.Put("firewood_3", 2, 0));
        bag.AddCurrencyBag("gold", 300);
        var gold = Gold;

        chest.isSellObject = true;
        meadow.Game.Run(0.2f);
        Assert.True(chest is { hasView: true, hasSoldObject: false });

        bag.isSellObject = true;
        meadow.Game.Run(0.2f);
        Assert.Equal(gold + 300, Gold);
        bag.isUndoSelling = true;
        meadow.Game.Run(0.2f);
        Assert.Equal(gold, Gold);

        GameServices.Wallet.SetCurrencyLimit("gold", gold);
        log.isSellObject = true;
        meadow.Game.Run(0.2f);
        Assert.Equal(3, Meadow.Objects.Count);
        Assert.False(Meadow.Context.hasSoldObject);
        Assert.Empty(meadow.Faults);
    }
}
