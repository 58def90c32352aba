using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class RenovationTests
{
    [Fact]
    public void A_new_house_is_built_before_the_player_hears_of_anything_else()
    {
        using var game = new GameDriver();
        var house = GameDriver.Put("home_4");
        game.Step();
        game.Step();
        UIManager.Instance!.PopupQueue.Add(new PopupQueueEntry(UIIDs.Popups.SETTINGS));
        Assert.True(house.isRenovationAnimation);

        game.Run(2.5f);
        Assert.False(UIManager.Instance.HasActivePopup);
        game.Run(1.5f);
        Assert.False(house.isRenovationAnimation);
        Assert.Equal([UIIDs.Popups.SETTINGS], UIManager.Instance.GetActivePopups());

        // A house that goes while it is being built holds nobody back.
        UIManager.Instance.HideAllPopups();
        var sold = GameDriver.Put("home_3");
        game.Run(0.5f);
        Assert.True(UIManager.Instance.PopupQueue.IsBlocked);
        sold.isDestroyed = true;
        game.Run(0.1f);
        Assert.False(UIManager.Instance.PopupQueue.IsBlocked);
        Assert.Empty(game.Faults);
    }

    /// <summary>One that has no room where it was merged is still on its way.</summary>
    [Theory]
    [InlineData(0.5f, 0.25f)]
    [InlineData(2, 0.4f)]
    [InlineData(9, 0.7f)]
    public void The_view_glides_to_a_new_house_wherever_it_was(float distance, float time)
    {
        using var game = new GameDriver();
        var camera = GameDriver.Contexts.game.cameraEntity!;
        var house = GameDriver.Put("home_3");
        Vector2 middle = house.gridElement.AreaInWorld().Center;
        var (merged, place) = (house.position.value + new Vector3(4, 0), house.position.value);
        house.ReplacePosition(merged);
        house.AddMoveToPosition(merged, place, Constants.Game.MOVE_TO_GRID_TIME);
        camera.ReplacePosition(middle + new Vector2(distance, 0));
        game.Run(time - 0.05f);
        Assert.NotEqual(middle, (Vector2)camera.position.value);
        game.Run(0.1f);
        Assert.Equal(middle, (Vector2)camera.position.value);
    }

    /// <summary>Houses that drop are hidden until the portal has opened.</summary>
    [Fact]
    public void A_house_that_drops_from_the_sky_is_built_to_its_end()
    {
        using var game = new GameDriver();
        var gift = GameDriver.Contexts.action.CreateEntity();
        gift.AddSpawnObjects(new() { ["home_4"] = 1 }, false, false);
        gift.AddActionInfo(new() { drop = true });
        game.Run(1);
        Assert.True(UIManager.Instance!.PopupQueue.IsBlocked);
        game.Run(4);
        Assert.False(UIManager.Instance.PopupQueue.IsBlocked);
        var house = GameDriver.Contexts.game.GetEntitiesWithId("home_4").Single();
        Assert.True(house.view.controller.sceneObject.GetInChildren<ObjectPicture>()!.body.SceneObject.ActiveInHierarchy);
    }

    [Fact]
    public void A_house_of_yesterday_just_stands_there()
    {
        using var game = new GameDriver();
        GameDriver.Put("home_4");
        game.Run(4);
        game.Restart();
        game.Run(0.2f);

        Assert.False(UIManager.Instance!.PopupQueue.IsBlocked);
        var house = GameDriver.Contexts.game.GetEntitiesWithId("home_4").Single();
        var view = house.view.controller.sceneObject.GetInChildren<ObjectPicture>()!;
        Assert.True(view.body.SceneObject.ActiveInHierarchy);
        Assert.Null(view.SceneObject.Find("Before") is { ActiveSelf: true } old ? old : null);
    }
}
