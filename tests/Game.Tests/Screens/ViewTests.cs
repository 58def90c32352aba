using System.Globalization;
using System.Text;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class ViewTests : IDisposable
{
    private readonly Meadow meadow = new(7, 7);

    private static readonly Vector2Int Cell = new(3, 3);

    public void Dispose() => meadow.Dispose();

    [Theory]
    [InlineData("firewood_1", false)]
    [InlineData("firewood_1", true)]
    [InlineData("home_3", false)]
    public void A_new_object_is_seen_in_its_cells_in_its_first_frame(string id, bool isDead)
    {
        var entity = meadow.Put(id, Cell.x, Cell.y, isDead);

        var picture = entity.view.controller.sceneObject.GetInChildren<ObjectPicture>()!.body;
        var size = entity.gridElement.size;
        var middle = Meadow.Grid.Presenter.GetWorldPosition(Cell) + (Vector2)(size - Vector2Int.One) * EntityService.TileSize / 2;
        Assert.True(Vector2.Distance(middle, picture.Transform.Position) < 0.01f);
        Assert.Equal(isDead, picture.Look != Look.Normal);
    }

    [Fact]
    public void A_body_moves_its_view()
    {
        Templates.Register("Leaf", static root =>
        {
            root.Add<CameraController>();
            root.Add<PhysicsBody>();
        });
        var leaf = Meadow.Context.CreateEntity();
        leaf.AddPosition(Vector3.Zero);
        leaf.AddPrefab("Leaf");
        meadow.Game.Run(0.1f);
        leaf.view.controller.sceneObject.SetActive(true);

        leaf.physics.body.MovePosition(new Vector2(1, 1));
        leaf.physics.body.velocity = new Vector2(2, 0);
        meadow.Game.Run(0.5f);

        Assert.Equal(2, leaf.view.controller.position.x, 0.05f);
    }

    [Fact]
    public void A_reused_view_looks_like_a_new_one()
    {
        const string id = "berries_4";
        var fresh = meadow.Put(id, Cell.x, Cell.y);
        meadow.Game.Run(1);
        var expected = Appearance(fresh.view.controller.sceneObject);
        End(fresh);

        // Leaves in the middle of everything that an object can go through.
        var former = meadow.Put("firewood_6", Cell.x, Cell.y, isDead: true);
        former.AddRotation(30);
        former.ReplaceScale(Vector3.One * 0.4f);
        former.ReplaceHint("Hello", 0, 9);
        former.AddHighlight(HighlightType.Normal);
        former.isMergeHint = true;
        former.AddGenerator(null, null, [1], 0, 0);
        former.isPossibleSwap = true;
        former.AddPossibleMerge(former);
        former.isCampDrop = true;
        former.isTapped = true;
        former.AddDragging(Vector2.Zero);
        meadow.Game.Run(0.12f);
        var view = former.view.controller.sceneObject;
        Assert.NotEqual(expected, Appearance(view));
        End(former);

        while (SceneObjectPool.Instance.GetObject("Prefabs/Objects/BaseCampObject") != view)
            continue; // the views of the camp wait in the pool too
        SceneObjectPool.Instance.PoolObject(view);
        var next = meadow.Put(id, Cell.x, Cell.y);
        meadow.Game.Run(1);
        Assert.Same(view, next.view.controller.sceneObject);
        Assert.Equal(expected, Appearance(view));
    }

    [Fact]
    public void Whatever_a_view_does_ends_with_it()
    {
        var twig = meadow.Put("firewood_1", Cell.x, Cell.y);
        var routine = twig.view.controller.sceneObject.GetInChildren<MergeHintController>()!.StartRoutine(Wait());
        End(twig);
        Assert.False(routine.IsRunning);

        static IEnumerator<Wait?> Wait()
        {
            while (true)
                yield return null;
        }
    }

    /// <summary>Half of the thing is still in sight.</summary>
    [Theory]
    [InlineData(0, 0.5f)]
    [InlineData(0.5f, 1)]
    public void What_is_said_at_the_edge_of_the_board_can_be_read(float x, float y)
    {
        var twig = meadow.Put("firewood_1", Cell.x, Cell.y);
        MoveTo(new Vector2(x * Screen.Width, y * (Screen.Height - Rail.Height)), twig);
        twig.AddHint("Good morning", 0, 9);
        meadow.Game.Run(1);
        var bubble = twig.view.controller.sceneObject.Need<HintViewController>().frame;
        var size = bubble.SizeDelta / Sprite.PixelsPerUnit;
        var seen = Meadow.Camera.FreeView(Rail.Height);
        Assert.True(seen.X < bubble.Position.x - size.x / 2 && bubble.Position.y + size.y < seen.YMax);
    }

    [Theory]
    [InlineData("firewood_6", true)]
    [InlineData("gold_bag", false)]
    public void Only_the_last_of_a_chain_wears_a_crown(string id, bool isLast)
    {
        var thing = meadow.Put(id, Cell.x, Cell.y);
        thing.AddHighlight(HighlightType.Interactable);
        meadow.Game.Step();
        Assert.Equal(isLast, thing.view.controller.sceneObject.Need<HighlightViewController>().crown.ActiveInHierarchy);
    }

    /// <summary>The next thing would seem to say it.</summary>
    [Fact]
    public void Whoever_is_beside_the_window_or_behind_the_shelf_says_nothing()
    {
        var twig = meadow.Put("firewood_1", Cell.x, Cell.y);
        twig.AddHint("Good morning", 0, 9);
        var bubble = twig.view.controller.sceneObject.Need<HintViewController>().frame.SceneObject;
        var middle = Screen.Size / 2;
        foreach (var (place, isHeard) in (ReadOnlySpan<(Vector2, bool)>)[(middle with { x = -60 }, false), (middle with { y = Shelf.Height - 60 }, false), (middle, true)])
        {
            MoveTo(place, twig);
            meadow.Game.Step();
            Assert.Equal(isHeard, bubble.ActiveInHierarchy);
        }
    }

    /// <summary>On the next thing it would seem to be that one's.</summary>
    [Fact]
    public void The_time_of_a_chest_half_out_of_sight_stays_on_it()
    {
        var chest = meadow.Put("chest_1", Cell.x, Cell.y);
        Meadow.Camera.ReplacePosition(Meadow.Camera.position.value with { x = chest.position.value.x + WorldCamera.Main!.View.Width / 2 });
        chest.isUnlockChestCmd = true;
        meadow.Game.Run(1);
        var view = chest.view.controller.sceneObject;
        Assert.True(view.Need<HintViewController>().IsShowing);
        Assert.Equal(view.Transform.Position.x, view.Need<HintViewController>().frame.Position.x);
    }

    [Fact]
    public void A_few_words_leave_the_thing_behind_in_sight()
    {
        var twig = meadow.Put("firewood_1", Cell.x, Cell.y);
        twig.AddHint("Tap me!", 0, 9);
        meadow.Game.Run(1);
        var frame = twig.view.controller.sceneObject.Need<HintViewController>().frame;
        Assert.True(frame.Position.y + frame.SizeDelta.y / Sprite.PixelsPerUnit <= twig.position.value.y + EntityService.TileSize / 2);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Words_do_not_lie_over_the_price_of_the_mist_above(int aside)
    {
        var tree = meadow.Put("tree_3", Cell.x, Cell.y);
        Meadow.Grid.Get(EntityGrid.TILES, Cell + new Vector2Int(aside, 1), out var tile);
        tile!.AddLockedTile(1, 0, "firewood_2");
        tile.AddFogClearRequirement("gold", 30);
        tile.isUnlockable = true;
        meadow.Game.Run(3); // until it has grown
        tree.AddHint("Grow with me!", 0, 9);
        meadow.Game.Run(1);
        var frame = tree.view.controller.sceneObject.Need<HintViewController>().frame;
        var price = tile.view.controller.sceneObject.Need<TileViewController>().tapToBuyText.SceneObject.Parent!.Rect;
        Assert.True(frame.Position.y + frame.SizeDelta.y / Sprite.PixelsPerUnit <= price.Position.y - price.SizeDelta.y / 2 / Sprite.PixelsPerUnit);
    }

    [Fact]
    public void What_an_object_begins_to_say_in_the_hand_is_read_when_it_stands_again()
    {
        var twig = meadow.Put("firewood_1", Cell.x, Cell.y);
        var speech = twig.view.controller.sceneObject.Need<HintViewController>();
        twig.AddHint("Good morning", 0, 9);
        meadow.Game.Step();
        twig.AddDragging(Vector2.Zero);
        meadow.Game.Step();
        twig.ReplaceHint("Put me down", 0, 9);
        meadow.Game.Step();
        Assert.False(speech.IsShowing);

        twig.RemoveDragging();
        meadow.Game.Step();

        Assert.True(speech.IsShowing);
        Assert.Equal("Put me down", speech.hintText.Text);
    }

    [Theory]
    [InlineData(true, true, true, "icon-tick")]
    [InlineData(false, true, true, "mark-order")]
    [InlineData(false, false, true, "mark-fire")]
    [InlineData(false, false, false, null)]
    public void The_mark_of_a_thing_tells_who_wants_it_most(bool isVillager, bool isOrder, bool isFire, string? picture)
    {
        var twig = meadow.Put("firewood_1", Cell.x, Cell.y);
        List<QuestEntity> quests = [];
        foreach (var isWanted in (ReadOnlySpan<bool>)[isOrder, isVillager])
        {
            if (isWanted)
                quests.Add(GameDriver.Contexts.quest.CreateEntity());
        }
        if (isVillager)
            quests[^1].AddCampQuest(true);
        if (quests.Count > 0)
            twig.AddCanBeUsedForQuest(quests);
        if (isFire)
            twig.AddCanBeUsedForGenerator([twig]);
        meadow.Game.Step();

        var mark = twig.view.controller.sceneObject.GetInChildren<GeneratorRequirementTickViewController>()?.SceneObject.Need<SpriteRenderer>().Sprite;
        Assert.Equal(picture == null ? null : Kit.UiSprite(picture), mark);
    }

    [Fact]
    public void The_mark_changes_when_another_wants_the_thing()
    {
        using var field = new Meadow(3, 1);
        var twig = field.Put("firewood_1", 0, 0);
        StoryFixture.Order("a board", ("firewood_1", 1));
        field.Game.Run(0.3f);
        Assert.Equal(Kit.UiSprite("mark-order"), Mark());
        StoryFixture.Task(null, ("firewood_1", 1));
        field.Game.Run(0.3f);
        Assert.Equal(Kit.UiSprite("icon-tick"), Mark());
        Array.ForEach(GameDriver.Contexts.quest.GetGroup(QuestMatcher.CampQuest).GetEntities(), static task => task.Destroy());
        field.Game.Step();
        Assert.Equal(Kit.UiSprite("mark-order"), Mark());

        Sprite? Mark() => twig.view.controller.sceneObject.GetInChildren<GeneratorRequirementTickViewController>()?.SceneObject.Need<SpriteRenderer>().Sprite;
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void The_mark_hops_while_a_merge_would_take_what_a_villager_waits_for(int count, bool hops)
    {
        using var field = new Meadow(3, 1);
        StoryFixture.Task(null, ("firewood_1", 1));
        var twigs = Enumerable.Range(0, count).Select(x => field.Put("firewood_1", x, 0)).ToArray();
        field.Game.Run(0.3f);
        field.Game.Host.Touch(0, Meadow.Point(0, 0));
        field.Game.Step();
        for (var x = 0.1f; x <= 1; x += 0.1f)
        {
            field.Game.Host.Move(0, Meadow.Point(x, 0));
            field.Game.Step();
        }
        var mark = twigs[1].view.controller.sceneObject.GetInChildren<GeneratorRequirementTickViewController>()!;
        var largest = 0f;
        for (var i = 0; i < 60; i++)
        {
            field.Game.Step();
            largest = MathF.Max(largest, mark.Transform.LocalScale.x);
        }
        Assert.True(twigs[1].hasPossibleMerge);
        Assert.Equal(hops, largest > 1.5f);
    }

    [Fact]
    public void What_waits_in_a_generator_is_still_seen_after_a_rest_in_the_storage()
    {
        var hut = meadow.Put("home_3", Cell.x, Cell.y);
        hut.generator.actionStorage.Add(1);
        hut.isDestroyView = true;
        meadow.Game.Step();
        hut.AddCampObjectBasePrefab();
        meadow.Game.Step();
        var view = hut.view.controller.sceneObject.GetInChildren<GeneratorViewController>()!;
        Assert.True(Swells());

        hut.generator.actionStorage.Clear();
        hut.ReplaceGenerator();
        meadow.Game.Step();
        Assert.False(Swells());

        bool Swells()
        {
            meadow.Game.Run(0.1f);
            return view.Transform.LocalScale.x > 1;
        }
    }

    [Fact]
    public void A_missing_picture_hides_no_other_object()
    {
        ConfigManager.GetConfigEntity("berries_1")!.ReplacePrefab("Prefabs/Objects/nowhere");
        GameServices.Entity.CreateCampObject("berries_1", Cell, isDead: false);
        var other = meadow.Put("firewood_1", 1, 1);

        var picture = other.view.controller.sceneObject.GetInChildren<ObjectPicture>()!;
        Assert.Equal((Vector3)Meadow.Grid.Presenter.GetWorldPosition(new Vector2Int(1, 1)), picture.body.Transform.Position);
        Assert.Contains(meadow.Game.Faults, static fault => fault.Text.Contains("Prefabs/Objects/nowhere", StringComparison.Ordinal));
    }

    [Fact]
    public void A_misty_cell_tells_its_land_its_price_and_the_question()
    {
        var last = GameDriver.Contexts.player.GetLastUnlockedFogIndex(Meadow.Context.stage.id);
        var tile = Tile();
        tile.AddLockedTile(last + 4, 0, null);
        Assert.Equal("", Sign());

        tile.ReplaceLockedTile(last + 3, 0, null);
        tile.isConfirmFogClear = true; // any news
        tile.isConfirmFogClear = false;
        Assert.Equal($"{last + 3}", Sign());

        tile.AddFogClearRequirement("gold", 40);
        tile.isUnlockable = true;
        Assert.EndsWith("40", Sign());
        tile.isConfirmFogClear = true;
        Assert.Equal("Tap to buy", Sign());
        tile.isConfirmFogClear = false;
        Assert.EndsWith("40", Sign());

        tile.RemoveLockedTile();
        tile.isUnlockable = false;
        Assert.Equal("", Sign());
        Assert.Empty(Tile().view.controller.sceneObject.GetAllInChildren<Mist>());

        string Sign()
        {
            meadow.Game.Step();
            return string.Concat(Tile().view.controller.sceneObject.GetAllInChildren<Label>().Select(static label => label.Text));
        }
    }

    private static GameEntity Tile() =>
        Meadow.Grid.Get(EntityGrid.TILES, Cell, out var tile) ? tile : throw new InvalidOperationException("No tile");

    /// <summary>Moves the view until a thing is seen at a point of the screen.</summary>
    private void MoveTo(Vector2 point, GameEntity thing)
    {
        Meadow.Camera.ReplacePosition(Meadow.Camera.position.value + thing.position.value - (Vector3)WorldCamera.Main!.ScreenToWorld(point));
        meadow.Game.Step();
    }

    private void End(GameEntity entity)
    {
        entity.RemoveFromGrid();
        entity.isDestroyed = true;
        meadow.Game.Step();
        meadow.Game.Step();
    }

    /// <summary>All that is active below an object: where, how large, and how it is drawn.</summary>
    private static string Appearance(SceneObject view)
    {
        var text = new StringBuilder();
        Describe(view, text);
        return text.ToString();
    }

    private static void Describe(SceneObject part, StringBuilder text)
    {
        if (!part.ActiveSelf)
            return;
        text.Append(CultureInfo.InvariantCulture, $"{part.Path} {part.Layer} at {part.Transform.LocalPosition} x {part.Transform.LocalScale}, {part.Transform.Rotation}");
        foreach (var drawn in part.Behaviours.OfType<SpriteRenderer>())
            text.Append(CultureInfo.InvariantCulture, $", {drawn.Sprite!.Name} {drawn.Look} {drawn.Color} {drawn.MaskInteraction}");
        foreach (var active in part.Behaviours.Where(static behaviour => behaviour is Sorted or Collider))
            text.Append(CultureInfo.InvariantCulture, $", {active.GetType().Name} {active.Enabled}");
        text.AppendLine();
        foreach (var child in part.Children)
            Describe(child, text);
    }
}
