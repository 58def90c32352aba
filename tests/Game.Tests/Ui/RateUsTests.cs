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

    /// <summary>Holds a talk after which players are asked, and unpacks its reward.</summary>
    private static void EndTalk(GameDriver game)
    {
        var talk = GameDriver.Contexts.quest.CreateEntity();
        talk.AddId(GeneralVariablesConfig.Instance.rateUsConversationIdList[0]);
        talk.AddConversation([], []);
        talk.isCompleteConversation = true;
        game.Run(1);
        Assert.False(UIManager.Instance!.IsActive(UIIDs.Popups.RATE_US));
        UIManager.Instance.HidePopup(UIIDs.Popups.CONVERSATION_REWARD);
        game.Run(1);
    }
}
