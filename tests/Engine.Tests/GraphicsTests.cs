using SDL;
using Xunit;
using static SDL.SDL3;

namespace Hollowmarch.Engine.Tests;

/// <summary>Drives the drawing by OpenGL on a window that nobody sees.</summary>
public sealed unsafe class GraphicsTests : ScreenFixture
{
    private const int Side = 200;

    [Fact]
    public void The_window_keeps_what_rests_and_shows_what_changes()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        Assert.SkipUnless(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), "no off-screen windows here");
        try
        {
            var window = SDL_CreateWindow("test", Side, Side, GraphicsSurface.Prepare());
            using var surface = GraphicsSurface.TryCreate(window, acceptsPretenders: true);
            Assert.SkipWhen(surface == null, "no OpenGL here");
            Assert.Equal((false, true), (surface.Serves(100_000, Side), surface.Serves(Side, Side))); // no card has room for that
            ShowAndLook(new Painting(surface));
            ShowAndSleep(surface);
            SeeAndMove(surface);
        }
        finally
        {
            SDL_Quit();
        }
    }

    private void ShowAndLook(Painting painting)
    {
        Host.Resize(Side, Side);
        var left = Box("left", Screen.Width / 2, Screen.Height, x: -Screen.Width / 4).Add<Image>();
        var right = Box("right", Screen.Width / 2, Screen.Height, x: Screen.Width / 4).Add<Image>();
        (left.Color, right.Color) = (Color.FromHex("ff0000"), Color.FromHex("00ff00"));
        painting.Show(Loop.Current!, Side, Side);
        Assert.Equal(("ff0000", "00ff00"), (PixelAt(50), PixelAt(150)));
        right.Color = Color.FromHex("0000ff");
        painting.Show(Loop.Current!, Side, Side);
        Assert.Equal(("ff0000", "0000ff"), (PixelAt(50), PixelAt(150)));
        left.Color = right.Color = Color.Clear;
        ShowAndGlide(painting);
        ShowAndGrow(painting);
    }

    /// <summary>A view that moves takes the picture with it, and the edge that comes in is painted.</summary>
    private static void ShowAndGlide(Painting painting)
    {
        const int way = 10;
        var camera = Camp.Camera(2);
        Camp.Board(12, 3);
        for (var i = 0; i < 20; i++)
            painting.Show(Loop.Current!, Side, Side);
        var before = Row();
        camera.Transform.Position += new Vector3(way / camera.Zoom / Screen.PixelsPerUnit, 0);
        painting.Show(Loop.Current!, Side, Side);
        var after = Row();
        Assert.Equal(before[way..], after[..^way]);
        Assert.DoesNotContain("000000", after);
        Assert.True(after.Distinct().Count() > 20, "the board is not seen");

    }

    /// <summary>A growing view stretches the copies of its tiles, and no seam may open between them.</summary>
    private static void ShowAndGrow(Painting painting)
    {
        for (var column = -4; column <= 4; column++)
            Camp.Add(null, "tiles@grass-a", column, 0, SortingLayers.Objects);
        painting.Show(Loop.Current!, Side, Side);
        var darkest = Row().Min(Green);
        RasterCache.AtOnce = false;
        for (var i = 0; i < 20; i++)
        {
            WorldCamera.Main!.Size *= 0.99f;
            painting.Show(Loop.Current!, Side, Side);
            Assert.InRange(Row().Min(Green), darkest - 8, 255);
        }

        static int Green(string color) => Convert.ToInt32(color[2..4], 16);
    }

    /// <summary>What a sleeping graphics card may have lost is drawn once more, and leaves the same picture.</summary>
    private void ShowAndSleep(GraphicsSurface surface)
    {
        Box("words", Screen.Width, Screen.Height).Add<Label>(static label => (label.Text, label.FontSize) = ("HHHHHH", 500));
        new Painting(surface).Show(Loop.Current!, Side, Side);
        var before = Row();
        LosePictures();
        RasterCache.Renew(surface.Graphics);
        new Painting(surface).Show(Loop.Current!, Side, Side);
        Assert.Equal(before, Row());
    }

    /// <summary>Some drivers do so while the machine sleeps, and say nothing. Before OpenGL 4.4 there is no such command.</summary>
    private static void LosePictures()
    {
        const int rgba = 0x1908, bytes = 0x1401;
        var isTexture = (delegate* unmanaged<int, byte>)SDL_GL_GetProcAddress("glIsTexture"u8);
        var clear = (delegate* unmanaged<int, int, int, int, void*, void>)SDL_GL_GetProcAddress("glClearTexImage"u8);
        for (var texture = 1; clear != null && texture < 1000; texture++)
        {
            if (isTexture(texture) != 0)
                clear(texture, 0, rgba, bytes, null);
        }
    }

    /// <summary>What is seen leaves a page of old copies, also what is only seen again when the others have left.</summary>
    private static void SeeAndMove(GraphicsSurface surface)
    {
        RasterCache.Reset();
        RasterCache.AtOnce = true;
        var artwork = Resources.LoadSprite("tiles@grass-a").Artwork;
        CachedPicture[] copies = [.. Enumerable.Range(1, 20).Select(i => artwork.Pick(20 * i, 400, ColorEffect.Plain, stays: true, 1)!)];
        var (seen, late, old, page) = (copies[0], copies[1], copies[2], copies[0].Page);
        Assert.All(copies, copy => Assert.Same(page, copy.Page));
        for (var frame = 0; frame < 3 * 60 * 60; frame++)
        {
            seen.Use();
            if (seen.Page != page)
                late.Use();
            RasterCache.BeginFrame(surface.Graphics);
        }
        Assert.Equal((true, true, false), (seen.IsReady, late.IsReady, old.IsReady));
        Assert.Same(seen.Page, late.Page);
    }

    private static string[] Row() => [.. Enumerable.Range(0, Side).Select(PixelAt)];

    private static string PixelAt(int x)
    {
        const int rgba = 0x1908, bytes = 0x1401;
        var pixel = stackalloc byte[4];
        ((delegate* unmanaged<int, int, int, int, int, int, byte*, void>)SDL_GL_GetProcAddress("glReadPixels"u8))(x, 100, 1, 1, rgba, bytes, pixel);
        return Convert.ToHexStringLower(new ReadOnlySpan<byte>(pixel, 3));
    }
}
