using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>In a tall window cards and buttons stand on the rail and on the shelf, in a wide one beside the camp. The board is left to the player.</summary>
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
        GameDriver.Put("berries_2");
        game.Run(1);
        game.Host.Resize(width, height);
        game.Run(2);
        var (from, until) = (Edge<SelectedObjectPanel>("shelf").Max.y, Edge<TasksPanel>("Rail").Min.y);
        Assert.InRange(until - from, Screen.Height * 0.4f, Screen.Height * 0.8f);
        foreach (var button in UIManager.Instance!.SceneObject.GetAllInChildren<Button>()
            .Where(static button => button.SceneObject.GetInParents<IPanel>() != null))
        {
            var area = Area(button.Rect);
            Assert.True(area.Y > until - Tolerance || area.YMax < from + Tolerance, $"{button.SceneObject.Path} lies on the board");
        }
        Assert.Empty(game.Faults);
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(1440, 900)]
    [InlineData(1600, 900)]
    public void A_wide_window_shows_the_whole_camp_beside_cards_and_buttons(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        GameDriver.Contexts.player.playerDataEntity!.ReplaceGoldVault(10);
        var gameEvent = GameDriver.Contexts.player.CreateEntity();
        gameEvent.AddGameEvent("event_lantern_night", 0, 0, int.MaxValue);
        gameEvent.isGameEventStarted = true;
        for (var i = 0; i < 3; i++)
            StoryFixture.Task("talk_tea_2", ("berries_2", 1), ("mushroom_3", 1), ("flower_3", 1));
        game.Run(2);
        var panels = UIManager.Instance!.SceneObject;
        var things = panels.GetAllInChildren<UIVillagerEntry>().Select(static card => card.Rect)
            .Concat(panels.GetAllInChildren<Button>().Where(static button => button.SceneObject.ActiveInHierarchy && button.SceneObject.GetInParents<IPanel>() != null)
                .Select(static button => button.Rect)).ToArray();
        Assert.True(things.Length > 12);
        var cells = GameDriver.Contexts.game.GetGroup(GameMatcher.Tile).GetEntities().Select(static tile => tile.position.value)
            .Select(static place => Rect.FromMinMax(Corner(place, -0.6f), Corner(place, 0.6f))).ToArray();
        Assert.All(things, thing => Assert.DoesNotContain(cells, Area(thing).Overlaps));

        static Vector2 Corner(Vector3 place, float way) => WorldCamera.Main!.WorldToScreen((Vector2)place + Vector2.One * way);
    }

    [Theory]
    [InlineData(540, 960)]
    [InlineData(540, 1170)]
    [InlineData(1000, 800)]
    public void No_cell_moves_because_cards_come_and_go(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        game.Run(2);
        var tile = GameDriver.Contexts.game.GetGroup(GameMatcher.Tile).GetEntities()[0].position.value;
        var place = WorldCamera.Main!.WorldToScreen(tile);
        foreach (var id in (string[])["event_lantern_night", "event_lantern_wish"])
        {
            var gameEvent = GameDriver.Contexts.player.CreateEntity();
            gameEvent.AddGameEvent(id, 0, 0, int.MaxValue);
            gameEvent.isGameEventStarted = true;
        }
        for (var i = 0; i < 4; i++)
            StoryFixture.Task("talk_tea_2", ("berries_2", 1), ("mushroom_3", 1));
        game.Run(2);
        Assert.Equal(place, WorldCamera.Main.WorldToScreen(tile));
        var cards = UIManager.Instance!.SceneObject.GetAllInChildren<UIVillagerEntry>().Select(static card => Area(card.Rect)).ToList();
        var buttons = UIManager.Instance.SceneObject.GetAllInChildren<TopButtonsPanel>().Single().SceneObject.GetAllInChildren<Button>();
        Assert.True(cards.Count > 4);
        Assert.All(cards, card => Assert.All(buttons, button => Assert.False(card.Overlaps(Area(button.Rect)))));
        Assert.All(cards, card => Assert.Single(cards, card.Overlaps));

        foreach (var task in GameDriver.Contexts.quest.GetGroup(QuestMatcher.CampQuest).GetEntities())
            task.Destroy();
        game.Run(2);
        Assert.Equal(place, WorldCamera.Main.WorldToScreen(tile));
        Assert.Empty(game.Faults);
    }

    private static Rect Edge<T>(string part) where T : Behaviour =>
        Area(UIManager.Instance!.SceneObject.GetAllInChildren<T>().Single().SceneObject.Find(part)!.Rect);

    private static Rect Area(RectTransform part) => Rect.FromMinMax(part.LocalToScreen(part.Rect.Min), part.LocalToScreen(part.Rect.Max));
}
