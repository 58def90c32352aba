using Hollowmarch.Engine;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Draws the gallery at several window sizes. The pictures land in artifacts/gallery, to be looked at.</summary>
public sealed class GalleryTests
{
    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(540, 1170)]
    [InlineData(1280, 720)]
    public void Every_widget_is_drawn_at_every_size(int width, int height)
    {
        var complaints = new List<string>();
        void Listen(LogEntry entry) => complaints.Add(entry.Text);
        Log.Written += Listen;
        try
        {
            foreach (var page in (Action<SceneObject>[])[GalleryPages.Shop, GalleryPages.Widgets])
                Draw(page, width, height);
        }
        finally
        {
            Log.Written -= Listen;
        }
        Assert.Empty(complaints);
    }

    private static void Draw(Action<SceneObject> page, int width, int height)
    {
        using var host = new HeadlessHost(width, height);
        var screen = SceneObject.InCanvas("Screen");
        screen.Add<Canvas>();
        page(screen);
        host.Run(0.1f);
        host.Picture(GalleryFolder.File($"{page.Method.Name.ToLowerInvariant()}-{width}x{height}"));
        Assert.All(screen.GetAllInChildren<Label>(), label => Assert.True(Fits(label), $"\"{label.Text}\" does not fit"));
    }

    /// <summary>A text may be as high as its box and a little more, for letters rarely use all of their line.</summary>
    private static bool Fits(Label label) => label.TextSize.y <= label.Rect.Size.y * 1.2f + 4;
}
