using SkiaSharp;
using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class WorldTests : IDisposable
{
    private readonly HeadlessHost host = new(450, 974);

    public void Dispose() => host.Dispose();

    [Fact]
    public void Layer_then_order_then_hierarchy_decide_what_lies_on_top()
    {
        var first = Show("a");
        Show("b");
        Show("ground", SortingLayers.Ground, 99);
        Show("fog", SortingLayers.Fog, -5);
        var group = new SceneObject("group").Add<SortingGroup>(g => g.Order = 1);
        Show("g2", SortingLayers.Background, 7, group.SceneObject);
        Show("g1", SortingLayers.Background, 6, group.SceneObject);
        Show("behind", SortingLayers.Objects, -1);
        Assert.Equal("ground behind a b g1 g2 fog", Order());

        first.SceneObject.SetAsLastSibling();
        Assert.Equal("ground behind b a g1 g2 fog", Order());
        group.Enabled = false;
        Assert.Equal("g1 g2 ground behind b a fog", Order());
        first.Order = -2;
        group.SceneObject.SetActive(false);
        Assert.Equal("ground a behind b fog", Order());
    }

    [Fact]
    public void Overlap_finds_shapes_by_layer_with_the_topmost_first()
    {
        var low = Solid("low");
        var high = Solid("high", order: 2);
        var middle = Solid("middle", order: 1);
        middle.SceneObject.Layer = "Other";
        low.SceneObject.Transform.Rotation = 45;
        var found = new List<Collider>();

        Assert.Equal(3, Overlap.Circle(Vector2.Zero, 0, null, found));
        Assert.Equal([high, middle, low], found);
        Assert.Equal(1, Overlap.Circle(Vector2.Zero, 0, null, found, limit: 1));
        Assert.Equal([high], found);
        Overlap.Circle(Vector2.Zero, 0, ["Other"], found);
        Assert.Equal([middle], found);
        high.Enabled = false;
        Overlap.Circle(new Vector2(0.65f, 0), 0, ["Default"], found);
        Assert.Equal([low], found); // only the turned box reaches that far
        Overlap.Circle(new Vector2(0.6f, 0.6f), 0, ["Default"], found);
        Assert.Empty(found);
        Overlap.Circle(new Vector2(0.6f, 0.6f), 0.5f, ["Default"], found);
        Assert.Equal([low], found);
    }

    [Theory]
    [InlineData(0, 0, "near far")]
    [InlineData(0.8f, 0, "")]
    [InlineData(0.8f, 0.4f, "near far")]
    [InlineData(-0.52f, 0, "")]
    public void A_way_meets_the_nearest_shape_first(float height, float radius, string expected)
    {
        Solid("far").SceneObject.Transform.Position = new Vector3(4, 0);
        Solid("near").SceneObject.Transform.Position = new Vector3(2, 0);
        var found = new List<Collider>();

        Overlap.Way(new Vector2(0, height), new Vector2(6, height), radius, null, found);

        Assert.Equal(expected, string.Join(' ', found.Select(static collider => collider.SceneObject.Name)));
    }

    /// <summary>Half transparent tiles show both a gap and an overlap of a single pixel.</summary>
    [Theory]
    [InlineData(450, 974, 4, 0.123)]
    [InlineData(333, 777, 3, 0)]
    [InlineData(1280, 719, 4, 0.5)]
    [InlineData(594, 1288, 3, 0)]
    public void Tiles_join_without_gap_or_overlap_at_any_window_size(int width, int height, float size, float place)
    {
        host.Resize(width, height);
        Camp.Camera(size).Transform.Position = new Vector3(place, place);
        for (var i = 0; i < 400; i++)
        {
            var tile = Camp.Add(null, "tiles@grass-a", i % 20 - 10, i / 20 - 10, SortingLayers.Tiles);
            (tile.Alpha, tile.Look) = (0.5f, Look.White);
        }
        using var picture = Draw(width, height);
        var colors = new HashSet<SKColor>();
        foreach (var pixel in picture.Pixels)
            colors.Add(pixel);
        Assert.Single(colors);
    }

    /// <summary>A window draws copies aside, so a stand-in of another size may be seen first.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_resting_picture_is_as_sharp_as_its_lines(bool atOnce)
    {
        RasterCache.AtOnce = atOnce;
        Camp.Camera(974 / 2f / 80);
        var tile = Camp.Add(null, "tiles@grass-a", 0, 0, SortingLayers.Tiles);
        tile.Look = Look.Grey;
        using var texture = OffscreenPicture.Draw(tile.SceneObject, new Rect(-0.625f, -0.625f, 1.25f, 1.25f), 100, 100);
        using var lines = SKBitmap.FromImage(texture.Image);
        using var seen = new SKBitmap(100, 100);
        if (atOnce)
            Assert.True(IsSharp());
        else
            host.Await(IsSharp);

        bool IsSharp()
        {
            using var picture = Draw(450, 974);
            picture.ExtractSubset(seen, SKRectI.Create(175, 437, 100, 100));
            return lines.Pixels.SequenceEqual(seen.Pixels);
        }
    }

    [Fact]
    public void What_never_rests_gets_few_copies_and_is_still_no_blur()
    {
        var artwork = Resources.LoadSprite("tiles@grass-a").Artwork;
        var copies = new HashSet<CachedPicture>();
        for (var size = 40; size < 400; size++)
        {
            var copy = artwork.Pick(size, size, ColorEffect.Plain, stays: false, 40 / artwork.Size.x)!;
            Assert.True(copy.Width * 1.5f >= size, $"{copy.Width} pixels are shown as {size}");
            copies.Add(copy);
        }
        Assert.InRange(copies.Count, 2, 7);
    }

    /// <summary>Without its ground shadow a thing is a drawing of its own, of which there is no copy yet.</summary>
    [Fact]
    public void What_is_lifted_for_the_first_time_does_not_blink()
    {
        var thing = Resources.LoadSprite("objects@gem_1");
        var standing = thing.Artwork.Pick(60, 60, ColorEffect.Plain, stays: true, 1);
        RasterCache.AtOnce = false;
        Assert.Same(standing, thing.Icon.Artwork.Pick(60, 60, ColorEffect.Plain, stays: false, 1));
    }

    [Fact]
    public void Copies_that_nobody_sees_for_minutes_are_forgotten()
    {
        var artwork = Resources.LoadSprite("tiles@grass-a").Artwork;
        var (seen, unseen) = (Copy(40), Copy(60));
        for (var frame = 0; frame < 5 * 60 * 60; frame++)
        {
            seen.Use();
            RasterCache.BeginFrame(null);
        }
        Assert.Same(seen, Copy(40));
        Assert.False(unseen.IsReady);
        Assert.True(Copy(60).IsReady);

        CachedPicture Copy(int size) => artwork.Pick(size, size, ColorEffect.Plain, stays: true, 1)!;
    }

    [Fact]
    public void A_missing_picture_is_seen_and_logged_once()
    {
        using var log = new LogCatcher();
        Camp.Camera(1);
        Camp.Add(null, "objects@nothing", 0, 0, SortingLayers.Objects);
        Camp.Add(null, "objects@nothing", 0, 0, SortingLayers.Objects);
        Camp.Add(null, "../../README", 9, 0, SortingLayers.Objects);
        using var picture = Draw(450, 974);
        Assert.Equal(2, log.Entries.Count);
        Assert.Contains("objects@nothing", log.Entries[0].Text);
        Assert.NotEqual(SKColors.Black, picture.GetPixel(225, 450));
    }

    [Fact]
    public void A_resting_world_is_drawn_without_allocating()
    {
        Camp.Camera();
        Camp.Board(7, 9);
        using var surface = new MemorySurface(450, 974);
        var painting = new Painting(surface);
        PaintASecond(); // what is called for the first time is bound to its library then
        var before = GC.GetAllocatedBytesForCurrentThread();
        PaintASecond();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        // Once in that time the copies are cleared up.
        void PaintASecond()
        {
            for (var i = 0; i < App.UsualFrameRate; i++)
                painting.Show(Loop.Current!, 450, 974);
        }
    }

    [Fact]
    public void Masks_cut_and_off_screen_pictures_show_one_object_alone()
    {
        Camp.Camera(2);
        var inside = Camp.Add(null, "tiles@grass-a", -0.5f, 0, SortingLayers.Tiles);
        var outside = Camp.Add(null, "tiles@grass-a", 0.5f, 0, SortingLayers.Tiles);
        inside.MaskInteraction = MaskInteraction.VisibleInsideMask;
        outside.MaskInteraction = MaskInteraction.VisibleOutsideMask;
        new SceneObject("Mask").Add<SpriteMask>(mask => (mask.Sprite, mask.Size) = (inside.Sprite, new Vector2(1, 1)));
        using (var picture = Draw(450, 974))
        {
            Assert.NotEqual(SKColors.Black, picture.GetPixel(225 - 40, 487));
            Assert.Equal(SKColors.Black, picture.GetPixel(225 - 140, 487));
            Assert.Equal(SKColors.Black, picture.GetPixel(225 + 40, 487));
            Assert.NotEqual(SKColors.Black, picture.GetPixel(225 + 140, 487));
        }

        using var texture = OffscreenPicture.Draw(outside.SceneObject, new Rect(-1, -1, 2, 2), 20, 20);
        using var alone = SKBitmap.FromImage(texture.Image);
        Assert.Equal(0, alone.GetPixel(2, 10).Alpha);
        Assert.Equal(255, alone.GetPixel(17, 10).Alpha);
    }

    private static SpriteRenderer Show(string name, string layer = SortingLayers.Objects, int order = 0, SceneObject? parent = null) =>
        new SceneObject(name, parent).Add<SpriteRenderer>(renderer => (renderer.SortingLayer, renderer.Order) = (layer, order));

    private static string Order() =>
        string.Join(' ', Scene.Current.DrawOrder.Renderers.ToArray().Select(static renderer => renderer.SceneObject.Name));

    private static Collider Solid(string name, int order = 0) => Show(name, order: order).SceneObject.Add<Collider>();

    private SKBitmap Draw(int width, int height)
    {
        host.Step();
        using var surface = new MemorySurface(width, height);
        new Painting(surface).Show(Loop.Current!, width, height);
        return surface.Picture.Copy();
    }
}
