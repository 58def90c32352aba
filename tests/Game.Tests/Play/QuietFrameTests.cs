using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class QuietFrameTests
{
    /// <summary>Clocks tick and things nod now and then; all other frames have nothing to throw away.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_camp_in_which_nothing_happens_leaves_no_garbage(bool hasTutorial)
    {
        using var game = new GameDriver(hasTutorial: hasTutorial);
        game.Run(3);
        AssertQuiet(game);
        Assert.Equal(hasTutorial, GameServices.Tutorial.IsCurrentStep("merge_1"));
    }

    [Fact]
    public void What_floats_over_the_board_seeks_its_place_without_garbage()
    {
        using var meadow = new Meadow(21, 3);
        var (twig, chest) = (meadow.Put("firewood_1", 10, 1), meadow.Put("chest_1", 8, 1));
        twig.AddHint("Good morning", 0, 99);
        chest.isUnlockChestCmd = true;
        meadow.Game.Run(3);
        UnseenLandingsTests.Spawn(19, 1);
        meadow.Game.Run(1);
        AssertQuiet(meadow.Game);
        Assert.True(chest.hasChestTimer);
    }

    /// <summary>A hint that leads looks for its thing in every frame.</summary>
    [Theory]
    [InlineData("deliver_1")]
    [InlineData("deliver_2")]
    [InlineData("waiting_1")]
    [InlineData("storage_1")]
    [InlineData("feed_1")]
    [InlineData("orders_1")]
    [InlineData("lantern_1")]
    public void Hints_find_their_things_without_garbage(string step)
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        night.Game.Run(1);
        var find = Templates.Load(TutorialPanel.StepsFolder + step)!.Instantiate().GetInChildren<StepHint>(includeInactive: true)!.target;
        find();

        var before = GC.GetAllocatedBytesForCurrentThread();
        find();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>Half of all frames at least.</summary>
    private static void AssertQuiet(GameDriver game)
    {
        var garbage = new long[120];
        for (var i = 0; i < garbage.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Step();
            garbage[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Assert.Equal(0, garbage.Order().ElementAt(garbage.Length / 2));
    }
}
