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
        Assert.Equal("firewood_2", Meadow.Context.selectedCampObjectEntity?.id.value);
        Meadow.AssertSound();
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void The_cell_of_a_merge_never_looks_empty()
    {
        using var meadow = new Meadow(2, 1);
        meadow.Put("firewood_1", 0, 0);
        meadow.Put("firewood_1", 1, 0);
        meadow.Drag(0, 0, 1, 0);
        for (var old = Meadow.Context.GetEntitiesWithId("firewood_1").ToArray(); !Meadow.Objects.ContainsValue("firewood_2"); meadow.Game.Step())
            Assert.All(old, static twig => Assert.InRange(twig.FindView()!.middle.Transform.LocalScale.x, 0.7f, 1));
        var sizes = new List<float>();
        for (var frame = 0; frame < 20; frame++)
        {
            meadow.Game.Step();
            var hold = Meadow.Context.GetEntitiesWithId("firewood_2").Single().view.controller.sceneObject.GetInChildren<HoldAnimation>(includeInactive: true)!;
            sizes.Add(hold.container.LocalScale.x * hold.Transform.LocalScale.x);
        }
        Assert.InRange(sizes[0], 0.6f, 0.9f);
        Assert.InRange(sizes.Max(), 1.1f, 1.2f);
        Assert.Equal(1, sizes[^1], 1e-3f);
    }

    [Theory]
    [InlineData("garden_2", "New! Greenhouse")]
    [InlineData("firewood_1", null)]
    [InlineData("berries_4", "New! Berry Jam", "berries_5")]
    public void Only_the_first_find_of_something_valuable_is_celebrated_also_when_it_was_wished_for(string id, string? ribbon, string? wish = null)
    {
        using var meadow = new Meadow(4, 4);
        if (wish != null)
        {
            var quest = GameDriver.Contexts.quest.CreateEntity();
            quest.AddQuest(new() { goal = 1 });
            quest.AddObjectConsumeQuest(new([KeyValuePair.Create(wish, 1)]));
        }
        foreach (var expected in (string?[])[ribbon, null])
        {
            meadow.Put(id, 0, 0);
            meadow.Put(id, 2, 2);
            meadow.Game.Run(3);
            meadow.Drag(0, 0, 2, 2);
            meadow.Game.Run(0.5f);
            Assert.Equal(expected, FloatingTextManager.Instance.SceneObject.GetInChildren<FirstFind>()?.text.Text);
            meadow.Drag(2, 2, 0, 0); // the feast keeps nobody from going on
            Assert.Equal([Vector2Int.Zero], Meadow.Objects.Keys);
            meadow.Game.Run(3);
            Assert.Null(FloatingTextManager.Instance.SceneObject.GetInChildren<FirstFind>());
            foreach (var thing in Meadow.Context.GetGroup(GameMatcher.CampObject).GetEntities())
            {
                thing.RemoveFromGrid();
                thing.isDestroyed = true;
            }
        }
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void A_building_that_finds_no_room_where_the_merge_was_says_why_it_stands_elsewhere()
    {
        using var meadow = new Meadow(5, 2);
        string[] others = ["stone_1", "stone_2", "stone_3"];
        for (var x = 0; x < others.Length; x++)
            meadow.Put(others[x], x, 1);
        meadow.Put("home_2", 0, 0);
        meadow.Put("home_2", 1, 0);
        var card = SelectedObjectPanel.Card!;

        meadow.Drag(0, 0, 1, 0);
        meadow.Game.Run(1);
        Assert.Equal("home_3", Meadow.Objects[new(3, 0)]);
        Assert.Equal("Hut: It needs 2 by 2 free cells. Drag it where you like.", $"{card.titleText.Text}: {card.descriptionText.Text}");
        meadow.Game.Run(6);
        Assert.StartsWith("Saves", card.descriptionText.Text);
    }

    [Theory]
    [InlineData("firewood_6", "Already the best of its kind")]
    [InlineData("chest_2", "Chests don't merge, they open")]
    [InlineData("last", "These two don't merge")]
    public void The_last_of_a_chain_changes_places_says_why_and_never_merges(string id, string answer)
    {
        using var meadow = new Meadow(4, 1);
        ConfigManager.LoadJSON("""{ "last": { "GridObject": { "size": { "x": 1, "y": 1 } }, "MergeConfig": { "next": "" }, "Draggable": {} } }""");
        var dropped = meadow.Put(id, 0, 0);
        var other = meadow.Put(id, 2, 0);

        meadow.Drag(0, 0, 2, 0);
        Assert.Equal(answer, FloatingTextManager.Instance.SceneObject.GetInChildren<AnswerText>()?.text.Text);
        meadow.Game.Run(Constants.Game.MERGE_HINT_WAIT_TIME + 1);

        Assert.Equal(new Vector2Int(2, 0), dropped.gridElement.position);
        Assert.Equal(2, Meadow.Objects.Count);
        Assert.False(dropped.isMergeHint || other.isMergeHint);
        Meadow.AssertSound();
    }

    [Fact]
    public void A_sleeping_thing_sends_the_wrong_one_back_and_says_what_wakes_it()
    {
        using var meadow = new Meadow(4, 1);
        var twig = meadow.Put("firewood_1", 0, 0);
        meadow.Put("firewood_3", 2, 0, isDead: true);

        meadow.Drag(0, 0, 2, 0);
        Assert.Equal("Only the same thing wakes it", FloatingTextManager.Instance.SceneObject.GetInChildren<AnswerText>()?.text.Text);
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
        meadow.Game.Run(1); // the view turns to a new house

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
        meadow.Game.Run(1); // the view turns to a new house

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
