using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Pages of a collection book: a tab for each chain, an entry for each object.</summary>
public sealed class CollectionBookTests
{
    [Fact]
    public void Tabs_count_what_is_new_and_entries_offer_a_merge()
    {
        using var game = new GameDriver();
        var page = PopupFrame.BuildScreen(SceneObject.InCanvas("Page", UIManager.Instance!.SceneObject), "Found", new Vector2(1000, 900));
        var clicks = new List<string>();
        var tabs = new[] { UIMinionBookTab.All, "Firewood", "Mushrooms" }.Select((id, i) =>
        {
            var place = Kit.Box(page.Content, id);
            place.Add<UIMinionBookTab>();
            place.Rect.AnchoredPosition = new Vector2(220 * (i - 1), 250);
            var tab = place.Need<UIMinionBookTab>();
            tab.Set(id, clicks.Add);
            tab.SetSelected(i == 1);
            return tab;
        }).ToArray();
        // Nothing stands for its chain yet, so the tabs say their names.
        Assert.All(tabs, static tab => Assert.True(tab.text.SceneObject.ActiveSelf));
        ConfigManager.GetConfigEntity("mushroom_2")!.ReplaceObjectTag([.. ConfigManager.GetConfigEntity("mushroom_2") is { hasObjectTag: true } record ? record.objectTag.tags : [], "Egg"]);
        tabs[2].Set("Mushrooms", clicks.Add);
        Assert.Equal((false, "mushroom_2"), (tabs[2].text.SceneObject.ActiveSelf, tabs[2].preview.objectId));

        var entries = new[] { "firewood_1", "firewood_2" }.Select((id, i) =>
        {
            var place = Kit.Box(page.Content, id);
            place.Add<UIMinionBookEntry>();
            place.Rect.AnchoredPosition = new Vector2(320 * i - 160, -60);
            var entry = place.Need<UIMinionBookEntry>();
            entry.Set(GameDriver.Put(id), entity => clicks.Add(entity.id.value), isMergable: i == 0);
            return entry;
        }).ToArray();
        game.Run(0.5f);
        game.Picture(GalleryFolder.File("book"));

        Touch(tabs[1].button);
        Touch(entries[0].mergeButton);
        Assert.Equal(["Firewood", "firewood_1"], clicks);
        Assert.False(entries[1].mergeButton.SceneObject.ActiveSelf);
        Assert.Equal("LVL2", entries[1].levelText.Text);
        Assert.Empty(game.Faults);

        void Touch(Button button) => game.Touch(button.Rect.LocalToScreen(button.Rect.Rect.Center));
    }
}
