using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// Runs the frames. Their order is fixed, and much relies on it: input reaches the game before any of its systems
/// runs, and nothing is drawn that has not been laid out.
/// </summary>
public sealed class Loop : IDisposable
{
    private readonly Action draw;
    private readonly List<IFrameLayer> layers = [];
    private readonly DrawContext context = new();
    private string lastDrawingError = "";

    /// <param name="draw">Shows the frame; calls <see cref="Draw"/> with its canvas when there is something to draw on.</param>
    internal Loop(AppOptions options, IPlatform platform, Action draw)
    {
        this.draw = draw;
        Current = this;
        App.Start(options, platform);
        Add(new WorldPainter());
        Add(new ScreenPainter());
        Input.ScreenTest = ScreenRay.Hits;
    }

    /// <summary>The loop of the running program.</summary>
    public static Loop? Current { get; private set; }

    /// <summary>Adds a part of the picture.</summary>
    public void Add(IFrameLayer layer)
    {
        var place = layers.FindIndex(other => other.Order > layer.Order);
        layers.Insert(place < 0 ? layers.Count : place, layer);
    }

    /// <summary>One frame, so many seconds after the last one. A paused program has no frames.</summary>
    public void Step(float seconds)
    {
        if (App.IsPaused)
            return;
        var scene = Scene.Current;
        Time.Advance(seconds);
        MainThread.RunPosted();
        Input.BeginFrame();
        Pointers.Deliver();
        Input.Announce();
        scene.Behaviours.Frame();
        scene.Routines.Step(afterDrawing: false);
        Tweens.Step();
        scene.Behaviours.LateFrame();
        Layout.Settle();
        draw();
        scene.Routines.Step(afterDrawing: true);
        scene.RemoveDestroyed();
        Mixer.Step(seconds);
    }

    /// <summary>The window is minimised or back again. Nobody hears the same news twice.</summary>
    public void Pause(bool paused)
    {
        if (App.IsPaused == paused)
            return;
        App.IsPaused = paused;
        if (paused)
            Input.Post(InputEvent.Lost);
        Scene.Current.Pause(paused);
        Preferences.Save();
    }

    /// <summary>Closes the program: pause, then quit, then every object goes.</summary>
    public void Quit()
    {
        Pause(true);
        Scene.Current.Quit();
        Scene.Current.Clear();
        Preferences.Save();
    }

    internal void Draw(SKCanvas canvas, int width, int height, GRContext? graphics = null)
    {
        context.Set(canvas, width, height, graphics);
        canvas.Clear(SKColors.Black);
        foreach (var layer in layers)
        {
            var saved = canvas.Save();
            try
            {
                layer.Draw(context);
            }
            catch (Exception exception)
            {
                Report(exception, layer);
            }
            canvas.RestoreToCount(saved);
        }
    }

    /// <summary>Lets everything go and puts all that is static back to its beginning.</summary>
    public void Dispose()
    {
        Scene.Current.Clear();
        Scene.Current = new Scene();
        Tweens.Reset();
        PrintRoom.Reset();
        Sprite.Reset();
        Mixer.Reset();
        Templates.Reset();
        Preferences.Reset();
        Time.Reset();
        Input.Reset();
        Pointers.Reset();
        MainThread.Reset();
        App.Reset();
        Current = null;
    }

    /// <summary>A picture that fails would fail sixty times a second; saying it once is enough.</summary>
    private void Report(Exception exception, IFrameLayer layer)
    {
        if (exception.Message == lastDrawingError)
            return;
        lastDrawingError = exception.Message;
        Log.Exception(exception, $"drawing {layer.GetType().Name}");
    }
}
