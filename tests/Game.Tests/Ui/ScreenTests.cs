using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class ScreenTests
{
    private static UIManager Screens => UIManager.Instance!;

    [Fact]
    public void EscapeClosesTheMessageOnTopAndNothingBelowIt()
    {
        using var game = new GameDriver();
        Screens.ShowPopup(UIIDs.Popups.SHOP);
        GenericPopup.ShowGenericPopup("Hello", "A message", "OK");
        game.Run(0.5f);

        game.Host.Key(Key.Escape);
        game.Run(0.5f);

        Assert.Equal([UIIDs.Popups.SHOP], Screens.GetActivePopups());
        Assert.Empty(game.Faults);
    }
}
