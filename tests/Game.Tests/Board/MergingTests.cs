using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class MergingTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_equal_objects_merge_at_once(bool isPartnerDead)
    {
        using var meadow = new Meadow(4, 4);
        meadow.Put("firewood_1", 0, 0);
        meadow.Put("firewood_1", 2, 2, isPartnerDead);

        meadow.Drag(0, 0, 2, 2);
        meadow.Game.Run(Constants.Game.MERGE_ANIMATION_TIME - 1 / 60f); // the first frame is that of the release

        Assert.Equal([new(new Vector2Int(2, 2), "firewood_2")], Meadow.Objects);
        Assert.Null(Meadow.Context.selectedCampObjectEntity);
        Meadow.AssertSound();
        Assert.Empty(meadow.Faults);
    }

    [Theory]
    [InlineData("garden_2", "New! Greenhouse")]
    [InlineData("pottery_1", "New! Bowl")]
    public void Only_the_first_find_of_something_is_named(string id, string ribbon)
    {
        using var meadow = new Meadow(4, 4);
        foreach (var expected in (string?[])[ribbon, null])
        {
            meadow.Put(id, 0, 0);
            meadow.Put(id, 2, 2);
            meadow.Game.Run(3);
            meadow.Drag(0, 0, 2, 2);
            meadow.Game.Run(0.5f);
            Assert.Equal(expected, FloatingTextManager.Instance.SceneObject.GetInChildren<PlateText>()?.text.Text);
            meadow.Game.Run(3);
            foreach (var thing in Meadow.Context.GetGroup(GameMatcher.CampObject).GetEntities())
            {
                thing.RemoveFromGrid();
                thing.isDestroyed = true;
            }
        }
        Assert.Empty(meadow.Faults);
    }

    [Theory]
    [InlineData("firewood_6", "Nothing grander to merge into.")]
    [InlineData("last", null)]
    public void The_last_of_a_chain_changes_places_and_never_merges(string id, string? answer)
    {
        using var meadow = new Meadow(4, 1);
        ConfigManager.LoadJSON("""{ "last": { "GridObject": { "size": { "x": 1, "y": 1 } }, "MergeConfig": { "next": "" }, "Draggable": {} } }""");
        var dropped = meadow.Put(id, 0, 0);
        var other = meadow.Put(id, 2, 0);

        meadow.Drag(0, 0, 2, 0);
        Assert.Equal(answer, FloatingTextManager.Instance.SceneObject.GetInChildren<PlateText>()?.text.Text);
        meadow.Game.Run(Constants.Game.MERGE_HINT_WAIT_TIME + 1);

        Assert.Equal(new Vector2Int(2, 0), dropped.gridElement.position);
        Assert.Equal(2, Meadow.Objects.Count);
        Assert.False(dropped.isMergeHint || other.isMergeHint);
        Meadow.AssertSound();
    }

    /// <summary>Somebody has paid for the key, or waited for it.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void A_chest_that_has_had_the_key_is_not_merged_away(bool isHeld, bool isOpen)
    {
        using var meadow = new Meadow(4, 1);
        var (dropped, other) = (meadow.Put("chest_1", 0, 0), meadow.Put("chest_1", 2, 0));
        var chest = isHeld ? dropped : other;
        if (isOpen)
            chest.isUnlockedChest = true;
        else
            chest.AddChestTimer(0, 600);

        meadow.Game.Run(Constants.Game.MERGE_HINT_WAIT_TIME + 1);
        Assert.False(dropped.isMergeHint || other.isMergeHint);
        meadow.Drag(0, 0, 2, 0);
        Assert.Equal("Only locked chests merge.", FloatingTextManager.Instance.SceneObject.GetInChildren<PlateText>()?.text.Text);
        meadow.Game.Run(1);
        Assert.Equal((true, true), (dropped.IsEnabled, other.IsEnabled));
        Meadow.AssertSound();
    }

    [Theory]
    [InlineData("firewood_1", "Tap a fire's sign to feed it.")]
    [InlineData("stone_1", null)]
    public void A_fire_steps_aside_and_says_how_it_is_fed(string id, string? answer)
    {
        using var meadow = new Meadow(4, 1);
        var dropped = meadow.Put(id, 0, 0);
        var fire = meadow.Put("campfire_1", 2, 0);

        meadow.Drag(0, 0, 2, 0);
        Assert.Equal(answer, FloatingTextManager.Instance.SceneObject.GetInChildren<PlateText>()?.text.Text);
        Assert.Equal(new Vector2Int(2, 0), dropped.gridElement.position);
        Assert.NotEqual(new Vector2Int(2, 0), fire.gridElement.position);
        Meadow.AssertSound();
    }

    [Fact]
    public void A_sleeping_thing_sends_the_wrong_one_back()
    {
        using var meadow = new Meadow(4, 1);
        var twig = meadow.Put("firewood_1", 0, 0);
        meadow.Put("firewood_3", 2, 0, isDead: true);

        meadow.Drag(0, 0, 2, 0);
        Assert.Equal(Vector2Int.Zero, twig.gridElement.position);
        Meadow.AssertSound();
    }

    [Fact]
    public void Whatever_stands_in_the_way_steps_aside()
    {
        using var meadow = new Meadow(4, 2);
        var house = meadow.Put("home_3", 0, 0);
        string[] others = ["stone_1", "stone_2", "stone_3", "stone_4"];
        for (var i = 0; i < others.Length; i++)
            meadow.Put(others[i], 2 + i % 2, i / 2);

        meadow.Drag(0, 0, 2.5f, 0.5f);

        Assert.Equal(new Vector2Int(2, 0), house.gridElement.position);
        Assert.Equal(others, Meadow.Objects.Where(static entry => entry.Key.x < 2).Select(static entry => entry.Value).Order());
        Meadow.AssertSound();
    }

    [Fact]
    public void What_makes_way_slides_out_from_below()
    {
        using var meadow = new Meadow(3, 2);
        var (stone, mushroom) = (meadow.Put("stone_1", 0, 1), meadow.Put("mushroom_1", 2, 1));
        meadow.Drag(0, 1, 2, 1);
        for (var time = 0f; time < Constants.Game.MOVE_TO_GRID_TIME / 2; time += 1 / 60f)
        {
            Assert.True(Order(stone) > Order(mushroom), $"after {time} s");
            meadow.Game.Step();
        }
        meadow.Game.Run(1);
        Assert.True(Order(stone) < Order(mushroom), "what stands nearer covers what is behind it");

        static int Order(GameEntity thing) => ((CampObjectViewController)thing.view.controller).rowSortingGroup.Order;
    }

    [Fact]
    public void What_finds_no_room_waits_and_is_not_lost()
    {
        using var meadow = new Meadow(4, 2);
        meadow.Put("home_3", 0, 0);
        meadow.Put("home_2", 2, 0);
        meadow.Put("home_2", 3, 0);
        meadow.Put("stone_1", 2, 1);
        meadow.Put("stone_2", 3, 1);

        // Two small houses make a large one.
        meadow.Drag(2, 0, 3, 0);
        meadow.Game.Run(Constants.Game.MERGE_ANIMATION_TIME);
        Assert.Equal(["home_3"], Meadow.Waiting);

        // A stone takes the ground of the other large one.
        meadow.Drag(2, 1, 1, 1);
        Assert.Equal(["home_3", "home_3"], Meadow.Waiting);
        Assert.Equal(2, Meadow.Objects.Count);
        Meadow.AssertSound();
    }

    [Fact]
    public void An_object_that_is_merging_is_not_merged_again()
    {
        using var meadow = new Meadow(3, 1);
        for (var x = 0; x < 3; x++)
            meadow.Put("firewood_1", x, 0);

        meadow.Drag(0, 0, 1, 0, frames: 1);
        meadow.Drag(2, 0, 1, 0, frames: 1);
        meadow.Game.Run(Constants.Game.MERGE_ANIMATION_TIME);

        Assert.Equal(["firewood_1", "firewood_2"], Meadow.Objects.Values.Order());
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(0, 1)]
    public void Splitting_costs_its_price_and_undoes_a_merge(int gems, int objects)
    {
        using var meadow = new Meadow(2, 1);
        var purse = GameDriver.Contexts.player.currency.dict;
        purse["gem"] = gems;
        var log = meadow.Put("firewood_3", 0, 0);

        log.isSplitCommand = true;
        meadow.Game.Run(0.6f);

        Assert.Equal(Enumerable.Repeat(objects == 2 ? "firewood_2" : "firewood_3", objects), Meadow.Objects.Values);
        Assert.Equal(0, purse["gem"]);
        BoardRules.AssertSound(Meadow.Context);
    }
}
