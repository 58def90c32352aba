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
