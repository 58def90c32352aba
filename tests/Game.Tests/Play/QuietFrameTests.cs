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
        var garbage = new long[120];
        for (var i = 0; i < garbage.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Step();
            garbage[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }

        Assert.Equal(hasTutorial, GameServices.Tutorial.IsCurrentStep("merge_1"));
        Assert.Equal(0, garbage.Order().ElementAt(garbage.Length / 2));
    }
}
