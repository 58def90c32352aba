using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class AccountDialogTests
{
    [Fact]
    public void The_player_signs_in_as_whom_they_choose_and_is_asked_only_once()
    {
        using var game = new GameDriver();
        AppServices.Facebook.Login(null, null);
        game.Run(0.1f);
        game.Press("Otto Fern");
        game.RunUntil(static () => AppServices.Facebook.GetMe()?.Name == "Otto Fern", "the player's profile");

        game.Restart();
        game.RunUntil(static () => AppServices.Facebook.GetMe()?.Name == "Otto Fern", "the profile at the next start");
    }
}
