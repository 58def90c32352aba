using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class GeneratorTests
{
    /// <summary>A press gives coins every 10 seconds by itself, a mill every 10 seconds for two twigs.</summary>
    private const string Records = """
        {
          "press_coins": { "ActionConfig": { "condition": "HasEmptySpace", "actionType": "SpawnObjects", "actionData": { "objects": { "coin_2": 1 } } } },
          "press": {
            "Info": { "name": "Press" }, "Prefab": { "name": "Prefabs/Objects/home_3" }, "GridObject": { "size": { "x": 1, "y": 1 } }, "Draggable": {}, "Tappable": {},
            "GeneratorConfig": { "timeToProduceStr": "10", "action": "press_coins", "actionCapacity": 5 }
          },
          "mill": {
            "Info": { "name": "Mill" }, "Prefab": { "name": "Prefabs/Objects/campfire_1" }, "GridObject": { "size": { "x": 1, "y": 1 } }, "Draggable": {}, "Tappable": {},
            "MergeConfig": { "next": "campfire_2", "actions": [] },
            "GeneratorConfig": { "timeToProduceStr": "10", "objectInputRequirements": { "firewood_1": 2 }, "currencyInputRequirements": { "gold": 5 }, "action": "press_coins", "actionCapacity": 3 }
          }
        }
        """;

    [Theory]
    [InlineData("firewood_1", false, true)]
    [InlineData("firewood_1", true, false)]
    [InlineData("firewood_2", false, false)]
    public void A_mark_that_nothing_shows_yet_knows_who_could_be_fed_with_what_is_in_the_hand(string held, bool isBusy, bool expected)
    {
        using var meadow = Start(2, 1);
        var highlight = new HighlightPossibleFeedSystem(GameDriver.Contexts);
        var (mill, food) = (meadow.Put("mill", 0, 0), meadow.Put(held, 1, 0));
        if (isBusy)
            mill.AddGenerating(10, 0);
        food.isPickUp = true;
        food.ReplacePossibleGridPosition(Vector2Int.Zero, false);

        highlight.Execute();
        Assert.Equal(expected, mill.hasPossibleFeed);
        food.RemovePossibleGridPosition();
        highlight.Execute();
        Assert.False(mill.hasPossibleFeed);
    }

    [Theory]
    [InlineData("press", 1, 35, 4, 5)]
    [InlineData("press", 3, 100, 5, 0)]
    [InlineData("mill", 0, 35, 1, 0)]
    public void After_an_absence_missed_cycles_are_made_up_for_as_far_as_there_is_room(string id, int stored, float elapsed, int expected, float rest)
    {
        using var meadow = Start(3, 3);
        var generator = meadow.Put(id, 1, 1);
        generator.generator.actionStorage.AddRange(Enumerable.Range(0, stored));
        generator.ReplaceGenerating(10, elapsed);

        meadow.Game.Step(0);
        Assert.Equal(expected, generator.generator.actionStorage.Count);
        meadow.Game.Step(0);

        Assert.Equal(id == "press" && expected < 5, generator.hasGenerating);
        if (generator.hasGenerating)
            Assert.Equal(rest, generator.generating.generateTime, 0.01f);
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void Productions_come_out_newest_first_one_a_frame_and_wait_for_room()
    {
        using var meadow = Start(2, 2);
        var generator = meadow.Put("press", 0, 0);
        meadow.Put("stone_1", 1, 0);
        generator.generator.actionStorage.AddRange([7, 8, 9]);

        meadow.Tap(0, 0);
        Assert.Equal([7, 8], generator.generator.actionStorage);
        meadow.Game.Step();
        Assert.Equal([7], generator.generator.actionStorage);
        meadow.Game.Run(1);
        Assert.Equal([7], generator.generator.actionStorage);
        Assert.True(generator.isWaitActionCondition);

        var coin = Meadow.Grid.grid[EntityGrid.OBJECTS][1, 1]!;
        coin.RemoveFromGrid();
        coin.isDestroyed = true;
        meadow.Game.Run(1);
        Assert.Empty(generator.generator.actionStorage);
        Assert.Empty(Meadow.Waiting);
        Meadow.AssertSound();
    }

    [Fact]
    public void A_generator_at_work_gives_way_under_a_tap()
    {
        using var meadow = Start(2, 2);
        var mill = meadow.Put("mill", 0, 0);
        mill.AddGenerating(600, 0);
        meadow.Game.Step();
        var picture = mill.view.controller.sceneObject.Need<TapAnimation>().objectContainer.Transform;

        meadow.Tap(0, 0);
        meadow.Game.Run(0.1f);
        Assert.True(picture.LocalScale.x > 1.1f);
        Assert.False(UIManager.Instance!.HasActivePopup);
    }

    [Fact]
    public void The_window_of_a_hungry_generator_waits_for_the_last_thing_that_it_asks_for()
    {
        using var meadow = Start(3, 3);
        var mill = meadow.Put("mill", 0, 0);
        meadow.Put("firewood_1", 0, 2);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.GENERATOR, new GeneratorPopupProperties { entity = mill });
        meadow.Game.Run(1);
        meadow.Game.Press("Make it");
        Assert.True(UIManager.Instance.IsActive(UIIDs.Popups.GENERATOR));

        meadow.Put("firewood_1", 1, 2);
        meadow.Game.Press("Make it");
        meadow.Game.Run(0.1f);
        Assert.True(mill.hasGenerating);
        Assert.False(UIManager.Instance.HasActivePopup);
    }

    [Fact]
    public void A_window_about_one_generator_keeps_to_it_when_another_is_tapped_at_once()
    {
        using var meadow = Start(3, 3);
        var mill = meadow.Put("mill", 0, 0);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.GENERATOR, new GeneratorPopupProperties { entity = mill });
        UIManager.Instance.ShowPopup(UIIDs.Popups.GENERATOR, new GeneratorPopupProperties { entity = meadow.Put("press", 2, 0) });
        meadow.Put("firewood_1", 0, 2);
        meadow.Game.Step();
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void What_lies_on_the_board_counts_again_for_the_next_cycle_and_what_is_sold_never_does()
    {
        using var meadow = Start(4, 2);
        var mill = meadow.Put("mill", 0, 0);
        var twigs = Enumerable.Range(0, 4).Select(x => meadow.Put("firewood_1", x, 1)).ToArray();
        GameServices.Wallet.SetCurrency("gold", 12);
        meadow.Game.Step();
        Assert.True(mill.IsAllRequirementsFilled());
        Assert.True(twigs[3].hasCanBeUsedForGenerator);

        mill.isFillGenerator = true;
        meadow.Game.Run(0.1f);
        Assert.True(mill.hasGenerating);
        Assert.Equal([false, false, true, true], twigs.Select(static twig => twig.IsEnabled));
        Assert.False(twigs[3].hasCanBeUsedForGenerator);
        Assert.Equal(7, GameServices.Wallet.GetCurrency("gold"));

        mill.generating.generateTime = 10;
        meadow.Game.Run(0.1f);
        Assert.Equal(2, mill.CountObjects("firewood_1"));
        Assert.True(mill.IsAllRequirementsFilled());

        twigs[3].isSellObject = true;
        meadow.Game.Run(0.1f);
        Assert.Equal(1, mill.CountObjects("firewood_1"));
        mill.isFillGenerator = true;
        meadow.Game.Run(0.1f);
        Assert.True(twigs[3].hasSoldObject);
        Assert.False(mill.hasGenerating);
        Assert.Equal(1, mill.generator.objectRequirements!["firewood_1"]);

        GameServices.Wallet.SetCurrency("gold", 0);
        meadow.Put("firewood_1", 0, 1);
        Assert.True(mill.IsAllRequirementsFilled());
        Assert.Empty(meadow.Faults);
    }

    /// <summary>What it has made, what it is at, and what half of a meal was paid for.</summary>
    [Theory]
    [InlineData(3, false, 2, 3)]
    [InlineData(1, true, 2, 2)]
    [InlineData(0, false, 1, 1)]
    [InlineData(0, false, 2, 0)]
    public void A_merged_generator_gives_all_it_holds(int made, bool isBusy, int missing, int coins)
    {
        using var meadow = Start(3, 1);
        var mill = meadow.Put("mill", 0, 0);
        meadow.Put("mill", 1, 0);
        mill.generator.actionStorage.AddRange(Enumerable.Range(1, made));
        mill.generator.objectRequirements!["firewood_1"] = missing;
        if (isBusy)
            mill.AddGenerating(10, 1);

        meadow.Drag(0, 0, 1, 0);
        meadow.Game.Run(1);

        Assert.Contains("campfire_2", Meadow.Objects.Values);
        Assert.Equal(coins, Meadow.Objects.Values.Concat(Meadow.Waiting).Count(static id => id == "coin_2"));
        Meadow.AssertSound();
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void Nobody_waits_again_for_what_a_merged_generator_was_at()
    {
        using var meadow = new Meadow(3, 1);
        meadow.Put("patch_4", 0, 0);
        meadow.Put("patch_4", 1, 0).ReplaceGenerating(14400, 14000);
        meadow.Drag(0, 0, 1, 0);
        meadow.Game.Run(1);
        Assert.InRange(Assert.Single(Meadow.Context.GetEntitiesWithId("patch_5")).generating.generateTime, 14000, 14002);
    }

    [Fact]
    public void What_waits_for_a_free_cell_feeds_as_well()
    {
        using var meadow = Start(1, 1);
        var mill = meadow.Put("mill", 0, 0);
        for (var i = 0; i < 2; i++)
            GameServices.Entity.CreateCampObject("firewood_1", Vector2.Zero, isDead: false, spawnInIncomingItems: true);
        meadow.Game.Step();

        mill.isFillGenerator = true;
        meadow.Game.Run(0.1f);
        Assert.True(mill.hasGenerating);
        Assert.Empty(Meadow.Waiting);
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void A_generator_that_goes_while_it_works_lets_go_of_its_food()
    {
        using var meadow = Start(3, 2);
        var mill = meadow.Put("mill", 0, 0);
        mill.AddGenerating(10, 0);
        var twig = meadow.Put("firewood_1", 0, 1);
        Assert.True(twig.hasCanBeUsedForGenerator);

        mill.RemoveFromGrid();
        mill.isDestroyed = true;
        meadow.Game.Step();
        Assert.False(twig.hasCanBeUsedForGenerator);
        twig.isSellObject = true;
        meadow.Game.Step();
        Assert.Empty(meadow.Faults);
    }

    /// <summary>Half a gem a second, and below one gem nothing.</summary>
    [Theory]
    [InlineData(1.5f, 0)]
    [InlineData(61, 30)]
    public void The_last_moments_cost_nothing(float remaining, int cost)
    {
        using var meadow = Start(2, 1);
        var tuning = GeneralVariablesConfig.Instance;
        (tuning.generatorDiamondsPerSecond, tuning.generatorMinimumFinishCost) = (0.5f, 1);
        var generator = meadow.Put("press", 0, 0);
        generator.ReplaceGenerating(100, 100 - remaining);
        GameServices.Wallet.SetCurrency("gem", 40);

        generator.isFinishGenerator = true;
        meadow.Game.Step();
        meadow.Game.Step();

        Assert.Equal(40 - cost, GameServices.Wallet.GetCurrency("gem"));
        Assert.Single(generator.generator.actionStorage);
    }

    [Fact]
    public void The_camp_finds_something_while_there_is_room_and_energy()
    {
        using var meadow = Start(2, 1);
        var stone = meadow.Put("stone_1", 0, 0);
        var camp = Meadow.Context.globalGeneratorEntity!;
        var duration = GeneralVariablesConfig.Instance.globalGeneratorTime;
        GameServices.Wallet.SetCurrency("energy", 3);
        camp.ReplaceGlobalGenerator(duration - 1.5f, true, false);

        camp.isTapped = true;
        meadow.Game.Step();
        Assert.False(camp.globalGenerator.isReady);
        meadow.Game.Run(0.6f);
        Assert.True(camp.globalGenerator.isReady);

        camp.isTapped = true;
        meadow.Game.Run(0.1f);
        Assert.Equal(2, Meadow.Objects.Count);
        Assert.Equal(2, GameServices.Wallet.GetCurrency("energy"));
        Assert.True(camp.globalGenerator is { isReady: false, isGenerating: false, timer: < 1 });

        stone.RemoveFromGrid();
        stone.isDestroyed = true;
        meadow.Game.Run(0.1f);
        Assert.True(camp.globalGenerator.isGenerating);
        Assert.Empty(meadow.Faults);
    }

    /// <summary>Nothing else changes there, so the button has to hear of the energy itself.</summary>
    [Fact]
    public void On_a_full_board_the_find_says_what_is_missing()
    {
        using var meadow = Start(1, 1);
        meadow.Put("stone_1", 0, 0);
        var button = UIManager.Instance!.SceneObject.GetInChildren<GlobalGeneratorButton>()!;
        foreach (var (energy, isFree, text) in ((double, bool, string)[])[(3, false, "Full"), (0, false, "No Energy"), (0, true, "Full"), (0, false, "No Energy")])
        {
            GameServices.Wallet.SetCurrency("energy", energy);
            if (isFree)
                GameDriver.Contexts.player.playerDataEntity!.AddEnergyBooster(0.5f, 0.5f, 0);
            meadow.Game.Step();
            Assert.Equal(text, button.text.Text);
            meadow.Game.Run(isFree ? 1 : 0);
        }
    }

    /// <summary>The camp finds something while the bar with its button is away.</summary>
    [Fact]
    public void The_button_of_the_find_shows_what_is_true_now()
    {
        using var meadow = Start(2, 1);
        var camp = Meadow.Context.globalGeneratorEntity!;
        var button = UIManager.Instance!.SceneObject.GetInChildren<GlobalGeneratorButton>()!;
        camp.ReplaceGlobalGenerator(1, true, false);
        UIManager.Instance.HidePanel(UIIDs.Panels.CAMP);
        meadow.Game.Run(1);
        Assert.False(button.SceneObject.ActiveInHierarchy);
        camp.ReplaceGlobalGenerator(1, true, true);
        UIManager.Instance.ShowPanel(UIIDs.Panels.CAMP);
        meadow.Game.RunUntil(() => button.SceneObject.ActiveInHierarchy, "the bar");
        Assert.Equal("Deploy", button.text.Text);
        meadow.Game.Run(1);
        Assert.True(button.price.SceneObject.ActiveInHierarchy);
        GameDriver.Contexts.player.playerDataEntity!.AddEnergyBooster(60, 60, 0);
        meadow.Game.Step();
        Assert.False(button.price.SceneObject.ActiveInHierarchy);
    }

    [Fact]
    public void A_tap_that_hurries_the_find_is_seen()
    {
        using var meadow = Start(1, 1);
        var button = UIManager.Instance!.SceneObject.GetInChildren<GlobalGeneratorButton>()!;
        meadow.Game.Touch(button.Rect.AreaOnScreen.Center);
        meadow.Game.Run(0.1f);
        Assert.True(button.preview.Transform.LocalScale.x > 1);
        meadow.Game.Run(1);
        Assert.Equal(1, button.preview.Transform.LocalScale.x);
    }

    private static Meadow Start(int width, int height)
    {
        var meadow = new Meadow(width, height);
        ConfigManager.LoadJSON(Records);
        return meadow;
    }
}
