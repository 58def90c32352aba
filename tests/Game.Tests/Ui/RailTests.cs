using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>In a tall window cards and buttons stand on the rail and on the shelf, and what lies between shows whole rows.</summary>
public sealed class RailTests
{
    private const float Tolerance = 20;

    [Theory]
    [InlineData(720, 1560, 1)]
    [InlineData(720, 1560, 5)]
    [InlineData(420, 1000, 5)]
    [InlineData(900, 1200, 2)]
    public void No_card_or_button_covers_a_cell(int width, int height, int villagers)
    {
        using var game = new GameDriver(width: 1600, height: 900);
        GameDriver.Contexts.player.playerDataEntity!.ReplaceGoldVault(10);
        for (var i = 1; i < villagers; i++)
            StoryFixture.Task("talk_tea_2", ("berries_2", 1), ("mushroom_3", 1));
        StoryFixture.Put("berries_2", 1);
        game.Run(1);
        game.Host.Resize(width, height);
        game.Run(2);
        AssertBoardIsClear();

        // Wherever the player leaves the view, it settles.
        game.Drag(Screen.Size / 2, Screen.Size / 2 + new Vector2(80, 130));
        game.Run(2);
        AssertBoardIsClear();

        // One villager less or more moves the rail, and the board with it.
        StoryFixture.Task("talk_tea_2", ("berries_2", 1), ("mushroom_3", 1));
        game.Run(2);
        AssertBoardIsClear();
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void The_board_stays_calm_while_the_player_plays()
    {
        using var game = new GameDriver(width: 720, height: 1560);
        game.Run(2);
        var low = Rail.Instance!.Height;
        game.Host.Touch(0, Screen.Size / 2);
        for (var i = 0; i < 3; i++)
            StoryFixture.Task("talk_tea_2", ("berries_2", 1), ("mushroom_3", 1));
        game.Run(2);
        Assert.Equal(low, Rail.Instance.Height);
        game.Host.Release(0, Screen.Size / 2);
        game.Run(2);
        var high = Rail.Instance.Height;
        Assert.True(high > low);

        // It keeps that height when the villagers have gone, and after a popup.
        foreach (var task in GameDriver.Contexts.quest.GetGroup(QuestMatcher.CampQuest).GetEntities())
            task.Destroy();
        game.Run(2);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1);
        UIManager.Instance.HideAllPopups();
        game.Run(2);
        Assert.Equal(high, Rail.Instance.Height);
        Assert.Empty(game.Faults);
    }

    private static void AssertBoardIsClear()
    {
        var (from, until) = (Edge<SelectedObjectPanel>("shelf").Max.y, Edge<TasksPanel>("Rail").Min.y);
        Assert.InRange(until - from, Screen.Height * 0.4f, Screen.Height * 0.8f);
        foreach (var button in UIManager.Instance!.SceneObject.GetAllInChildren<Button>().Where(static button => button.SceneObject.GetInParents<IPanel>() != null))
        {
            var area = Area(button.Rect);
            Assert.True(area.Y > until - Tolerance || area.YMax < from + Tolerance, $"{button.SceneObject.Path} lies on the board");
        }
        foreach (var tile in GameDriver.Contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Position)).GetEntities())
        {
            var middle = WorldCamera.Main!.WorldToScreen(tile.position.value).y;
            var half = EntityService.TileSize * WorldCamera.Main.Zoom / 2;
            foreach (var edge in (float[])[from, until])
                Assert.False(middle - half < edge - Tolerance && middle + half > edge + Tolerance, $"A row from {middle - half} to {middle + half} is cut at {edge}");
        }
    }

    private static Rect Edge<T>(string part) where T : Behaviour =>
        Area(UIManager.Instance!.SceneObject.GetAllInChildren<T>().Single().SceneObject.Find(part)!.Rect);

    private static Rect Area(RectTransform part) => Rect.FromMinMax(part.LocalToScreen(part.Rect.Min), part.LocalToScreen(part.Rect.Max));
}
