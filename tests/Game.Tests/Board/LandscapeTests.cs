using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class LandscapeTests
{
    [Fact]
    public void The_country_goes_on_wherever_the_camera_may_look()
    {
        using var host = new HeadlessHost();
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

    [Theory]
    [InlineData("camp_3", 5120, 1440)]
    [InlineData("camp_3", 5760, 1080)]
    [InlineData("lantern_night", 5760, 1080)]
    public void The_widest_window_sees_no_end_of_the_country(string stage, int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        StageGameStateSystem.ChangeStage(stage);
        game.RunUntil(() => GameDriver.Contexts.game is { hasStage: true } context && context.stage.id == stage && game.IsInCamp);
        var view = WorldCamera.Main!.View;
        var pieces = Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<SpriteRenderer>())
            .Where(static piece => piece.SortingLayer == SortingLayers.Background).Select(static piece => piece.Bounds!.Value).ToArray();
        for (var part = 0f; part <= 1; part += 0.05f)
        {
            Assert.Contains(pieces, piece => piece.Contains(view.Min + view.Size * new Vector2(0, part)));
            Assert.Contains(pieces, piece => piece.Contains(view.Min + view.Size * new Vector2(1, part)));
        }
    }
}
