using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Changes from one state of the game to another, and the frames that carry them.</summary>
public sealed class GameStateTests
{
    private static GameContext Context => GameDriver.Contexts.game;

    [Theory]
    [InlineData(-1, 1 / 60f)]
    [InlineData(0.2f, 1 / 60f)]
    [InlineData(0.2f, 0.5f)] // slower than both waits: each request is made and due in one frame
    public void A_change_is_told_in_four_events(float wait, float frame)
    {
        using var game = new GameDriver();
        var events = new List<(object?, object?)>();
        TutorialEvents.OnGameStateChanged.AddListener((_, payload) => events.Add((payload!["state"], payload["isBefore"])));

        Context.LoadStageState(Constants.Game.CAMP_STAGE, wait);
        Assert.Throws<InvalidOperationException>(() => Context.LoadStageState("another", wait));
        for (var i = 0; i < 60; i++)
            game.Step(frame);

        Assert.Equal(
            [(GameState.Transition, true), (GameState.Transition, false), (GameState.Stage, true), (GameState.Stage, false)], events);
        Assert.Equal(Constants.Game.CAMP_STAGE, Context.gameState.parameters!["stage_id"]);
        Assert.True(Context.IsStateSettled());
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void The_game_survives_failing_systems()
    {
        using var game = new GameDriver();
        var failures = 0;
        TutorialEvents.OnGameStateChanged.AddListener((_, _) =>
        {
            if (++failures <= 7)
                throw new InvalidOperationException("A test's fault");
        });

        Context.LoadStageState(Constants.Game.CAMP_STAGE, -1);
        game.Run(1);

        var faults = game.Faults
            .Where(static fault => fault.Text.Contains("A test's fault") && !fault.Text.Contains("First exception in session"))
            .Select(static fault => fault.Kind);
        Assert.Equal([.. Enumerable.Repeat(LogKind.Exception, 5), LogKind.Error, LogKind.Error], faults);
        Assert.True(game.IsInCamp);
    }

    [Fact]
    public void A_fault_in_every_frame_does_not_keep_the_game_from_being_saved()
    {
        using var game = new GameDriver();
        GameServices.Wallet.SetCurrency(Constants.Currencies.GEM, 4321);
        GameDriver.Contexts.player.playerDataEntity!.RemoveEnergy();
        game.Run(62);

        Assert.NotEmpty(game.Faults);
        Assert.Contains("4321", new SQLiteDB().Get(DataService.PLAYER_DATA));
    }
}
