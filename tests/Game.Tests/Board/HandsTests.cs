using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class HandsTests
{
    [Fact]
    public void An_object_sticks_to_the_finger_and_the_view_stays()
    {
        using var meadow = new Meadow(6, 6);
        var twig = meadow.Put("firewood_1", 1, 1);
        var view = Meadow.Camera.position.value;
        var host = meadow.Game.Host;

        host.Touch(0, Meadow.Point(1, 1));
        host.Step();
        var finger = Meadow.Point(3.3f, 2.6f);
        host.Move(0, finger);
        host.Step();
        Assert.Equal(0, Vector2.Distance(finger, WorldCamera.Main!.WorldToScreen(twig.position.value)), 1);

        // Moved and let go between two frames: it lands where it was let go.
        host.Move(0, Meadow.Point(4, 4));
        host.Release(0, Meadow.Point(4, 4));
        host.Step();
        Assert.Equal(new Vector2Int(4, 4), twig.gridElement.position);
        Assert.Equal(view, Meadow.Camera.position.value);
    }

    [Fact]
    public void The_buttons_that_take_objects_shine_while_one_is_in_the_hand()
    {
        using var meadow = new Meadow(6, 6);
        meadow.Put("firewood_1", 1, 1);
        var host = meadow.Game.Host;
        Assert.Equal(0, Shining());

        host.Touch(0, Meadow.Point(1, 1));
        host.Step();
        host.Move(0, Meadow.Point(3, 3));
        host.Run(0.1f);
        Assert.Equal(2, Shining());
        host.Release(0, Meadow.Point(3, 3));
        host.Run(0.1f);
        Assert.Equal(0, Shining());

        static int Shining() => UIManager.Instance!.SceneObject.GetAllInChildren<DraggingEvent>()
            .Count(static button => button.SceneObject.GetInChildren<PulsatingAnimation>() != null);
    }

    [Theory]
    [InlineData(0.1f, true)]
    [InlineData(0.4f, true)]
    [InlineData(0.6f, false)]
    public void Two_quick_taps_are_a_double_tap(float pause, bool isDouble)
    {
        using var meadow = new Meadow(2, 2);
        var twig = meadow.Put("firewood_1", 0, 0);
        var (taps, doubleTaps) = (0, 0);
        Meadow.Context.GetGroup(GameMatcher.Tapped).EntityAdded += (_, entity, _, _) => taps += entity == twig ? 1 : 0;
        Meadow.Context.GetGroup(GameMatcher.DoubleTapped).EntityAdded += (_, _, _, _) => doubleTaps++;

        meadow.Tap(0, 0);
        meadow.Game.Run(pause);
        meadow.Tap(0, 0);

        Assert.Equal(2, taps);
        Assert.Equal(isDouble ? 1 : 0, doubleTaps);
        Assert.False(twig.isTapped || twig.isDoubleTapped);
        Assert.Same(twig, Meadow.Context.selectedCampObjectEntity);
    }

    /// <summary>On their way to the cells around it, most finds fly over the maker.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.2f)]
    public void Every_quick_tap_on_a_maker_brings_something(float pause)
    {
        using var meadow = new Meadow(3, 3);
        var stump = meadow.Put("stump_1", 1, 1);
        for (var taps = 1; taps <= 8; taps++)
        {
            meadow.Tap(1, 1);
            Assert.Equal(taps, stump.tapCounter.counter);
            meadow.Game.Run(pause);
        }
        Assert.Equal(9, Meadow.Objects.Count);
        Assert.Same(stump, Meadow.Context.selectedCampObjectEntity);
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void What_is_let_go_outside_the_window_stays_in_sight()
    {
        using var meadow = new Meadow(41, 41);
        var twig = meadow.Put("firewood_1", 20, 20);
        var place = WorldCamera.Main!.WorldToScreen(twig.position.value);
        meadow.Game.Drag(place, place with { x = Screen.Width + 500 });
        meadow.Game.Run(1);
        Assert.InRange(WorldCamera.Main.WorldToScreen(twig.position.value).x, place.x + 1, Screen.Width + 100);
    }

    [Fact]
    public void Entities_are_found_by_their_shapes()
    {
        using var meadow = new Meadow(5, 1);
        var (near, far) = (meadow.Put("firewood_1", 1, 0), meadow.Put("firewood_1", 3, 0));
        Vector2 left = near.position.value - new Vector3(1.25f, 0);

        Assert.Same(near, EntityPhysicsExtensions.EntityRaycast<GameEntity>(left, new Vector2(5, 0), 10));
        Assert.Null(EntityPhysicsExtensions.EntityRaycast<GameEntity>(left, new Vector2(5, 0), 0.5f));
        Assert.Same(far, EntityPhysicsExtensions.EntityLinecast<GameEntity>(left + new Vector2(10, 0), left));
        Assert.Same(near, EntityPhysicsExtensions.EntityCircleRaycast<GameEntity>(left, new Vector2(1, 0), 0.3f, 0.5f));
        Assert.Same(far, EntityPhysicsExtensions.EntityCircleOverlap<GameEntity>(far.position.value, 0.1f));
        Assert.Null(EntityPhysicsExtensions.ValidateHit<PlayerEntity>(near.view.controller.sceneObject));
    }

    /// <summary>A shaky press on a list is still a press.</summary>
    [Fact]
    public void Board_and_screens_agree_on_what_a_drag_is()
    {
        using var meadow = new Meadow(1, 1);

        Assert.Equal(32, Pointers.DragDistance);
        Assert.Equal(32 * 32, InputSystem<GameEntity>.DragThresholdSqr);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_one_carries_goes_home_when_the_window_is_left(bool isMinimised)
    {
        using var meadow = new Meadow(4, 1);
        var (twig, equal) = (meadow.Put("firewood_1", 0, 0), meadow.Put("firewood_1", 2, 0));
        var host = meadow.Game.Host;
        host.Touch(0, Meadow.Point(0, 0));
        host.Step();
        host.Move(0, Meadow.Point(2, 0));
        host.Run(0.1f);
        Assert.True(twig.isPickUp);

        Leave(host, isMinimised);
        host.Run(1);

        Assert.True(twig.IsEnabled && equal.IsEnabled && !twig.isPickUp);
        Assert.Equal(Meadow.Grid.Presenter.GetWorldPosition(Vector2Int.Zero), (Vector2)twig.position.value);
        Meadow.AssertSound();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_lost_finger_the_next_press_begins_from_nothing(bool isMinimised)
    {
        using var meadow = new Meadow(9, 9);
        var twig = meadow.Put("firewood_1", 4, 4);
        meadow.Game.Run(1);
        var host = meadow.Game.Host;
        host.Touch(0, Meadow.Point(1, 7));
        host.Step();
        host.Move(0, Meadow.Point(2, 7));
        host.Step();
        Leave(host, isMinimised);
        host.Step();
        var view = Meadow.Camera.position.value;
        host.Run(0.5f);

        host.Touch(0, Meadow.Point(4, 4));
        host.Run(0.1f);
        Assert.Equal(view, Meadow.Camera.position.value);

        Leave(host, isMinimised);
        host.Run(0.5f);
        var button = UIManager.Instance!.SceneObject.GetInChildren<CampPanel>()!.shopButton.Rect;
        var place = button.LocalToScreen(button.Rect.Center);
        host.Touch(0, place);
        host.Step();
        host.Move(0, place + new Vector2(0, 100));
        host.Run(0.1f);
        Assert.False(twig.isPickUp);
    }

    [Fact]
    public void A_release_that_a_lock_swallows_brings_the_object_home()
    {
        using var meadow = new Meadow(4, 1);
        var twig = meadow.Put("firewood_1", 0, 0);
        var (host, input) = (meadow.Game.Host, GameDriver.Contexts.input);
        host.Touch(0, Meadow.Point(0, 0));
        host.Step();
        host.Move(0, Meadow.Point(2, 0));
        host.Step();
        Assert.True(twig.isPickUp);

        input.DisableDragging();
        input.DisableDragging();
        host.Release(0, Meadow.Point(2, 0));
        host.Step();
        input.EnableDragging();
        host.Step();
        Assert.True(twig.isPickUp);
        input.EnableDragging();
        host.Run(1);

        Assert.False(twig.isPickUp || input.hasInputDraggableDisabled);
        Assert.Equal(Meadow.Grid.Presenter.GetWorldPosition(Vector2Int.Zero), (Vector2)twig.position.value);
        Meadow.AssertSound();
    }

    /// <summary>Cells go on below the rail and the shelf, where nobody would find it.</summary>
    [Theory]
    [InlineData(14)]
    [InlineData(0)]
    public void What_is_let_go_on_a_panel_goes_back(int row)
    {
        using var meadow = new Meadow(3, 15);
        var twig = meadow.Put("firewood_1", 1, 7);
        meadow.Drag(1, 7, 1, row);
        meadow.Game.Run(1);
        Assert.Equal(new Vector2Int(1, 7), twig.gridElement.position);
    }

    /// <summary>In a wide window the board goes on below the cards and the buttons. Another finger may touch it meanwhile.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_let_go_on_a_card_or_a_button_beside_the_camp_goes_back(bool isButton)
    {
        using var meadow = new Meadow(41, 41);
        meadow.Game.Host.Resize(1600, 900);
        var twig = meadow.Put("firewood_1", 20, 20);
        meadow.Game.Run(1);
        var screens = UIManager.Instance!.SceneObject;
        var place = isButton ? screens.GetInChildren<CurrencyPanel>()!.settingsButton.Rect : screens.GetInChildren<VillagerCard>()!.Rect;
        var host = meadow.Game.Host;
        host.Touch(0, Meadow.Point(20, 20));
        host.Step();
        host.Move(0, place.AreaOnScreen.Center);
        host.Run(0.5f);
        host.Touch(1, Meadow.Point(22, 22));
        host.Step();
        host.Release(0, place.AreaOnScreen.Center);
        host.Run(1);
        Assert.Equal(new Vector2Int(20, 20), twig.gridElement.position);
    }

    /// <summary>In a tall window the rail's shadow lies over the upper half of that row.</summary>
    [Fact]
    public void What_is_half_below_the_rail_can_be_merged()
    {
        using var meadow = new Meadow(3, 15);
        meadow.Put("firewood_1", 1, 7);
        meadow.Put("firewood_1", 1, 4);
        var view = WorldCamera.Main!;
        var edge = FreeRoom.Sight.YMax;
        var shift = view.ScreenToWorld(Meadow.Point(1, 7)).y - view.ScreenToWorld(new Vector2(0, edge)).y;
        Meadow.Camera.ReplaceCameraPosition(Meadow.Camera.position.value + new Vector3(0, shift), false);
        meadow.Game.Run(0.5f);
        meadow.Game.Drag(Meadow.Point(1, 4), new Vector2(Meadow.Point(1, 7).x, edge - 10), frames: 10);
        meadow.Game.Run(1);
        Assert.Equal("firewood_2", Assert.Single(Meadow.Objects).Value);
    }

    /// <summary>The house is dropped with its lower half below the shelf and the upper one in sight.</summary>
    [Fact]
    public void A_house_lands_just_above_the_shelf()
    {
        using var meadow = new Meadow(8, 17);
        var house = meadow.Put("home_3", 3, 8);
        meadow.Game.Run(1);
        Meadow.Camera.ReplaceCameraPosition(new Vector3(0, 0.3f, -10), false);
        meadow.Game.Run(0.1f);
        meadow.Game.Drag(Meadow.Point(3.5f, 8.5f), new Vector2(400, Shelf.Height + 20));
        meadow.Game.Run(1);
        Assert.Equal(new Vector2Int(2, 3), house.gridElement.position);
    }

    /// <summary>One pulls at a twig, the other at the sign over a fire, which lies below it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Two_fingers_never_hold_two_things(int quicker)
    {
        using var meadow = new Meadow(6, 3);
        GameEntity[] things = [meadow.Put("firewood_1", 0, 1), meadow.Put("campfire_1", 4, 1)];
        meadow.Game.Run(1);
        var sign = UIManager.Instance!.SceneObject.GetInChildren<GeneratorContextUI>()!.fillButton.Rect;
        Vector2[] fingers = [Meadow.Point(0, 1), sign.LocalToScreen(sign.Rect.Center)];
        var host = meadow.Game.Host;
        for (var i = 0; i < 2; i++)
        {
            host.Touch(i, fingers[i]);
            host.Step();
        }
        foreach (var finger in (int[])[quicker, 1 - quicker])
        {
            host.Move(finger, fingers[finger] + new Vector2(0, 100));
            host.Run(0.1f);
        }
        Assert.Equal(things[quicker], Assert.Single(things, static thing => thing.isPickUp));
        Assert.Empty(meadow.Faults);
    }

    private static void Leave(HeadlessHost host, bool isMinimised)
    {
        if (isMinimised)
        {
            host.Pause(true);
            host.Pause(false);
        }
        else
        {
            host.LoseFocus();
        }
    }
}
