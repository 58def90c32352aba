using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Opens what a player reads at several window sizes. The pictures land in artifacts/gallery, to be looked at.</summary>
public sealed class TextsFitTests
{
    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(540, 1170)]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    public void No_text_is_cut_off(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        GameServices.Wallet.SetCurrency(Constants.Currencies.GOLD, 123456);
        GameServices.Wallet.SetCurrency(Constants.Currencies.GEM, 2480);
        foreach (var id in (string[])["firewood_6", "fish_5", "chest_1", "stump_1", "tree_3"])
        {
            GameDriver.Contexts.game.selectedCampObjectEntity?.RemoveSelectedCampObject();
            game.Step();
            var thing = GameServices.Entity.CreateCampObject(id, Vector2.Zero, isDead: false, spawnInIncomingItems: true)!;
            if (id == "tree_3") // While it rests, it has the most buttons.
                thing.ReplaceTapCounter(4, 0);
            thing.ReplaceSelectedCampObject(false);
            Look(game, $"selected-{id}");
            var card = UIManager.Instance!.SceneObject.GetInChildren<SelectedObjectPanel>()!;
            Assert.InRange(card.titleText.TextSize.y + card.descriptionText.TextSize.y, 0, 150);
        }

        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        Look(game, "settings");
        UIManager.Instance.HideAllPopups();
        ChainInfoPopup.Show("Pottery");
        Look(game, "chain");
        UIManager.Instance.HideAllPopups();

        var player = GameDriver.Contexts.player.playerDataEntity!;
        player.ReplacePlayerLevel(Enumerable.Range(1, 30).MaxBy(static level => PlayerLevelSystem.GetNews(level + 1).Length));
        player.ReplaceXp(PlayerLevelSystem.GetRequiredXpToLevelUp(player.playerLevel.value));
        UIManager.Instance.ShowPopup(UIIDs.Popups.LEVEL_UP);
        Look(game, "level");
        var window = UIManager.Instance.SceneObject.GetInChildren<LevelUpPopup>()!;
        var (news, gifts) = (window.news, window.list.SceneObject.Rect);
        Assert.True(news.Rect.LocalToScreen(news.Rect.Rect.Center - news.TextSize / 2).y > gifts.LocalToScreen(gifts.Rect.Max).y);
    }

    /// <summary>The thing's buttons come and go, and the words make room for them as if it had just been selected.</summary>
    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(800, 1200)]
    [InlineData(1280, 800)]
    [InlineData(1024, 768)]
    public void What_is_said_of_a_selected_thing_fits_also_when_the_thing_changes(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        var card = UIManager.Instance!.SceneObject.GetInChildren<SelectedObjectPanel>()!;
        foreach (var record in ConfigManager.GetConfigEntities(ConfigMatcher.TapActionConfig)
                .Where(static record => record.tapActionConfig.maxTapCharge > 0 && record.hasObjectConfig))
        {
            var thing = GameServices.Entity.CreateCampObject(record.id.value, Vector2.Zero, isDead: false, spawnInIncomingItems: true)!;
            Select(thing);
            var full = Measure();
            thing.ReplaceTapCounter(4, 0);
            var empty = Measure();
            Assert.True(card.speedUpButton.SceneObject.ActiveSelf);
            Assert.InRange(card.titleText.TextSize.y + card.descriptionText.TextSize.y, 0, 150);
            Select(thing);
            Assert.Equal(Measure(), empty);
            thing.ReplaceTapCounter(4, record.tapActionConfig.maxTapCharge);
            Assert.Equal(full, Measure());
        }

        var chest = GameDriver.Put("chest_1");
        Select(chest);
        game.Step();
        chest.isUnlockChestCmd = true;
        Measure();
        Assert.True(card.fastForwardButton.SceneObject.ActiveSelf);
        Assert.InRange(card.titleText.TextSize.y + card.descriptionText.TextSize.y, 0, 150);

        void Select(GameEntity thing)
        {
            GameDriver.Contexts.game.selectedCampObjectEntity?.RemoveSelectedCampObject();
            game.Step();
            thing.ReplaceSelectedCampObject(false);
        }

        (float, Vector2) Measure()
        {
            game.Run(0.1f);
            return (card.descriptionText.FontSize, card.descriptionText.TextSize);
        }
    }

    private static void Look(GameDriver game, string name)
    {
        game.Run(0.6f);
        game.Picture(GalleryFolder.File($"{name}-{Screen.Width * Screen.PixelsPerUnit:0}"));
        Assert.All(UIManager.Instance!.SceneObject.GetAllInChildren<Label>(), label => Assert.True(Fits(label), $"{name}: \"{label.Text}\""));
    }

    /// <summary>A text may be a little higher than its box, for letters rarely use all of their line; it never leaves the window.</summary>
    private static bool Fits(Label label)
    {
        var (text, box) = (label.TextSize, label.Rect.Rect);
        var half = new Vector2(MathF.Min(text.x, box.Width), MathF.Min(text.y, box.Height)) / 2;
        var (low, high) = (label.Rect.LocalToScreen(box.Center - half), label.Rect.LocalToScreen(box.Center + half));
        return text.x <= box.Width + 1 && text.y <= box.Height * 1.2f + 4
            && low.x >= 0 && low.y >= 0 && high.x <= Screen.Width && high.y <= Screen.Height;
    }
}
