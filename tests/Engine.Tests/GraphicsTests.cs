using SDL;
using Xunit;
using static SDL.SDL3;

namespace Hollowmarch.Engine.Tests;

/// <summary>Drives the drawing by OpenGL on a window that nobody sees.</summary>
public sealed unsafe class GraphicsTests : ScreenFixture
{
    private const int Side = 200;

    [Fact]
    public void TheWindowKeepsWhatRestsAndShowsWhatChanges()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        Assert.SkipUnless(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), "no off-screen windows here");
        try
        {
            var window = SDL_CreateWindow("test", Side, Side, GraphicsSurface.Prepare());
            using var surface = GraphicsSurface.TryCreate(window, acceptsPretenders: true);
            Assert.SkipWhen(surface == null, "no OpenGL here");
            ShowAndLook(new Painting(surface));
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
    }

    private static string PixelAt(int x)
    {
        const int rgba = 0x1908, bytes = 0x1401;
        var pixel = stackalloc byte[4];
        ((delegate* unmanaged<int, int, int, int, int, int, byte*, void>)SDL_GL_GetProcAddress("glReadPixels"u8))(x, 100, 1, 1, rgba, bytes, pixel);
        return Convert.ToHexStringLower(new ReadOnlySpan<byte>(pixel, 3));
    }
}
