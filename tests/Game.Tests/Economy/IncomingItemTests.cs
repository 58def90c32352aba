using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class IncomingItemTests
{
    [Fact]
    public void Waiting_objects_take_the_free_cells_in_turn()
    {
        using var meadow = new Meadow(2, 1);
        var first = meadow.Put("firewood_1", 0, 0);
        meadow.Put("firewood_2", 1, 0);
        var second = GameDriver.Put("firewood_3");
        first.RemoveFromGrid();
        first.RemoveGridElement();
        first.AddToIncomingItems();
        meadow.Game.Step();
        Assert.False(first.hasView);

        second.isPlaceIncomingItem = true;
        meadow.Game.Step();
        first.isPlaceIncomingItem = true;
        meadow.Game.Run(0.3f);

        Assert.Equal(new Vector2Int(0, 0), second.gridElement.position);
        Assert.Equal(Meadow.Grid.Presenter.GetWorldPosition(Vector2Int.Zero), (Vector2)second.position.value);
        Assert.True(second.hasView);
        Assert.True(first is { isIncomingItem: true, isPlaceIncomingItem: false, hasGridElement: false });
        Meadow.AssertSound();
    }

    [Theory]
    [InlineData(UIIDs.Popups.SHOP, 0.75f)]
    [InlineData(UIIDs.Popups.DIALOGUE, 1.05f)]
    public void A_gift_can_be_placed_as_soon_as_a_window_has_closed(string window, float wait)
    {
        using var game = new GameDriver(width: 1280, height: 800);
        GameDriver.Contexts.action.ExecuteAction("box_chest_2", default);
        game.Run(1);
        var button = UIManager.Instance!.SceneObject.GetInChildren<CampPanel>()!.incomingItemsButton.Rect;
        var place = button.LocalToScreen(button.Rect.Center);
        UIManager.Instance.ShowPopup(window, window == UIIDs.Popups.DIALOGUE ? new DialoguePopupProperties { dialogueId = "Dialogues/talk_tea_2" } : null);
        game.Run(2);
        Assert.Single(Meadow.Waiting);

        UIManager.Instance.HideAllPopups();
        game.Run(wait);
        game.Touch(place);
        game.Step();
        Assert.Empty(Meadow.Waiting);
    }
}
