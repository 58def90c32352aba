using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// The program without a window: the same frames on a hand-turned clock, with scripted fingers, and pictures of
/// what a player would see. Points are in <see cref="Screen"/> units.
/// </summary>
public sealed class HeadlessHost : IDisposable
{
    private readonly Loop loop;
    private int width;
    private int height;

    /// <param name="width">Size of the pretended window in pixels.</param>
    public HeadlessHost(int width = 1125, int height = 2436)
    {
        // Frames are only drawn when a picture is asked for: most tests look at the scene, not at pixels.
        loop = new Loop(static () => { });
        Resize(width, height);
    }

    /// <summary>One frame.</summary>
    public void Step(float seconds = 1 / 60f) => loop.Step(seconds);

    /// <summary>So many seconds in frames of a sixtieth.</summary>
    public void Run(float seconds)
    {
        for (var frames = (int)MathF.Ceiling(seconds * 60 - 0.001f); frames > 0; frames--)
            Step();
    }

    /// <summary>Puts a finger down; seen from the next frame on.</summary>
    public void Touch(int finger, Vector2 point) => Input.Post(InputEvent.Touch(finger, point));

    public void Move(int finger, Vector2 point) => Input.Post(InputEvent.Move(finger, point));

    public void Release(int finger, Vector2 point) => Input.Post(InputEvent.Release(finger, point));

    /// <summary>A short tap; the two frames that it takes are run.</summary>
    public void Click(Vector2 point)
    {
        Touch(0, point);
        Step();
        Release(0, point);
        Step();
    }

    /// <summary>Presses a key and lets it go in the next frame; both frames are run.</summary>
    public void Key(Key key)
    {
        Input.Post(InputEvent.KeyDown(key));
        Step();
        Input.Post(InputEvent.KeyUp(key));
        Step();
    }

    public void Text(string text) => Input.Post(InputEvent.Typed(text));

    public void Wheel(float notches) => Input.Post(InputEvent.Wheel(notches));

    public void Resize(int width, int height)
    {
        (this.width, this.height) = (width, height);
        Screen.Resize(width, height);
    }

    /// <summary>Draws the scene as it stands and saves the picture as a PNG file.</summary>
    public void Picture(string path)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        Layout.Settle();
        loop.Draw(surface.Canvas, width, height);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    public void Dispose() => loop.Dispose();
}
