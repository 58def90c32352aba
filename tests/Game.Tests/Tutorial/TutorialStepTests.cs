using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>What a step does to the game lasts as long as the step.</summary>
public sealed class TutorialStepTests : IDisposable
{
    private readonly GameDriver game = new(hasTutorial: true);

    private static Contexts Contexts => GameDriver.Contexts;

    private static GameEntity Camera => Contexts.game.cameraEntity!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Locks_and_time_come_back_with_the_last_step()
    {
        foreach (var id in (string[])["still_1", "still_2"])
        {
            Templates.Register(TutorialPanel.StepsFolder + id, static step =>
            {
                step.Add<LockCamera>();
                step.Add<DisableDragging>();
                step.Add<DisableTapping>();
                step.Add<SetTimescale>();
                step.Add<Button>();
                step.Add<StepButton>(static button => button.buttonId = "next");
            }, inCanvas: true);
        }
        AppServices.Tutorial.LoadGraph(new GraphWriter().Entry("still", "tapped").Event("tapped", "TileTapped", "still_1").Step("still_1", "bought")
            .Event("bought", "TilePurchased", "still_2").Step("still_2", "pressed")
            .Node("pressed", "OnStepButtonClickedTrigger", new { buttonId = "next" }, "exit").Node("exit", "Exit").ToString());

        Assert.Equal((false, false, false, 1f), State());
        TutorialEvents.OnTileTapped.Dispatch();
        Assert.Equal((true, true, true, 0f), State());
        TutorialEvents.OnTilePurchased.Dispatch();
        Assert.Equal((true, true, true, 0f), State());
        game.Step();
        Scene.Current.FindByTag("TutorialCanvas")!.GetInChildren<Button>()!.Click();
        Assert.Equal((false, false, false, 1f), State());
        Assert.True(AppServices.Tutorial.IsGroupCompleted("still"));

        static (bool, bool, bool, float) State() =>
            (Camera.hasCameraLocked, Contexts.input.hasInputDraggableDisabled, Contexts.input.hasInputTapDisabled, Time.Scale);
    }

    /// <summary>A step may go before its camera has moved, and then there is nothing to go back to.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void The_view_returns_from_where_a_step_led_it(int frames)
    {
        Templates.Register(TutorialPanel.StepsFolder + "look", static step => step.Add<SetCamera>(static view => view.position = new Vector2(2, 1)), inCanvas: true);
        AppServices.Tutorial.LoadGraph(new GraphWriter().Entry("view", "tapped").Event("tapped", "TileTapped", "look").Step("look", "bought")
            .Event("bought", "TilePurchased", "exit").Node("exit", "Exit").ToString());
        var before = ((Vector2)Camera.position.value, Camera.GetZoom());

        TutorialEvents.OnTileTapped.Dispatch();
        for (var i = 0; i < frames; i++)
            game.Step();
        Assert.Equal(frames > 2 ? (new Vector2(2, 1), 0.8f) : before, ((Vector2)Camera.position.value, Camera.GetZoom()));
        TutorialEvents.OnTilePurchased.Dispatch();
        game.Run(0.2f);
        Assert.Equal(before, ((Vector2)Camera.position.value, Camera.GetZoom()));
    }

    [Fact]
    public void The_view_stays_where_a_hint_has_led_it()
    {
        Templates.Register(TutorialPanel.StepsFolder + "look", static step => step.Add<SetCamera>(static view =>
            (view.position, view.zoom, view.animated, view.setBack) = (new Vector2(2, 1), Constants.Game.ZOOM, true, false)), inCanvas: true);
        AppServices.Tutorial.LoadGraph(new GraphWriter().Entry("view", "tapped").Event("tapped", "TileTapped", "look").Step("look", "bought")
            .Event("bought", "TilePurchased", "exit").Node("exit", "Exit").ToString());

        TutorialEvents.OnTileTapped.Dispatch();
        game.Run(8);
        Assert.Equal(new Vector2(2, 1), (Vector2)Camera.position.value);
        TutorialEvents.OnTilePurchased.Dispatch();
        game.Run(4);
        Assert.Equal(new Vector2(2, 1), (Vector2)Camera.position.value);
    }

    [Fact]
    public void What_lies_where_the_first_loot_falls_is_never_lost()
    {
        var tutorial = GameServices.Tutorial;
        var loot = tutorial.GetTutorialLootPosition();
        var thing = GameDriver.Put("chest_1");
        thing.RemoveFromGrid();
        Assert.True(thing.PlaceToGrid(loot));
        tutorial.ClearTutorialLootPositions();
        Assert.NotEqual(loot, thing.gridElement.position);

        thing.RemoveFromGrid();
        Assert.True(thing.PlaceToGrid(loot));
        while (CampGridHelper.GetPlaceableEmptyCell(loot, Vector2Int.One) is { } free)
            GameServices.Entity.CreateCampObject("mushroom_1", free, isDead: false);
        tutorial.ClearTutorialLootPositions();
        Assert.Equal((true, false), (thing.isIncomingItem, thing.hasGridElement));
    }
}
