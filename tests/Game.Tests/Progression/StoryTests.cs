using System.Text;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>The story of the real content, from the first fire to the letter in the lodge.</summary>
public sealed class StoryTests(ITestOutputHelper output)
{
    private static Contexts Contexts => GameDriver.Contexts;

    /// <summary>A new player touches the talk through, makes what Bram wants, hands it over and is called for the next talk.</summary>
    [Fact]
    public void The_first_task_is_done_by_finger()
    {
        using var game = new GameDriver(enterCamp: false);
        game.RunUntil(() => game.IsInCamp);
        TouchThrough(game);

        for (var drags = 0; Contexts.game.GetEntitiesWithId("firewood_2").Length == 0; drags++)
        {
            Assert.True(drags < 5, "Twigs do not merge");
            var twigs = Array.FindAll(Contexts.game.GetEntitiesWithId("firewood_1"), static twig => twig is { isDeadObject: false, hasGridElement: true });
            game.Drag(twigs[0].gridElement.position, twigs[1].gridElement.position);
            game.Run(0.5f);
        }
        game.Run(1);
        game.Press("Give");
        game.RunUntil(static () => StoryReader.IsAnybodyReady, "Bram's next talk");
        game.Run(1);
        var bram = Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<UIConversationEntry>()).Single().completeButton.Rect;
        game.Touch(bram.LocalToScreen(bram.Rect.Center));
        game.Run(1.5f);
        TouchThrough(game);
        Assert.Equal(["talk_fire_1", "talk_fire_2"], StoryReader.Heard);
        Assert.Empty(game.Faults);

        static void TouchThrough(GameDriver game)
        {
            for (var touches = 0; UIManager.Instance!.IsActive(UIIDs.Popups.DIALOGUE); touches++)
            {
                Assert.True(touches < 60);
                game.Touch(new Vector2(560, 700));
                game.Run(0.3f);
            }
            game.Run(1);
        }
    }

    /// <summary>
    /// However often the game is killed, the story goes on, and whoever has heard it to the end has got what everybody gets.
    /// MOMENTS asks for so many kills.
    /// </summary>
    [Fact]
    public void The_story_survives_being_killed_at_any_moment()
    {
        var undisturbed = Read(moments: 0, seed: 0);
        var moments = int.TryParse(Environment.GetEnvironmentVariable("MOMENTS"), out var asked) ? asked : 8;
        for (var seed = 1; moments > 0; seed++, moments -= 100)
            Assert.Equal(undisturbed, Read(Math.Min(moments, 100), seed));
    }

    /// <summary>The talk brings no other, so only its reward is left to do.</summary>
    [Fact]
    public void A_talk_that_ends_as_the_game_is_saved_is_paid_before()
    {
        const string Talk = "talk_visit_bram_2";
        using var game = new GameDriver();
        CreateConversationSystem.CreateConversation(Talk);
        game.Step();
        var coins = GameServices.Wallet.GetCurrency("gold");
        CreateConversationSystem.CompleteConversation(Talk);

        GameServices.Data.SaveAll();

        Assert.True(GameServices.Wallet.GetCurrency("gold") > coins);
    }

    /// <summary>Tells what the player holds in the end.</summary>
    private string Read(int moments, int seed)
    {
        const int Frames = 900;
        using var game = new GameDriver();
        var random = new RandomGenerator(seed);
        var kills = 0;
        var reader = new StoryReader(game)
        {
            Disturb = () =>
            {
                if (random.Value() * Frames >= moments)
                    return false;
                kills++;
                Kill(game, ref random);
                return true;
            },
        };
        var frames = 0;
        while (!StoryReader.IsOver)
        {
            Assert.Empty(game.Faults);
            Assert.True(reader.Next(), $"Nothing follows {StoryReader.Heard.LastOrDefault()} (story {seed}, after {kills} kills)");
            Assert.True(++frames < 3000, $"The story stands still after {StoryReader.Heard.LastOrDefault()} (story {seed}, after {kills} kills)");
        }
        // The last moment is the worst: nobody is left who could bring the next talk.
        if (moments > 0)
            Kill(game, ref random);
        game.RunUntil(static () => Contexts.quest.GetGroup(QuestMatcher.Conversation).Count > 0, "small talk after the end");
        Assert.Empty(game.Faults);
        Assert.Equal(StoryReader.Heard.Distinct(), StoryReader.Heard);
        output.WriteLine($"Story {seed}: {kills} kills, {frames} deeds");
        return Belongings();
    }

    /// <summary>The last save is whatever the game has written by itself: in a frame, on being minimised or closed, or while the camp opens.</summary>
    private static void Kill(GameDriver game, ref RandomGenerator random)
    {
        var way = random.Range(0, 4);
        if (way == 0)
        {
            Contexts.player.autoSave.countdown = 0;
            game.Step();
        }
        else if (way == 1)
        {
            game.Host.Pause(true);
            game.Host.Pause(false);
        }
        for (var frames = random.Range(0, 20); frames > 0; frames--)
            game.Step();
        game.Restart(crash: way < 2, enterCamp: way != 3);
        if (way != 3)
            return;
        for (var frames = random.Range(0, 60); frames > 0; frames--)
            game.Step();
        game.Restart();
    }

    private static string Belongings()
    {
        var player = Contexts.player.playerDataEntity!;
        var text = new StringBuilder($"{player.xp.point} xp, {player.currency.dict["gold"]} gold, {player.currency.dict["gem"]} gem, lands {string.Join(' ', player.GetUnlockedLands(Constants.Game.CAMP_STAGE).unlockedIndices)}");
        foreach (var kind in Contexts.game.GetGroup(GameMatcher.CampObject.NoneOf(GameMatcher.Destroyed)).GetEntities().CountBy(static entity => entity.id.value).OrderBy(static kind => kind.Key))
            text.Append($", {kind.Value} {kind.Key}");
        return text.ToString();
    }
}
