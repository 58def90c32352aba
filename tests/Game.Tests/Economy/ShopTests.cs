using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Tansy's shop, used by hand.</summary>
public sealed class ShopTests
{
    private static readonly string[] Found = ["firewood_1", "firewood_2", "firewood_3", "firewood_4", "mushroom_1", "mushroom_2"];

    private static PlayerContext Player => GameDriver.Contexts.player;

    private static ShopPopup Shop => UIManager.Instance!.SceneObject.GetAllInChildren<ShopPopup>(includeInactive: true).Single();

    private static OrderedDictionary<string, int> Offer => Player.shopObjectOffer.content;

    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(1920, 1080)]
    public void Everything_can_be_bought_by_hand(int width, int height)
    {
        using var game = Open(width, height);
        game.Picture(GalleryFolder.File($"tansy-{width}x{height}"));

        Assert.All(ConfigManager.GetConfigEntities(ConfigMatcher.IAPConfig), static product => Assert.NotNull(GameServices.Shop.GetPriceString(product.GetBundleID())));

        var products = Rows<UIIAPShopItem>().Select(static row => row.cfg.id.value).ToArray();
        string[] known = ["gems_small", "coins_small", "energy_small", "starter_pack", "harvest_pack", "lodge_pack", "vip_boost"];
        Assert.Equal(known, products.Intersect(known));
        foreach (var id in products)
        {
            var expected = ConfigManager.GetConfigEntity(id)!.GetProductContent().ToDictionary(static entry => entry.Key, static entry => Held(entry.Key) + entry.Value);
            Press(game, Rows<UIIAPShopItem>().Single(row => row.cfg.id.value == id).buyButton.Button);
            game.Run(0.5f);
            Assert.All(expected, static entry => Assert.Equal(entry.Value, Held(entry.Key)));
        }
        Assert.True(Player.playerDataEntity!.hasVIPBoost);
        Assert.DoesNotContain(Rows<UIIAPShopItem>(), static row => row.cfg.id.value == "starter_pack");

        var (thing, stock) = Offer.GetAt(0);
        for (var left = stock; left > 0; left--)
        {
            var gold = Held("gold");
            Press(game, Row(thing).buyButton.Button);
            Assert.Equal(left - 1, Offer[thing]);
            Assert.Equal(gold - ConfigManager.GetConfigEntity(thing)!.objectBuyConfig.currencyAmount, Held("gold"));
        }
        Assert.Equal(stock, GameDriver.Contexts.game.GetGroup(GameMatcher.IncomingItem).GetEntities().Count(item => item.id.value == thing));
        Assert.True(Row(thing).soldOut.ActiveInHierarchy);

        var (offer, gems) = (Offer, Held("gem"));
        Press(game, Rows<UIShopObjectOfferHeader>().Single().objectOfferRefreshButton.Button);
        Assert.NotSame(offer, Offer);
        Assert.Equal(Offer.Keys, Rows<UIObjectShopItem>().Select(static row => row.cfg.id.value));
        Assert.Equal(gems - 2, Held("gem"));
        Assert.Empty(game.Faults);

        UIObjectShopItem Row(string id) => Rows<UIObjectShopItem>().Single(row => row.cfg.id.value == id);
    }

    /// <summary>Packs come one at a time, and stand behind what is always there.</summary>
    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(1920, 1080)]
    public void A_pack_that_is_taken_leaves_everything_else_where_it_was(int width, int height)
    {
        using var game = Open(width, height, "vip_boost");
        var places = Places();
        var (gems, button) = (Held("gem"), Rows<UIIAPShopItem>().Single(static row => row.cfg.id.value == "vip_boost").buyButton.Button);
        Shop.scroll.Progress = 1;
        game.Step();
        var finger = button.Rect.LocalToScreen(button.Rect.Rect.Center);
        for (var tap = 0; tap < 3; tap++)
        {
            game.Touch(finger);
            game.Run(0.3f);
        }
        Assert.Equal(gems + 5, Held("gem"));
        Assert.Equal(places, Places()); // its own stays bare
        Assert.Empty(game.Faults);

        static Vector2[] Places() => [.. Enumerable.Range(0, Shop.list.Length).Select(static i => Shop.list[i].Rect.AnchoredPosition)];
    }

    /// <summary>The counters stand above the shop, and in a wide window close to its corner.</summary>
    [Theory]
    [InlineData(1600, 900)]
    [InlineData(1280, 800)]
    [InlineData(1500, 1000)]
    [InlineData(1100, 800)]
    [InlineData(1000, 1000)]
    [InlineData(600, 1000)]
    public void Nothing_lies_on_the_cross(int width, int height)
    {
        using var game = Open(width, height);
        var cross = Shop.closeButton!.Rect;
        foreach (var part in (float[])[0.18f, 0.5f, 0.82f])
            Assert.Equal(Shop.closeButton, ScreenRay.First(cross.LocalToScreen(cross.Rect.Min + part * cross.Rect.Size))?.SceneObject.GetInParents<Button>());
    }

    [Fact]
    public void A_gift_can_be_taken_once()
    {
        using var game = new GameDriver();
        ConfigManager.LoadJSON("""{ "gift": { "Info": { "name": "A gift" }, "ShopProductConfig": { "rewardActions": ["add_gems_10"], "showInShop": true, "shopElementSize": 1, "purchasableAmount": 1 } } }""");
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(0.5f);
        var (gems, button) = (Held("gem"), Rows<UIIAPShopItem>().Single(static row => row.cfg.id.value == "gift").buyButton.Button);

        button.Click();
        button.Click();
        game.Run(0.5f);

        Assert.Equal(gems + 10, Held("gem"));
        Assert.DoesNotContain(Rows<UIIAPShopItem>(), static row => row.cfg.id.value == "gift");
        Assert.Empty(game.Faults);
    }

    /// <summary>The place of the one that was taken stays bare.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.4f)]
    [InlineData(0.8f)]
    public void A_hand_that_taps_on_takes_one_basket(float pace)
    {
        using var game = Open(1125, 2436);
        var packs = Player.GetGroup(PlayerMatcher.SpecialPack);
        var (count, price) = (packs.Count, Rows<UIIAPShopItem>().First(static ware => ware.cfg.hasTimedShopProductConfig).buyButton.Image.Rect);
        var place = price.LocalToScreen(price.Rect.Center);
        for (var i = 0; i < 6; i++)
        {
            game.Touch(place);
            game.Run(pace);
        }
        Assert.Equal(count - 1, packs.Count);
    }

    [Fact]
    public void Two_quick_taps_take_two_baskets()
    {
        using var game = Open(2436, 1125);
        var packs = Player.GetGroup(PlayerMatcher.SpecialPack);
        var count = packs.Count;
        var prices = Rows<UIIAPShopItem>().Where(static ware => ware.cfg.hasTimedShopProductConfig).Take(2);
        foreach (var price in prices.Select(static ware => ware.buyButton.Image.Rect.AreaOnScreen.Center).ToArray())
        {
            game.Touch(price);
            game.Run(0.1f);
        }
        game.Run(1);
        Assert.Equal(count - 2, packs.Count);
    }

    [Fact]
    public void Nobody_buys_a_ware_that_has_only_just_come_under_the_hand()
    {
        using var game = Open(1125, 2436, "starter_pack");
        GameServices.Wallet.SetCurrency("gold", 1000);
        GameServices.Wallet.SetCurrency("gem", 10);
        var price = PriceOfFirst();
        Rows<UIIAPShopItem>().Single(static ware => ware.cfg.hasTimedShopProductConfig).buyButton.Button.Click();
        game.Run(0.3f);
        Assert.Equal(price, PriceOfFirst());

        var gold = Held("gold");
        game.Run(1);
        game.Touch(UIManager.Instance!.SceneObject.GetInChildren<UIShopObjectOfferHeader>()!.objectOfferRefreshButton.Image.Rect.AreaOnScreen.Center);
        game.Run(0.3f);
        game.Touch(price);
        game.Run(1);
        Assert.Equal(gold, Held("gold"));
        game.Touch(price);
        game.Run(0.5f);
        Assert.True(Held("gold") < gold);

        static Vector2 PriceOfFirst() => Rows<UIObjectShopItem>().First().buyButton.Image.Rect.AreaOnScreen.Center;
    }

    /// <summary>Whoever has waited can do so sooner than a hand that taps on.</summary>
    [Fact]
    public void New_wares_can_be_read_before_others_are_paid()
    {
        using var game = Open(1125, 2436, "starter_pack");
        GameServices.Wallet.SetCurrency("gem", 10);
        var refresh = UIManager.Instance!.SceneObject.GetInChildren<UIShopObjectOfferHeader>()!.objectOfferRefreshButton.Image.Rect.AreaOnScreen.Center;
        for (var taps = 0; taps < 5; taps++)
        {
            game.Touch(refresh);
            game.Run(0.25f);
        }
        Assert.Equal(8, Held("gem"));
        game.Run(1);
        foreach (var gems in (int[])[6, 4])
        {
            game.Touch(refresh);
            game.Run(1);
            Assert.Equal(gems, Held("gem"));
        }
    }

    /// <summary>Midnight comes, and a new basket with a level that was taken above the shop.</summary>
    [Fact]
    public void An_open_shop_follows_the_store()
    {
        using var game = new GameDriver(start: DateTime.Today.AddDays(1).AddMinutes(-10).ToUniversalTime());
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1);
        Press(game, Ware("gems_small")!.buyButton.Button);
        game.Run(1);
        Assert.Equal(GiftStore.PriceOfTaken, Ware("gems_small")!.buyButton.Label.Text);
        Player.CreateEntity().AddCreateSpecialPackCmd("starter_pack");
        game.Host.PassTime(TimeSpan.FromMinutes(20));
        game.Run(1.5f);
        Assert.Equal(GiftStore.Price, Ware("gems_small")!.buyButton.Label.Text);
        var list = UIManager.Instance.SceneObject.GetInChildren<ShopPopup>()!.scroll.Rect.AreaOnScreen;
        Assert.True(list.Y <= Ware("starter_pack")!.Rect.AreaOnScreen.Y);
    }

    [Fact]
    public void A_basket_that_comes_when_a_smaller_one_has_gone_is_seen_whole()
    {
        using var game = new GameDriver();
        Player.CreateEntity().AddCreateSpecialPackCmd("vip_boost");
        game.Run(0.2f);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1);
        Press(game, Ware("vip_boost")!.buyButton.Button);
        Player.CreateEntity().AddCreateSpecialPackCmd("starter_pack");
        game.Run(0.2f);
        Shop.Renew();
        game.Run(1);
        Assert.True(Shop.scroll.Rect.AreaOnScreen.Y <= Ware("starter_pack")!.Rect.AreaOnScreen.Y);
    }

    [Fact]
    public void New_offers_come_also_while_another_window_hides_the_shop()
    {
        using var game = Open(1125, 2436);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        game.Run(1);
        game.Host.Pause(true);
        game.Host.PassTime(TimeSpan.FromHours(7));
        game.Host.Pause(false);
        game.Run(1);
        UIManager.Instance.HidePopup(UIIDs.Popups.SETTINGS);
        game.Run(1);
        Assert.Equal(Offer.Keys, Rows<UIObjectShopItem>().Select(static row => row.cfg.id.value));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Prices_come_when_the_store_knows_them()
    {
        using var game = new GameDriver();
        var till = new Till();
        GameServices.Shop.Use(till);
        // The second time the rows have been used before.
        for (var time = 0; time < 2; time++)
        {
            UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
            Assert.All(Rows<UIIAPShopItem>(), static row => Assert.Equal(("Loading", false), (row.buyButton.Label.Text, row.buyButton.Button.Interactable)));
            UIManager.Instance.HidePopup(UIIDs.Popups.SHOP);
            game.Run(0.5f);
        }
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        till.Open();
        Assert.All(Rows<UIIAPShopItem>(), static row => Assert.Equal(("7 shells", true), (row.buyButton.Label.Text, row.buyButton.Button.Interactable)));
    }

    /// <summary>The offer belongs to the camp, pack and cards to the player, and all go on wherever the player is.</summary>
    [Fact]
    public void Packs_offers_and_cards_follow_the_clock_on_the_wall()
    {
        using var game = Open(1125, 2436);
        // Today's card has been turned.
        Player.playerDataEntity!.ReplaceDailyBonus(86400, false, null, -1);
        var (start, pack, offer, cards) = (Time.UtcNow, PackTime(), OfferTime(), CardTime());
        UIManager.Instance!.HidePopup(UIIDs.Popups.SHOP);

        game.Run(100);
        Check("play");
        game.Host.Pause(true);
        game.Host.PassTime(TimeSpan.FromMinutes(20));
        game.Host.Pause(false);
        Check("a minimised window");
        game.Restart(TimeSpan.FromHours(1));
        Check("a restart");
        game.Restart(TimeSpan.FromMinutes(-30));
        Check("a clock that was set back");
        Go("lantern_night");
        game.Run(200);
        Assert.Equal((float)(cards - (Time.UtcNow - start).TotalSeconds), CardTime(), 2f);
        Go("camp_3");
        Check("another stage");

        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        Player.GetEntityWithSpecialPack("starter_pack")!.specialPack.timer = 172799.5f;
        game.Run(1);
        Assert.DoesNotContain(Rows<UIIAPShopItem>(), static row => row.cfg.id.value == "starter_pack");

        game.Restart(TimeSpan.FromDays(3));
        game.Run(0.2f);
        Assert.Null(Player.GetEntityWithSpecialPack("starter_pack"));
        Assert.InRange(OfferTime(), 21590, 21600);
        // Once in a player's life.
        Player.playerDataEntity!.ReplacePlayerLevel(8);
        game.Run(0.2f);
        Assert.Null(Player.GetEntityWithSpecialPack("starter_pack"));
        Assert.Empty(game.Faults);

        static float PackTime() => Player.GetEntityWithSpecialPack("starter_pack") is { } entity ? entity.specialPack.duration - entity.specialPack.timer : 0;

        static float OfferTime() => Player.shopObjectOfferEntity!.shopObjectOfferTime.remainingTime;

        static float CardTime() => Player.playerDataEntity!.dailyBonus.remainingTime;

        void Check(string what)
        {
            var passed = (Time.UtcNow - start).TotalSeconds;
            foreach (var (timer, lost) in (ReadOnlySpan<(string, float)>)[("pack", pack - PackTime()), ("offer", offer - OfferTime()), ("card", cards - CardTime())])
                Assert.True(Math.Abs(lost - passed) < 2, $"After {what} the {timer} has lost {lost} s, and {passed} s have passed");
        }

        void Go(string stage)
        {
            StageGameStateSystem.ChangeStage(stage);
            game.RunUntil(() => GameDriver.Contexts.game is { hasStage: true } context && context.stage.id == stage && game.IsInCamp, stage);
        }
    }

    /// <summary>A keeper who has found a few things stands before the shelves.</summary>
    /// <param name="pack">The only pack that is there; otherwise there are all at once.</param>
    private static GameDriver Open(int width, int height, string? pack = null)
    {
        var game = new GameDriver(width: width, height: height);
        foreach (var id in ConfigManager.GetConfigEntities(ConfigMatcher.TimedShopProductConfig).Select(static record => record.id.value)
            .Where(id => pack == null || id == pack))
            Player.CreateEntity().AddCreateSpecialPackCmd(id);
        Player.playerDataEntity!.discoveryBook.discoveredObjects.AddRange(Found);
        Player.isCreateShopObjectOffer = true;
        game.Run(0.2f);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1.5f);
        return game;
    }

    private static IEnumerable<T> Rows<T>() where T : Behaviour => Shop.list.SceneObject.GetAllInChildren<T>();

    private static UIIAPShopItem? Ware(string id) => Rows<UIIAPShopItem>().SingleOrDefault(row => row.cfg.id.value == id);

    private static void Press(GameDriver game, Button button)
    {
        foreach (var end in (float[])[1, 0])
        {
            Shop.scroll.Progress = end;
            game.Step();
            if (Shop.scroll.Rect.AreaOnScreen.Contains(button.Rect.AreaOnScreen.Center))
                break;
        }
        game.Touch(button.Rect.AreaOnScreen.Center);
        game.Run(0.4f);
    }

    private static double Held(string id) => ConfigManager.GetConfigEntity(id)!.hasCurrencyConfig
        ? GameServices.Wallet.GetCurrency(id)
        : GameDriver.Contexts.game.GetGroup(GameMatcher.CampObject).GetEntities().Count(item => item.id.value == id);
}
