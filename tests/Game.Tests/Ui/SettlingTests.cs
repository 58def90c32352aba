using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class SettlingTests
{
    /// <param name="aim">How far the finger lies from the middle of the button when it comes.</param>
    /// <param name="move">How far the button moves after it has lain there for long.</param>
    [Theory]
    [InlineData("it comes under a resting finger", 0, null, 0.1f, false)]
    [InlineData("the player has had time to see it", 0, null, 0.5f, true)]
    [InlineData("the finger has come for it", 500, null, 0.1f, true)]
    [InlineData("it has hopped a little", 0, 20f, 0.1f, true)]
    [InlineData("it has come from beside the finger", 0, 300f, 0.1f, false)]
    public void A_press_counts_for_a_button_that_the_player_can_have_meant(string when, float aim, float? move, float wait, bool counts)
    {
        using var host = new HeadlessHost();
        var canvas = SceneObject.InCanvas("canvas");
        canvas.Add<Canvas>();
        var place = SceneObject.InCanvas("button", canvas, active: false);
        place.Rect.SizeDelta = new Vector2(200, 100);
        place.Add<Image>();
        var clicks = 0;
        place.Add<Button>(button => button.Clicked += () => clicks++);
        place.Add<Settling>();
        var goal = Screen.Size / 2 + new Vector2(move ?? 0, 0);
        host.Click(goal + new Vector2(aim, 0));

        place.SetActive(true);
        if (move is { } distance)
        {
            host.Run(1);
            place.Rect.AnchoredPosition = new Vector2(distance, 0);
        }
        host.Run(wait);
        host.Click(goal);

        Assert.True(counts == (clicks == 1), when);
    }
}
