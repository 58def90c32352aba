using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class DuplicateObjectTests
{
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(1, 0, 0)]
    [InlineData(0, 1, 0)]
    public void A_merge_offers_a_copy_by_chance_from_some_level_on(int levelsAbove, float probability, int expected)
    {
        using var meadow = new Meadow(4, 1);
        GameDriver.Contexts.player.playerDataEntity!.ReplacePlayerLevel(GeneralVariablesConfig.Instance.dupeUnlockLevel - 1 + levelsAbove);
        ConfigManager.GetConfigEntity("firewood_4")!.duplicateObjectConfig.probability = probability;
        meadow.Put("firewood_3", 0, 0);
        meadow.Put("firewood_3", 1, 0);

        meadow.Drag(0, 0, 1, 0);
        meadow.Game.Run(0.5f);

        var bubbles = Meadow.Context.GetGroup(GameMatcher.DuplicateObject).GetEntities();
        Assert.Equal(expected, bubbles.Length);
        Assert.All(bubbles, static bubble => Assert.Equal("firewood_4", bubble.duplicateObject.objectId));
        Meadow.AssertSound();
        Assert.Empty(meadow.Faults);
    }

    /// <summary>The bubble rises from the merge, where a quick hand already reaches for the result.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(12)]
    [InlineData(16)]
    public void A_new_bubble_does_not_get_in_the_way_of_the_next_merge(int frames)
    {
        using var meadow = new Meadow(5, 3);
        GameDriver.Contexts.player.playerDataEntity!.ReplacePlayerLevel(GeneralVariablesConfig.Instance.dupeUnlockLevel);
        ConfigManager.GetConfigEntity("firewood_4")!.duplicateObjectConfig.probability = 1;
        meadow.Put("firewood_3", 0, 1);
        meadow.Put("firewood_3", 1, 1);
        meadow.Put("firewood_4", 4, 1);
        meadow.Drag(0, 1, 1, 1);
        for (var i = 0; i < frames; i++)
            meadow.Game.Step();

        meadow.Drag(1, 1, 4, 1);
        meadow.Game.Run(0.5f);
        Assert.Equal("firewood_5", Meadow.Objects[new Vector2Int(4, 1)]);
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void A_bubble_sells_its_object_for_all_the_player_has()
    {
        using var meadow = new Meadow(1, 1);
        var bubble = Put(meadow, 60);
        GameServices.Wallet.SetCurrency("gem", bubble.GetDupeUnlockCost() - 1);
        bubble.isOpenDuplicateObject = true;
        meadow.Game.Step();
        Assert.False(bubble.isOpenDuplicateObject);

        GameServices.Wallet.SetCurrency("gem", bubble.GetDupeUnlockCost());
        bubble.isOpenDuplicateObject = true;
        meadow.Game.Run(0.2f);

        Assert.Equal(0, GameServices.Wallet.GetCurrency("gem"));
        Assert.Equal("firewood_4", Meadow.Objects[Vector2Int.Zero]);
        Assert.Empty(meadow.Faults);
    }

    /// <summary>Each currency may have a bubble of its own.</summary>
    [Fact]
    public void Whatever_its_picture_a_bubble_shows_what_is_inside()
    {
        using var meadow = new Meadow(1, 1);
        ConfigManager.GetConfigEntity("shell_6")!.AddDuplicateObjectContainerConfig(null, 60, "coin_1");
        var bubble = meadow.Put("shell_6", 0, 0);

        Assert.NotNull(bubble.view.controller.sceneObject.GetInChildren<DuplicateObjectContainerViewController>());
    }

    [Fact]
    public void A_bubble_bursts_when_its_time_is_over_but_not_while_it_waits()
    {
        using var meadow = new Meadow(1, 1);
        var bubble = Put(meadow, 3.5f);
        var bursts = 0;
        TutorialEvents.OnDupeExpired.AddListener((_, _) => bursts++);
        bubble.isInObjectStorage = true;
        meadow.Game.Run(5);
        Assert.Equal(3.5f, bubble.duplicateObject.remainingTime, 0.1f);

        bubble.isInObjectStorage = false;
        meadow.Game.Run(5);
        Assert.False(bubble.IsEnabled);
        Assert.Equal(1, bursts);
        Assert.Equal("coin_1", Meadow.Objects[Vector2Int.Zero]);
        Meadow.AssertSound();
    }

    private static GameEntity Put(Meadow meadow, float time)
    {
        var bubble = GameServices.Entity.CreateCampObject("bubble_1", Vector2Int.Zero, isDead: false)!;
        bubble.AddDuplicateObject("firewood_4", time, "gem");
        meadow.Game.Step();
        return bubble;
    }
}
