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
        entity.AddPosition(camera.Transform.Position + new Vector3(2, 1));
        entity.AssignUi(Path, new Vector3(0, 1));
        game.Step();
        Assert.Equal(1, Probe.Shown);
        AssertOver(new Vector3(2, 2));

        game.Host.Resize(800, 600);
        game.Step();
        AssertOver(new Vector3(2, 2));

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

        void AssertOver(Vector3 offset)
        {
            var bubble = UIManager.Instance!.ContextUIParent.SceneObject.GetInChildren<Probe>()!;
            Assert.Equal(0, Vector2.Distance(bubble.Rect.Position, camera.Transform.Position + offset), 0.01f);
        }
    }

    private sealed class Probe : ContextUIObject
    {
        public static int Shown { get; set; }

        protected override void OnShow() => Shown++;

        protected override void OnHide() => Shown--;
    }
}
