using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class DropButtonTests
{
    private static GameContext Board => GameDriver.Contexts.game;

    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    /// <summary>The button lies over cells of the board, which must not get what is dropped on it.</summary>
    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(1280, 720)]
    public void What_is_dropped_on_the_storage_is_put_away_and_comes_back(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        game.Run(1);
        var (log, chest) = (Put(game, "firewood_3"), Put(game, "chest_1"));
        chest.isUnlockChestCmd = true;
        game.Step();

        DropOn<UIObjectStorageButton>(game, log);
        DropOn<UIObjectStorageButton>(game, chest);
        Assert.True(log is { isInObjectStorage: true, hasGridElement: false, hasView: false });
        Assert.True(chest is { isInObjectStorage: false, hasGridElement: true, hasView: true });

        game.Restart();
        log = Board.GetGroup(GameMatcher.InObjectStorage).GetEntities().Single();
        UIManager.Instance!.ShowPopup(UIIDs.Popups.OBJECT_STORAGE);
        game.Run(0.7f);
        var entry = Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<UIObjectStorageEntry>()).Single(static entry => entry.objectUid != null);
        game.Touch(entry.Rect.LocalToScreen(Vector2.Zero));
        game.Run(1);

        Assert.True(log is { isInObjectStorage: false, hasGridElement: true, hasView: true });
        Assert.Null(entry.objectUid);
        BoardRules.AssertSound(Board);
        Assert.Empty(game.Faults);
    }

    /// <summary>With each place that is bought, the button moves on by one, and its price rises.</summary>
    [Fact]
    public void A_double_click_buys_one_place()
    {
        using var game = new GameDriver();
        GameServices.Wallet.SetCurrency("gold", 1000);
        var size = Player.objectStorageSize.size;
        UIManager.Instance!.ShowPopup(UIIDs.Popups.OBJECT_STORAGE);
        game.Run(1);
        var button = UIManager.Instance.SceneObject.GetInChildren<ObjectStoragePopup>()!.buyButton.Rect;
        game.Touch(new Vector2(button.AreaOnScreen.Max.x - 4, button.AreaOnScreen.Center.y));
        game.Run(0.14f);
        game.Touch(new Vector2(button.AreaOnScreen.X + 4, button.AreaOnScreen.Center.y));
        game.Run(0.5f);
        Assert.Equal(size + 1, Player.objectStorageSize.size);
    }

    [Fact]
    public void A_full_storage_takes_nothing_until_the_next_place_is_bought()
    {
        using var game = new GameDriver();
        game.Run(1);
        Player.ReplaceObjectStorageSize(4);
        for (var i = 0; i < 4; i++)
            Put(game, "firewood_1").isInObjectStorage = true;
        var log = Put(game, "firewood_3");
        var (price, currency) = ObjectStorageExtensions.GetNextStorageSpaceCost();

        GameServices.Wallet.SetCurrency(currency!, price - 1);
        Player.isBuyObjectStorageSlot = true;
        DropOn<UIObjectStorageButton>(game, log);
        Assert.False(log.isInObjectStorage);

        GameServices.Wallet.SetCurrency(currency!, price);
        Player.isBuyObjectStorageSlot = true;
        DropOn<UIObjectStorageButton>(game, log);
        Assert.True(log.isInObjectStorage);
        Assert.Equal(0, GameServices.Wallet.GetCurrency(currency!));
    }

    [Fact]
    public void What_is_dropped_on_the_sell_button_is_sold_until_the_player_wants_it_back()
    {
        using var game = new GameDriver();
        game.Run(1);
        var (log, chest) = (Put(game, "firewood_3"), Put(game, "chest_1"));
        var (cell, gold) = (log.gridElement.position, GameServices.Wallet.GetCurrency("gold"));

        DropOn<UISellButton>(game, chest);
        Assert.False(chest.hasSoldObject);
        Assert.True(chest.hasView);

        DropOn<UISellButton>(game, log);
        Assert.True(log.hasSoldObject);
        Assert.True(GameServices.Wallet.GetCurrency("gold") > gold);
        // A slow double click, whose second half ends when nothing keeps the place any more.
        var offer = Find<UISellButton>().tooltipButton.Rect;
        Click(offer.LocalToScreen(offer.Rect.Center));
        game.Run(0.52f);
        Click(Input.Pointer);
        game.Run(0.3f);
        Assert.False(Find<UISellButton>().tooltip.IsActive);

        Assert.Equal(gold, GameServices.Wallet.GetCurrency("gold"));
        Assert.Equal(cell, log.gridElement.position);
        BoardRules.AssertSound(Board);
        Assert.Empty(game.Faults);

        void Click(Vector2 place)
        {
            game.Host.Touch(0, place);
            game.Run(0.1f);
            game.Host.Release(0, place);
            game.Step();
        }
    }

    [Fact]
    public void A_backpack_opens_without_the_pockets_that_cannot_be_built()
    {
        using var game = new GameDriver();
        game.Run(1);
        DropOn<UIObjectStorageButton>(game, Put(game, "firewood_3"));
        var popup = (ObjectStoragePopup)UIManager.Instance!.popupLayer.GetPopups()[UIIDs.Popups.OBJECT_STORAGE];
        popup.list.templates = [static pocket => pocket.Add<Misfit>()];
        UIManager.Instance.ShowPopup(UIIDs.Popups.OBJECT_STORAGE);
        game.Run(1);
        Assert.Equal((0, 1 + Player.objectStorageSize.size), (popup.list.Length, popup.SceneObject.GetInChildren<Misfit>(includeInactive: true)!.Attempts));
        Assert.True(popup.buyButton.IsActive);
    }

    private static GameEntity Put(GameDriver game, string id)
    {
        var entity = GameDriver.Put(id);
        game.Run(0.3f);
        return entity;
    }

    private static void DropOn<T>(GameDriver game, GameEntity entity) where T : Behaviour
    {
        game.Drag(WorldCamera.Main!.WorldToScreen(entity.position.value), Find<T>().Rect.LocalToScreen(Vector2.Zero));
        game.Run(0.7f);
    }

    private static T Find<T>() where T : Behaviour => Scene.Current.RootObjects.Select(static root => root.GetInChildren<T>()).OfType<T>().Single();

    /// <summary>A pocket that only becomes one after many attempts.</summary>
    private sealed class Misfit : Behaviour, UIMultiListController.IUIListElement
    {
        public int Attempts { get; private set; }

        public void Pooled()
        {
            if (++Attempts == 100)
                SceneObject.Add<UIObjectStorageEntry>();
        }
    }
}
