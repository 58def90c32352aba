using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>A keeper of the camp spends some evenings at the river, and leaves in every way there is.</summary>
public sealed class LanternNightPlayTests(ITestOutputHelper output)
{
    private static Contexts Contexts => GameDriver.Contexts;

    /// <summary>A sold thing waits for Undo, and is gone after the next start.</summary>
    private static int Things => Contexts.game.GetGroup(GameMatcher.CampObject.NoneOf(GameMatcher.Destroyed, GameMatcher.SoldObject)).Count;

    [Fact]
    public void Lantern_night_can_be_played_to_the_end_of_its_track_beside_the_camp()
    {
        using var night = new LanternNight(2436, 1400);
        RandomGenerator.Global = new RandomGenerator(1);
        var keeper = new Keeper(night.Game, 1) { LongFrame = 0.33f };
        night.GoTo(night.Dates.eventStartTime);
        for (var visit = 0; GameEventHelper.GetUncompletedRewards(night.Event).Count > 0; visit++)
        {
            Assert.True(LanternNight.Now < night.Dates.eventEndTime, $"The evening is over, and there are {Points()} sparks");
            keeper.Leave("going to the river", night.Enter);
            Play(20);
            keeper.Leave("going home", () => Leave(visit));
            output.WriteLine($"{(LanternNight.Now - night.Dates.eventStartTime) / 3600} h: {Points()} sparks; {string.Join(", ", keeper.Deeds.Select(static deed => $"{deed.Key} {deed.Value}"))}");
            Play(3);
            keeper.Leave("minimised", () =>
            {
                night.Game.Host.Pause(true);
                night.Game.Host.PassTime(TimeSpan.FromHours(visit % 3 == 2 ? 12 : 6));
                night.Game.Host.Pause(false);
                night.WaitForServer();
            });
        }
        Assert.Empty(night.Game.Faults);

        int Points() => night.Event.hasEventProgression ? night.Event.eventProgression.value : 0;

        void Play(int minutes)
        {
            var end = Time.UtcNow.AddMinutes(minutes);
            for (var idle = 0; Time.UtcNow < end && idle < 5 && GameEventHelper.GetUncompletedRewards(night.Event).Count > 0;)
            {
                idle = keeper.Act() ? 0 : idle + 1;
                BoardRules.AssertSound(Contexts.game);
            }
        }

        // By the button, by closing the game, and by killing it after it has saved.
        void Leave(int visit)
        {
            var (points, things) = (Points(), Things);
            if (visit % 3 == 0)
            {
                night.GoHome();
                return;
            }
            if (visit % 3 == 2)
                GameServices.Data.SaveAll();
            keeper.Restart(crash: visit % 3 == 2);
            night.WaitForServer();
            night.Game.Run(0.1f);
            Assert.Equal(points, Points());
            night.Enter();
            Assert.Equal(things, Things);
            night.GoHome();
        }
    }
}
