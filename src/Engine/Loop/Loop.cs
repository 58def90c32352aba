using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// Runs the frames. Their order is fixed, and much relies on it: input reaches the game before any of its systems
/// runs, and nothing is drawn that has not been laid out.
/// </summary>
public sealed class Loop : IDisposable
{
    private readonly Action show;
    private readonly WorldPainter world = new();
    private readonly ScreenPainter screens = new();
    private string lastDrawingError = "";

    /// <param name="show">Shows the frame; calls <see cref="Draw(DisplayList, GRContext?)"/> when there is something to draw on.</param>
    internal Loop(AppOptions options, IPlatform platform, Action show)
    {
        this.show = show;
        Current = this;
        App.Start(options, platform);
        Reminders.KeepQuiet();
        Input.ScreenTest = ScreenRay.Hits;
    }

    /// <summary>The loop of the running program.</summary>
    public static Loop? Current { get; private set; }

    /// <summary>One frame, so many seconds after the last one. A paused program has no frames.</summary>
    public void Step(float seconds)
    {
        if (App.IsPaused)
            return;
        var scene = Scene.Current;
        Time.Advance(seconds);
        MainThread.RunPosted();
        Input.BeginFrame();
        Guarded.Call(Pointers.Deliver, "input to the screens");
        Input.Announce();
        scene.Behaviours.Frame();
        scene.Routines.Step(afterDrawing: false);
        Tweens.Step();
        scene.Behaviours.LateFrame();
        Guarded.Call(Layout.Settle, "layout");
        Show();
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
        if (paused)
            Reminders.HandOver();
        else
            Reminders.KeepQuiet();
    }

    /// <summary>The program closes: pause, then quit. With <see cref="Dispose"/> every object goes.</summary>
    public void Quit()
    {
        Pause(true);
        Scene.Current.Quit();
        Preferences.Save();
    }

    /// <summary>Writes down what is seen now: the world, and the screens above it.</summary>
    /// <param name="graphics">The graphics card's context; nothing when the processor draws.</param>
    internal void Draw(DisplayList displayList, GRContext? graphics = null)
    {
        RasterCache.BeginFrame(graphics);
        Draw(static (loop, displayList) => loop.world.Draw(displayList), displayList, "the world");
        Draw(static (loop, displayList) => loop.screens.Draw(displayList), displayList, "the screens");
        Draw(static (loop, _) => loop.world.DrawCarried(), displayList, "what is carried");
    }

    /// <summary>Lets everything go and puts all that is static back to its beginning.</summary>
    public void Dispose()
    {
        Scene.Current.Clear();
        Scene.Current = new Scene();
        Tweens.Reset();
        RasterCache.Reset();
        Sprite.Reset();
        Mixer.Reset();
        Templates.Reset();
        Preferences.Reset();
        Reminders.Reset();
        Time.Reset();
        Input.Reset();
        Pointers.Reset();
        MainThread.Reset();
        App.Reset();
        Current = null;
    }

    private void Draw(Action<Loop, DisplayList> part, DisplayList displayList, string name)
    {
        try
        {
            part(this, displayList);
        }
        catch (Exception exception)
        {
            Report(exception, name);
        }
        displayList.EndTo(depth: 0);
    }

    private void Show()
    {
        try
        {
            show();
        }
        catch (Exception exception)
        {
            Report(exception, "the window");
        }
    }

    /// <summary>A picture that fails would fail sixty times a second; saying it once is enough.</summary>
    private void Report(Exception exception, string part)
    {
        if (exception.Message != lastDrawingError)
            Log.Exception(exception, $"drawing {part}");
        lastDrawingError = exception.Message;
    }
}
