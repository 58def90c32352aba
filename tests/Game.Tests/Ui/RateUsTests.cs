using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class RateUsTests
{
    [Theory]
    [InlineData("I do", false)]
    [InlineData("Not so much", true)]
    public void Only_those_who_have_not_rated_yet_are_asked_again(string answer, bool isAskedAgain)
    {
        using var game = new GameDriver();
        EndTalk(game);
        game.Press(answer);
        game.Run(1);
        Assert.False(UIManager.Instance!.HasActivePopup);
        game.Restart();
        EndTalk(game);
        Assert.Equal(isAskedAgain, UIManager.Instance!.IsActive(UIIDs.Popups.RATE_US));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void The_question_comes_neither_with_the_end_of_a_hint_nor_while_the_ground_is_dragged()
    {
        using var game = new GameDriver();
        ShowHint("look");
        EndTalk(game);
        var (start, end) = (Screen.Size / 2, Screen.Size / 2 + new Vector2(200, 0));
        game.Host.Touch(0, start);
        game.Run(0.1f);
        game.Host.Move(0, end);
        ShowHint(null);
        game.Run(6);
        game.Host.Release(0, end);
        game.Run(4);
        Assert.False(UIManager.Instance!.HasActivePopup);
        game.Run(2);
        Assert.True(UIManager.Instance.IsOpen(UIIDs.Popups.RATE_US));

        // Whoever wants to drag on just then does not close it unread.
        game.Run(1);
        game.Drag(new Vector2(30, 300), new Vector2(30, 700));
        game.Run(0.1f);
        Assert.True(UIManager.Instance.IsOpen(UIIDs.Popups.RATE_US));
        Assert.Empty(game.Faults);

        static void ShowHint(string? step) => EventDispatcher.DispatchEvent(Constants.Game.TUTORIAL_STEP_CHANGED, new Dictionary<string, object?> { ["newStepId"] = step });
    }

    /// <summary>Holds a talk after which players are asked, and unpacks its reward.</summary>
    private static void EndTalk(GameDriver game)
    {
        var talk = GameDriver.Contexts.quest.CreateEntity();
        talk.AddId(GeneralVariablesConfig.Instance.rateUsConversationIdList[0]);
        talk.AddConversation([], []);
        talk.isCompleteConversation = true;
        game.Run(1);
        UIManager.Instance!.HideAllPopups();
        game.Run(3);
        Assert.False(UIManager.Instance.HasActivePopup);
        // Whoever goes on playing is not disturbed.
        game.Touch(new Vector2Int(16, 8));
        game.Run(3);
        Assert.False(UIManager.Instance.HasActivePopup);
        game.Run(3);
    }
}
