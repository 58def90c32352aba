using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class LandscapeTests : IDisposable
{
    private readonly HeadlessHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_country_goes_on_wherever_the_camera_may_look()
    {
        Landscape.Register();
        var content = new Content(new ContentFiles());
        RecordFiles.Load(content);
        foreach (var stage in content.With("StageConfig"))
        {
            var scene = Templates.Load($"Scenes/{stage.Text("StageConfig.backgroundScene")}")!.Instantiate();
            var covered = scene.GetAllInChildren<SpriteRenderer>().Select(piece => piece.Bounds!.Value).ToArray();
            var (width, height) = (stage.Number("StageConfig.cameraSize.x"), stage.Number("StageConfig.cameraSize.y"));
            var open = from x in Enumerable.Range(0, 41)
                       from y in Enumerable.Range(0, 41)
                       let point = new Vector2(
                           (float)(stage.Number("StageConfig.cameraCenter.x") + (x / 40.0 - 0.5) * width),
                           (float)(stage.Number("StageConfig.cameraCenter.y") + (y / 40.0 - 0.5) * height))
                       where !covered.Any(piece => piece.Contains(point))
                       select point;
            Assert.Empty(open);
        }
    }
}
