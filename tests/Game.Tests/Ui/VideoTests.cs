using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class VideoTests
{
    [Fact]
    public void A_video_plays_on_and_its_picture_goes_when_the_player_has_seen_enough()
    {
        // One pixel, red and then blue, a tenth of a second each.
        var film = Convert.FromHexString("47494638396101000100800000FF00000000FF"
            + "21F904000A0000002C0000000001000100000202440100" + "21F904000A0000002C00000000010001000002024C01003B");
        var folder = Directory.CreateTempSubdirectory("film-");
        try
        {
            File.WriteAllBytes(Path.Combine(folder.FullName, "film.gif"), film);
            using var cinema = new HeadlessHost(options: new AppOptions("film") { ContentPath = folder.FullName });
            var screen = SceneObject.InCanvas("Screen").Add<Picture>();
            var video = screen.SceneObject.Add<VideoPlayer>(video => (video.Path, video.Target) = ("film", screen));
            var okay = SceneObject.InCanvas("Okay").Add<Button>();
            screen.SceneObject.Add<VideoTextureResetter>(resetter => (resetter._videoPlayer, resetter._okayButton) = (video, okay));

            cinema.Step();
            Assert.Equal([255, 0, 0, 255], screen.Texture!.ToPixels());
            cinema.Run(0.12f);
            Assert.Equal([0, 0, 255, 255], screen.Texture!.ToPixels());
            cinema.Run(0.1f);
            Assert.Equal([255, 0, 0, 255], screen.Texture!.ToPixels());
            video.Enabled = false;
            okay.Click();
            Assert.Null(screen.Texture);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
