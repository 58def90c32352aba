using System.Diagnostics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// The program without a window: the same frames on a hand-turned clock, with scripted fingers, and pictures of
/// what a player would see. Points are in <see cref="Screen"/> units.
/// </summary>
public sealed class HeadlessHost : IDisposable
{
    private readonly Loop loop;
    private readonly FakePlatform platform = new();
    private readonly string? ownFolder;
    private DateTime calendar = StartOfThisSecond();
    private int width;
    private int height;

    /// <param name="width">Size of the pretended window in pixels.</param>
    /// <param name="options">Without a data folder the host makes one and deletes it in the end.</param>
    public HeadlessHost(int width = 1125, int height = 2436, AppOptions? options = null)
    {
        options ??= new AppOptions("headless");
        if (options.DataPath == null)
            options = options with { DataPath = ownFolder = Directory.CreateTempSubdirectory("headless-").FullName };
        // Frames are only drawn when a picture is asked for: most tests look at the scene, not at pixels.
        loop = new Loop(options, platform, static () => { });
        RasterCache.AtOnce = true;
        Time.Calendar = () => calendar;
        RandomGenerator.Global = new RandomGenerator(1);
        Resize(width, height);
    }

    /// <summary>The addresses that the program has opened.</summary>
    public IReadOnlyList<string> OpenedUrls => platform.OpenedUrls;

    public bool HasBrowser { set => platform.HasBrowser = value; }

    /// <summary>Gives the pretended machine a gyroscope that feels so many degrees a second.</summary>
    public Vector2 Turning { set => platform.Turning.Feel(value); }

    /// <summary>The program has asked for its own end.</summary>
    public bool QuitRequested => App.QuitRequested;

    /// <summary>One frame.</summary>
    public void Step(float seconds = 1 / 60f)
    {
        calendar += TimeSpan.FromSeconds(seconds);
        loop.Step(seconds);
    }

    /// <summary>So many seconds in frames of a sixtieth.</summary>
    public void Run(float seconds)
    {
        for (var frames = (int)MathF.Ceiling(seconds * 60 - 0.001f); frames > 0; frames--)
            Step();
    }

    /// <summary>
    /// Waits for what another thread does: frames go by, but hardly any time on the program's clock. Fails after a minute
    /// of real time, for a busy machine may be slow.
    /// </summary>
    /// <param name="step">Seconds in each frame.</param>
    /// <param name="what">Named when it does not come; the condition itself, if nothing is said.</param>
    public void Await(Func<bool> condition, float step = 0.00001f, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var start = Stopwatch.GetTimestamp(); !condition(); Step(step))
        {
            if (Stopwatch.GetElapsedTime(start).TotalMinutes > 1)
                throw new TimeoutException($"Still not there after a minute: {what}");
        }
    }

    /// <summary>Puts a finger down; seen from the next frame on.</summary>
    public void Touch(int finger, Vector2 point) => Input.Post(InputEvent.Touch(finger, point));

    public void Move(int finger, Vector2 point) => Input.Post(InputEvent.Move(finger, point));

    public void Release(int finger, Vector2 point) => Input.Post(InputEvent.Release(finger, point));

    /// <summary>Moves the mouse without pressing it.</summary>
    public void Hover(Vector2 point) => Input.Post(InputEvent.Hover(point));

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

    /// <summary>Minimises the window or brings it back. A minimised one loses the focus as well.</summary>
    public void Pause(bool paused)
    {
        loop.Pause(paused);
        if (paused)
            LoseFocus();
    }

    /// <summary>Another window takes the mouse and the keys.</summary>
    public void LoseFocus() => Input.Post(InputEvent.Lost);

    /// <summary>Lets calendar time pass without any frame, as it does while the program is paused or closed.</summary>
    public void PassTime(TimeSpan time) => calendar += time;

    /// <summary>Closes the window as a player does: the scene is told and goes. Only <see cref="Dispose"/> is left to do.</summary>
    public void Quit()
    {
        loop.Quit();
        Scene.Current.Clear();
    }

    public void Resize(int width, int height)
    {
        this.width = width;
        this.height = height;
        Screen.Resize(width, height);
    }

    /// <summary>Draws the scene as it stands and saves the picture as a PNG file.</summary>
    public void Picture(string path)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        var displayList = new DisplayList().Start(width, height);
        Layout.Settle();
        loop.Draw(displayList);
        new Rasterizer().Paint(displayList, surface.Canvas, SKRectI.Create(width, height));
        using var image = surface.Snapshot();
        using var pixels = image.PeekPixels();
        // Four times as fast as the smallest file; tests save hundreds of pictures.
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))!;
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    /// <summary>
    /// Ends the program as a crash would, unless <see cref="Quit"/> came before, and puts everything static back.
    /// </summary>
    public void Dispose()
    {
        loop.Dispose();
        if (ownFolder != null)
            Directory.Delete(ownFolder, recursive: true);
    }

    /// <summary>In which part of a second a test begins must not decide whether the next frame belongs to another second.</summary>
    private static DateTime StartOfThisSecond()
    {
        var now = DateTime.UtcNow;
        return now.AddTicks(-(now.Ticks % TimeSpan.TicksPerSecond));
    }

    private sealed class FakeGyroscope : Gyroscope
    {
        private Vector2? rate;

        public override bool IsSupported => rate != null;

        public override bool IsOn { get; set; }

        public override Vector2 RotationRate => IsOn ? rate ?? Vector2.Zero : Vector2.Zero;

        public void Feel(Vector2 turning) => rate = turning;
    }

    private sealed class FakePlatform : IPlatform
    {
        public List<string> OpenedUrls { get; } = [];

        public bool HasBrowser { get; set; } = true;

        public string? Clipboard { get; private set; }

        public NetworkState Network => NetworkState.Local;

        public DeviceFacts Device { get; } = new();

        public float BatteryLevel => 1;

        public FakeGyroscope Turning { get; } = new();

        public Gyroscope Gyroscope => Turning;

        public bool SetClipboard(string text)
        {
            Clipboard = text;
            return true;
        }

        public void OpenUrl(string url, Action? onFailed)
        {
            OpenedUrls.Add(url);
            if (!HasBrowser)
                onFailed?.Invoke();
        }

        public void StartAside(IReadOnlyList<string> arguments) { }
    }
}
