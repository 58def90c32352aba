using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>A hand that taps on where something has just gone still means that, and nothing else is kept from anybody.</summary>
public sealed class KeptSpotTests
{
    private static UIManager Ui => UIManager.Instance!;

    private static double Energy => GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY);

    /// <param name="pause">Between the window's end and the press.</param>
    /// <param name="hold">Before the finger moves.</param>
    [Theory]
    [InlineData(0.1f, 0)]
    [InlineData(0.7f, 0.4f)]
    public void Whoever_pulls_at_a_thing_there_moves_it(float pause, float hold)
    {
        using var meadow = new Meadow(9, 9);
        meadow.Put("firewood_1", 4, 4);
        CloseWindow(meadow.Game, Meadow.Point(4, 4));
        meadow.Game.Run(pause);
        meadow.Game.Host.Touch(0, Meadow.Point(4, 4));
        meadow.Game.Run(hold);
        meadow.Drag(4, 4, 6, 4, frames: 8);
        Assert.Equal(new Vector2Int(6, 4), Assert.Single(Meadow.Objects).Key);
    }

    /// <summary>Only the first tap strays, as if it pulled.</summary>
    [Fact]
    public void An_unsteady_hand_that_taps_on_uses_neither_things_nor_buttons()
    {
        using var game = new GameDriver();
        var stump = GameDriver.ScreenPoint(GameDriver.Put("stump_1").gridElement.position);
        var link = Ui.SceneObject.GetInChildren<TopButtonsPanel>()!.discordButton.Rect.AreaOnScreen.Center;
        var energy = Energy;
        foreach (var place in (Vector2[])[stump, link])
        {
            CloseWindow(game, place);
            for (var taps = 0; taps < 4; taps++)
            {
                game.Run(0.1f);
                game.Drag(place, place + new Vector2(taps == 0 ? 50 : 0, 0), frames: 3);
            }
        }
        Assert.Equal(energy, Energy);
        Assert.Empty(game.Host.OpenedUrls);
        game.Run(1);
        game.Touch(link);
        Assert.Single(game.Host.OpenedUrls);
        game.Host.LoseFocus(); // to the browser
        game.Run(0.1f);
        game.Touch(link);
        Assert.Equal(2, game.Host.OpenedUrls.Count);
    }

    /// <summary>A fire is carried by its sign as well.</summary>
    [Fact]
    public void Whoever_pulls_at_a_sign_there_moves_its_fire()
    {
        using var meadow = new Meadow(9, 9);
        meadow.Put("campfire_2", 4, 4);
        meadow.Game.Run(1);
        var sign = Ui.SceneObject.GetInChildren<GeneratorContextUI>()!.fillButton.Rect.AreaOnScreen.Center;
        CloseWindow(meadow.Game, sign);
        meadow.Game.Run(0.5f);
        meadow.Game.Drag(sign, sign + Meadow.Point(6, 4) - Meadow.Point(4, 4), frames: 8);
        Assert.Equal(new Vector2Int(6, 4), Assert.Single(Meadow.Objects).Key);
    }

    /// <summary>"Not saved" comes in the middle of a talk. Whoever taps it away skips no line, and then taps on.</summary>
    [Fact]
    public void What_stands_below_a_plain_message_goes_on()
    {
        using var game = new GameDriver();
        Ui.ShowPopup(UIIDs.Popups.DIALOGUE, new DialoguePopupProperties { dialogueId = "Dialogues/talk_tea_2" });
        game.Run(4);
        PlainDialog.Show("Not saved", "The disk is full.", ("All right", null));
        game.Run(1);
        var (place, line) = (Scene.Current.FindByName(PlainDialog.Name)!.GetInChildren<Button>()!.Rect.AreaOnScreen.Center, Ui.SceneObject.GetInChildren<DialoguePopup>()!.CurrentLine);
        for (var taps = 0; taps < 10; taps++)
        {
            game.Touch(place);
            game.Run(0.3f);
            if (taps < 3)
                Assert.Equal(line, Ui.SceneObject.GetInChildren<DialoguePopup>()?.CurrentLine);
        }
        Assert.NotEqual(line, Ui.SceneObject.GetInChildren<DialoguePopup>()?.CurrentLine);
    }

    /// <summary>The press does not reach the board below a button that is on its way back.</summary>
    [Theory]
    [InlineData(UIIDs.Popups.SHOP)]
    [InlineData(UIIDs.Popups.DAILY_BONUS)]
    public void A_press_on_the_shelf_soon_after_a_window_means_the_shelf(string window)
    {
        using var meadow = new Meadow(41, 41);
        meadow.Game.Run(1);
        var button = Ui.SceneObject.GetInChildren<GlobalGeneratorButton>()!.button.Rect.AreaOnScreen.Center;
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(button));
        meadow.Put("stump_1", cell.x, cell.y);
        Ui.ShowPopup(window);
        meadow.Game.Run(1.5f);
        Ui.HidePopup(window);
        meadow.Game.Run(0.1f);
        meadow.Game.Touch(button);
        Assert.Null(Meadow.Context.selectedCampObjectEntity);
    }

    private static void CloseWindow(GameDriver game, Vector2 press)
    {
        Ui.ShowPopup(UIIDs.Popups.SETTINGS);
        game.Run(1.5f);
        game.Touch(press);
        Ui.HideAllPopups();
    }
}
