using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>The program in a window: sixty frames a second while it is seen, none while it is minimised.</summary>
public sealed unsafe class DesktopHost : IDisposable
{
    private static readonly TimeSpan Sleep = TimeSpan.FromSeconds(10);

    private static DesktopHost? current;

    private readonly long start = Stopwatch.GetTimestamp();
    private readonly DesktopPlatform platform = new();
    private readonly List<PosixSignalRegistration> signals = [];
    private readonly Loop loop;
    private readonly Ending ending;
    private readonly DataLock dataLock;
    private readonly DesktopWindow window;
    private readonly DesktopInput input;
    private SoundDevice? sound;
    private bool inFrame;
    private long lastFrame;
    private long nextFrame;
    private DateTime lastCalendar;

    private DesktopHost(AppOptions options, Action? prepare)
    {
        loop = new Loop(options, platform, Show);
        ending = new Ending(loop.Quit);
        if (!Directory.Exists(Path.Combine(App.ContentPath, "Art")))
            throw new HostException($"{options.Title} cannot start, because its records and pictures are not in {App.ContentPath}");
        dataLock = DataLock.TryTake(App.PersistentDataPath)
            ?? throw new HostException($"{options.Title} is already running with the data in {App.PersistentDataPath}");
        FreedMemory.Return();
        // X11's input methods crash the program when they end, and hold up its window while they hang. Accents are typed without
        // them. It is set before there are other threads, which may read the environment at the same time.
        SDL_setenv_unsafe("XMODIFIERS"u8, "@im=none"u8, 1);
        prepare?.Invoke();
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // A pen is a mouse here, or it would tap with two fingers at once.
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        // The press that brings the window to the front counts.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        X11Mouse.Watch();
        // Over X11 also where the desktop speaks Wayland: there the library does not always hear that the window is minimised, and
        // what the processor paints costs ten times as much. On some displays of high density the picture is a little softer.
        if (OperatingSystem.IsLinux())
            SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "x11,wayland"u8, SDL_HintPriority.SDL_HINT_DEFAULT);
        SDL_SetAppMetadata(options.Title, options.Version, options.Name);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new HostException($"No window can be opened: {SDL_GetError()}");
        DisplayLoss.OutliveRefusals();
        window = new DesktopWindow(options.Title);
        input = new DesktopInput(window.Handle);
        platform.Device = window.Describe();
        current = this;
        DisplayLoss.Watch(window.Handle, ending);
        SDL_AddEventWatch(&Watch, 0);
        foreach (var signal in (ReadOnlySpan<PosixSignal>)[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP])
            signals.Add(PosixSignalRegistration.Create(signal, EndBySignal));
        // What happened to a window that did not serve is no news.
        SDL_FlushEvents((uint)SDL_EventType.SDL_EVENT_FIRST, (uint)SDL_EventType.SDL_EVENT_LAST);
    }

    /// <summary>Opens the window, lets the program build its first scene, and runs it to its end.</summary>
    /// <param name="prepare">Called before the window opens, which takes long: the moment to start work on other threads.</param>
    /// <returns>The process's exit code: 0, or 1 when the program could not start.</returns>
    public static int Run(AppOptions options, Action start, Action? prepare = null)
    {
        DesktopHost host;
        try
        {
            host = new DesktopHost(options, prepare);
        }
        catch (HostException exception)
        {
            Log.Error(exception.Message);
            // The player has started it by a click and sees no console.
            if (!SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, options.Title, exception.Message, null))
                DesktopNotes.Tell(options.Title, exception.Message);
            Loop.Current?.Dispose();
            SDL_Quit();
            return 1;
        }
        using (host)
        {
            lock (host.ending.Turn)
                start();
            host.Run();
        }
        return 0;
    }

    public void Dispose()
    {
        sound?.Dispose();
        loop.Dispose();
        signals.ForEach(static signal => signal.Dispose());
        current = null;
        window.Dispose();
        SDL_Quit();
        dataLock.Dispose();
        ending.Dispose();
    }

    private static bool IsOnWayland => SDL_GetCurrentVideoDriver() == "wayland";

    private void Run()
    {
        window.TakePlace();
        StartClock();
        Frame();
        Log.Info($"First frame {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms after the start");
        if (App.Icon is { } icon)
            window.ShowIcon(Resources.LoadSprite(icon));
        while (!App.QuitRequested)
        {
            // The screen stays bright for whoever plays, not for a window that waits behind others.
            _ = SDL_GetKeyboardFocus() != null ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
            if (App.IsPaused)
            {
                LetSoundGo();
                WaitAside();
            }
            else
            {
                // Some sound systems take long to answer; the first picture does not wait for them.
                sound ??= new SoundDevice();
                WaitForNextFrame();
            }
            if (Reminders.TakeCall())
                window.Present();
            HandleEvents();
            if (!App.IsPaused && !App.QuitRequested)
                Frame();
        }
        sound?.Pause(true);
        ending.Begin();
        ending.Save();
    }

    private void Frame()
    {
        using var turn = ending.Turn.EnterScope();
        inFrame = true;
        NoticeSleep();
        input.Refresh();
        var now = Stopwatch.GetTimestamp();
        var seconds = (float)Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds;
        lastFrame = now;
        loop.Step(seconds);
        RasterCache.AtOnce = false;
        inFrame = false;
    }

    /// <summary>The last that a frame needs of the program is its picture. What shows it may never return.</summary>
    private void Show()
    {
        ending.Turn.Exit();
        try
        {
            window.Show(loop);
        }
        finally
        {
            ending.Turn.Enter();
        }
    }

    /// <summary>
    /// The display's own rhythm may be faster, or missing; this keeps to the wanted rate without burning a core. Each wait
    /// ends a little late. The next frame makes up for it, or the game would fall behind the display and miss its beats.
    /// </summary>
    private void WaitForNextFrame()
    {
        var (now, beat) = (Stopwatch.GetTimestamp(), Stopwatch.Frequency / App.TargetFrameRate);
        nextFrame = Math.Max(nextFrame + beat, now - beat);
        if (nextFrame > now)
            SDL_DelayNS((ulong)Stopwatch.GetElapsedTime(now, nextFrame).TotalNanoseconds);
    }

    /// <summary>
    /// Some systems never sleep while a sound device is open, even a paused one. One that has stopped asking for samples stays
    /// open: it may never answer.
    /// </summary>
    private void LetSoundGo()
    {
        if (Mixer.HasDevice && !Mixer.IsSilent)
            return;
        sound?.Dispose();
        sound = null;
    }

    /// <summary>Looks up now and then, because neither the system's end signal nor a clicked reminder is an event.</summary>
    private static void WaitAside() => SDL_WaitEventTimeout(null, 200);

    private void HandleEvents()
    {
        SDL_Event next;
        while (SDL_PollEvent(&next))
        {
            // Headphones were plugged in. If nothing is heard yet, the next frame looks for a device again; no save waits for that.
            if (next.Type == SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED)
                LetSoundGo();
            using var turn = ending.Turn.EnterScope();
            switch (next.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_TERMINATING:
                    App.Quit();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                    Pause(true);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN
                    or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                    Pause(false);
                    window.KeepPlace();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MOVED:
                    window.KeepPlace();
                    break;
                // Wayland does not say that the window is minimised, only that nobody sees it.
                case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED when IsOnWayland:
                    Pause(true);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                    if (App.IsPaused && IsOnWayland)
                        Pause(false);
                    window.Refresh();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                    window.Measure();
                    window.KeepPlace();
                    break;
                default:
                    input.Handle(next);
                    break;
            }
        }
    }

    private void Pause(bool paused)
    {
        loop.Pause(paused);
        sound?.Pause(paused);
        StartClock();
    }

    private void NoticeSleep()
    {
        var last = lastCalendar;
        lastCalendar = DateTime.UtcNow;
        if (lastCalendar - last >= Sleep)
            PauseSince(last);
    }

    /// <summary>
    /// A machine that slept has stopped the program without a word. Afterwards the program hears of a pause that began
    /// with the last frame, so that the time away counts as such.
    /// </summary>
    private void PauseSince(DateTime last)
    {
        Log.Info($"No frame ran for {(DateTime.UtcNow - last).TotalSeconds:0} s; that time counts as a pause");
        var calendar = Time.Calendar;
        Time.Calendar = () => last;
        Pause(true);
        Time.Calendar = calendar;
        Pause(false);
    }

    private void StartClock()
    {
        lastFrame = Stopwatch.GetTimestamp();
        lastCalendar = DateTime.UtcNow;
    }

    private void EndBySignal(PosixSignalContext context)
    {
        context.Cancel = true;
        ending.Begin();
    }

    /// <summary>
    /// On some systems no call returns while the player drags the window's border; frames then run from here.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint user, SDL_Event* happened)
    {
        const int resizing = 1;
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 == resizing
            && current is { inFrame: false } host && !App.IsPaused)
        {
            host.window.Measure();
            host.Frame();
        }
        return true;
    }
}

/// <summary>The program cannot start here, for a reason that the player can read.</summary>
internal sealed class HostException(string message) : Exception(message);
