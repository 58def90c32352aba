using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>New keepers meet the tutorial. Pictures of its steps land in artifacts/gallery, to be looked at.</summary>
public sealed class TutorialPlayTests(ITestOutputHelper output)
{
    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    [Theory]
    [InlineData(Novice.Temper.Obedient, 1125, 2436)]
    [InlineData(Novice.Temper.Impatient, 1280, 720)]
    [InlineData(Novice.Temper.Contrary, 1125, 2000)]
    internal void Everybody_knows_the_game_within_three_minutes(Novice.Temper temper, int width, int height)
    {
        using var game = new GameDriver(width: width, height: height, hasTutorial: true);
        var novice = new Novice(game, temper);
        var (start, merged, tapped, delivered) = (Time.Now, false, false, false);
        TutorialEvents.OnMerged.AddListener((_, _) => Note(ref merged, "merged"));
        TutorialEvents.OnObjectDoubleTapped.AddListener((_, _) => Note(ref tapped, "tapped"));
        TutorialEvents.OnDailyQuestClaimed.AddListener((_, _) => Note(ref delivered, "delivered"));
        novice.Saw += step =>
        {
            output.WriteLine($"{Time.Now - start:0} s: sees {step}");
            Look(game, step);
        };

        while (Time.Now - start < 180 && !(merged && tapped && delivered && Player.playerLevel.value > 1))
            novice.Act();

        output.WriteLine($"{Time.Now - start:0} s: level {Player.playerLevel.value}, {string.Join(", ", AppServices.Tutorial.TutorialData.completedGroup)}");
        Assert.Equal((true, true, true, true), (merged, tapped, delivered, Player.playerLevel.value > 1));
        Assert.Empty(game.Faults);

        void Note(ref bool done, string what)
        {
            if (!done)
                output.WriteLine($"{Time.Now - start:0} s: {what}");
            done = true;
        }
    }

    private static void Look(GameDriver game, string name)
    {
        var folder = Directory.CreateDirectory(Path.Combine(App.ContentPath, "..", "artifacts", "gallery"));
        game.Picture(Path.Combine(folder.FullName, $"tutorial-{name}-{Screen.Width * Screen.PixelsPerUnit:0}.png"));
    }
}
