using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class GeneratorBubbleTests
{
    private static GeneratorContextUI Bubble => UIManager.Instance!.ContextUIParent.SceneObject.GetInChildren<GeneratorContextUI>()!;

    [Fact]
    public void The_bubble_offers_what_can_be_done_next()
    {
        using var meadow = new Meadow(4, 3);
        var fire = meadow.Put("campfire_1", 1, 0);
        meadow.Game.Step();
        AssertBubble(GeneratorContextUI.NOT_READY_TO_START, UIIDs.Popups.GENERATOR);
        // What is still missing comes while the player looks at the list.
        meadow.Put("firewood_1", 0, 0);
        meadow.Put("firewood_1", 2, 0);
        Assert.Equal(GeneratorContextUI.READY_TO_START, Bubble.state.CurrentState);
        meadow.Game.Press("Make it");
        meadow.Game.Run(1);
        Assert.False(UIManager.Instance!.HasActivePopup);
        Assert.Single(Meadow.Objects);

        AssertBubble(GeneratorContextUI.GENERATING_P, UIIDs.Popups.FINISH_GENERATOR);
        fire.generating.generateTime = 600;
        meadow.Game.Run(1);
        Assert.False(UIManager.Instance.HasActivePopup);

        AssertBubble(GeneratorContextUI.READY_TO_COLLECT, popup: null);
        Assert.Equal(["campfire_1", "coin_1"], Meadow.Objects.Values.Order());
        Assert.Equal(GeneratorContextUI.NOT_READY_TO_START, Bubble.state.CurrentState);
        Assert.Empty(meadow.Faults);

        void AssertBubble(string state, string? popup)
        {
            Assert.Equal(state, Bubble.state.CurrentState);
            meadow.Game.Touch(Bubble.fillButton.Rect.LocalToScreen(Vector2.Zero));
            meadow.Game.Run(1);
            if (popup != null)
                Assert.True(UIManager.Instance!.IsActive(popup));
        }
    }

    [Fact]
    public void Two_quick_taps_collect_and_open_nothing()
    {
        using var meadow = new Meadow(4, 3);
        var fire = meadow.Put("campfire_1", 1, 1);
        fire.ReplaceGenerator(fire.generator.objectRequirements, fire.generator.currencyRequirements, [1], fire.generator.remainingTime, fire.generator.lastSeed);
        meadow.Game.Run(0.5f);
        var place = Bubble.fillButton.Rect.LocalToScreen(Vector2.Zero);
        for (var i = 0; i < 2; i++)
        {
            meadow.Game.Touch(place);
            meadow.Game.Run(0.4f);
        }
        Assert.Equal(["campfire_1", "coin_1"], Meadow.Objects.Values.Order());
        Assert.False(UIManager.Instance!.HasActivePopup);

        meadow.Game.Run(0.5f);
        meadow.Game.Touch(place);
        Assert.True(UIManager.Instance.HasActivePopup);
    }

    [Fact]
    public void A_thing_can_be_carried_by_its_bubble_and_the_bubble_stays_a_button()
    {
        using var meadow = new Meadow(4, 3);
        meadow.Put("campfire_1", 1, 0);
        meadow.Game.Step();
        meadow.Game.Drag(Bubble.fillButton.Rect.LocalToScreen(Vector2.Zero), Meadow.Point(3, 1));
        meadow.Game.Run(1);
        Assert.False(UIManager.Instance!.HasActivePopup);
        Assert.Equal(new Vector2Int(3, 1), Assert.Single(Meadow.Objects).Key);

        meadow.Game.Touch(Bubble.fillButton.Rect.LocalToScreen(Vector2.Zero));
        meadow.Game.Run(0.5f);
        Assert.True(UIManager.Instance.IsActive(UIIDs.Popups.GENERATOR));
        Assert.Empty(meadow.Faults);
    }
}
