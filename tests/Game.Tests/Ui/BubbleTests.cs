using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class BubbleTests
{
    private const string Path = "Prefabs/ContextUI/Probe";

    [Fact]
    public void A_bubble_follows_its_object_and_leaves_nothing_behind()
    {
        using var game = new GameDriver();
        Templates.Register(Path, static bubble => bubble.Add<Probe>(), inCanvas: true);
        Probe.Shown = 0;
        var (camera, entity) = (WorldCamera.Main!, GameDriver.Contexts.game.CreateEntity());
        var place = camera.Transform.Position + new Vector3(2, 1);
        entity.AddPosition(place);
        entity.AssignUi(Path, new Vector3(0, 1));
        game.Step();
        Assert.Equal(1, Probe.Shown);
        AssertOver(place + new Vector3(0, 1));

        game.Host.Resize(800, 600);
        game.Step();
        AssertOver(place + new Vector3(0, 1));

        entity.ReplacePosition(camera.Transform.Position + new Vector3(200, 0));
        game.Step();
        Assert.Equal(0, Probe.Shown);

        entity.ReplacePosition(camera.Transform.Position);
        game.Step();
        Assert.Equal(1, Probe.Shown);
        entity.DeassignUi(Path);
        game.Step();
        Assert.Equal(0, Probe.Shown);

        entity.AssignUi(Path);
        game.Step();
        entity.isDestroyed = true;
        game.Step();
        Assert.Equal(0, Probe.Shown);
        Assert.Empty(game.Faults);

        void AssertOver(Vector3 point)
        {
            var bubble = UIManager.Instance!.ContextUIParent.SceneObject.GetInChildren<Probe>()!;
            Assert.Equal(0, Vector2.Distance(bubble.Rect.Position, point), 0.01f);
        }
    }

    /// <summary>Also while they breathe.</summary>
    [Fact]
    public void The_signs_of_a_thing_stay_in_its_cell()
    {
        using var meadow = new Meadow(7, 3);
        var things = new[] { "tree_3", "tree_3", "campfire_1", "tea_chest", "bubble_1" }.Select((id, x) => meadow.Put(id, x, 1)).ToArray();
        for (var find = 0; find < 4; find++)
        {
            meadow.Tap(1, 1);
            meadow.Game.Run(0.5f);
        }
        things[3].isUnlockChestCmd = true;
        things[4].AddDuplicateObject("firewood_2", 30, "gem");
        meadow.Game.Run(1);

        Assert.Equal(0, things[1].tapCounter.currentTapCharge);
        Assert.True(things[3].hasChestTimer);
        foreach (var thing in things)
        {
            var cell = thing.gridElement.AreaInWorld();
            var signs = thing.contextUI.objects.Select(static bubble => bubble.obj!.SceneObject)
                .Concat(thing.hasChestTimer ? [thing.view.controller.sceneObject.GetInChildren<HintViewController>()!.frame.SceneObject] : []);
            foreach (var picture in signs.SelectMany(static sign => sign.GetAllInChildren<Image>())
                .Where(static picture => picture.Sprite != Kit.UiSprite("glow-soft")))
            {
                var area = Rect.FromMinMax(OnBoard(picture.Rect.Rect.Min), OnBoard(picture.Rect.Rect.Max));
                Assert.True(cell.Union(area) == cell, $"{thing.id.value}: {picture.SceneObject.Name} {area} leaves {cell}");

                Vector2 OnBoard(Vector2 corner) => WorldCamera.Main!.ScreenToWorld(picture.Rect.LocalToScreen(corner));
            }
        }
    }

    [Fact]
    public void A_bubble_that_cannot_be_shown_costs_only_itself()
    {
        using var game = new GameDriver();
        Templates.Register(Path, static bubble => bubble.Add<Probe>(), inCanvas: true);
        Probe.Shown = 0;
        var entity = GameDriver.Contexts.game.CreateEntity();
        entity.AddPosition(WorldCamera.Main!.Transform.Position);
        entity.AssignUi(Path);
        entity.AssignUi("Prefabs/ContextUI/Nowhere");
        entity.AssignUi(GeneratorContextUI.Path); // this is no generator

        game.Run(0.1f);

        Assert.Equal(1, Probe.Shown);
        Assert.Equal([Path], entity.contextUI.objects.Select(static bubble => bubble.id));
        Assert.Contains(game.Faults, static fault => fault.Text.Contains("Nowhere", StringComparison.Ordinal));
        Assert.InRange(game.Faults.Count(), 2, 4);
    }

    [Fact]
    public void A_record_can_give_its_objects_a_name_plate_that_sells_them()
    {
        using var meadow = new Meadow(3, 3);
        ConfigManager.GetConfigEntity("firewood_1")!.AddContextUIConfig([DefaultSelectedContextUI.Path]);
        meadow.Put("firewood_1", 1, 1);
        meadow.Tap(1, 1);

        var plate = UIManager.Instance!.ContextUIParent.SceneObject.GetInChildren<DefaultSelectedContextUI>()!;
        Assert.Equal("Twig", plate.nameText.Text);
        plate.sellButton.Click();
        meadow.Game.Step();
        Assert.True(Meadow.Context.hasSoldObject);
    }

    private sealed class Probe : ContextUIObject
    {
        public static int Shown { get; set; }

        protected override void OnShow() => Shown++;

        protected override void OnHide() => Shown--;
    }
}
