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

    private readonly DesktopPlatform platform = new();
    private readonly List<PosixSignalRegistration> signals = [];
    private readonly Loop loop;
    private readonly DataLock dataLock;
    private readonly SDL_Window* window;
    private readonly IWindowSurface surface;
    private readonly Painting painting;
    private readonly DesktopInput input;
    private SoundDevice? sound;
    private bool inFrame;
    private long lastFrame;
    private DateTime lastCalendar;
    private int width;
    private int height;

    private DesktopHost(AppOptions options, Action? prepare)
    {
        loop = new Loop(options, platform, Draw);
        dataLock = DataLock.TryTake(App.PersistentDataPath)
            ?? throw new HostException($"{options.Title} is already running with the data in {App.PersistentDataPath}");
        prepare?.Invoke();
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetAppMetadata(options.Title, options.Version, options.Name);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new HostException($"No window can be opened: {SDL_GetError()}");
        SDL_DisableScreenSaver();
        window = OpenWindow(options.Title, out surface);
        painting = new Painting(surface);
        input = new DesktopInput(window);
        platform.Device = DescribeDevice();
        current = this;
        SDL_AddEventWatch(&Watch, 0);
        foreach (var signal in (ReadOnlySpan<PosixSignal>)[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP])
            signals.Add(PosixSignalRegistration.Create(signal, EndBySignal));
        Resize();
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
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, options.Title, exception.Message, null);
            Loop.Current?.Dispose();
            SDL_Quit();
            return 1;
        }
        using (host)
        {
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
        painting.Dispose();
        surface.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
        dataLock.Dispose();
    }

    private void Run()
    {
        StartClock();
        // Whole at once, because it stands for a while: the frames behind it have much to load.
        PrintRoom.AtOnce = true;
        Frame();
        PrintRoom.AtOnce = false;
        Log.Info($"First frame {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:0} ms after the start");
        // Some sound systems take long to answer; the first picture does not wait for them.
        sound = SoundDevice.TryOpen();
        while (!App.QuitRequested)
        {
            if (App.IsPaused)
                WaitForEvents();
            else
                WaitForNextFrame();
            HandleEvents();
            if (!App.IsPaused && !App.QuitRequested)
                Frame();
        }
        sound?.Pause(true);
        loop.Quit();
    }

    private void Frame()
    {
        inFrame = true;
        NoticeSleep();
        input.Refresh();
        var now = Stopwatch.GetTimestamp();
        var seconds = (float)Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds;
        lastFrame = now;
        loop.Step(seconds);
        inFrame = false;
    }

    private void Draw()
    {
        surface.WaitsForDisplay = App.TargetFrameRate <= App.UsualFrameRate;
        painting.Show(loop, width, height);
    }

    /// <summary>The display's own rhythm may be faster, or missing; this keeps to the wanted rate without burning a core.</summary>
    private void WaitForNextFrame()
    {
        var rest = TimeSpan.FromSeconds(1.0 / App.TargetFrameRate) - Stopwatch.GetElapsedTime(lastFrame);
        if (rest > TimeSpan.Zero)
            SDL_DelayNS((ulong)(rest.TotalMilliseconds * 1e6));
    }

    /// <summary>Looks up now and then, because the system's end signal is no event.</summary>
    private static void WaitForEvents() => SDL_WaitEventTimeout(null, 200);

    private void HandleEvents()
    {
        SDL_Event next;
        while (SDL_PollEvent(&next))
        {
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
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                    painting.IsLost = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                    Resize();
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

    private void Resize()
    {
        int newWidth, newHeight;
        SDL_GetWindowSizeInPixels(window, &newWidth, &newHeight);
        (width, height) = (Math.Max(newWidth, 1), Math.Max(newHeight, 1));
        Screen.Resize(width, height);
    }

    private static SDL_Window* OpenWindow(string title, out IWindowSurface surface)
    {
        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        var (width, height) = ComfortableSize();
        var window = SDL_CreateWindow(title, width, height, flags | GraphicsSurface.Prepare());
        if (window != null && GraphicsSurface.TryCreate(window) is { } graphics)
        {
            surface = graphics;
            return window;
        }
        Log.Warning($"There is no OpenGL, so the processor draws: {SDL_GetError()}");
        SDL_DestroyWindow(window);
        window = SDL_CreateWindow(title, width, height, flags);
        if (window == null)
            throw new HostException($"No window can be opened: {SDL_GetError()}");
        surface = new PlainSurface(window);
        return window;
    }

    /// <summary>A portrait window, as tall as the display allows with room for the title bar.</summary>
    private static (int Width, int Height) ComfortableSize()
    {
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free))
            return (450, 974);
        var height = MathF.Min(free.h * 0.92f, free.w * 0.92f * Screen.Reference.y / Screen.Reference.x);
        return ((int)(height * Screen.Reference.x / Screen.Reference.y), (int)height);
    }

    private DeviceFacts DescribeDevice()
    {
        var display = SDL_GetDisplayForWindow(window);
        var mode = SDL_GetCurrentDisplayMode(display);
        var facts = new DeviceFacts
        {
            ScreenDpi = 96 * SDL_GetDisplayContentScale(display),
            RefreshRate = mode == null || mode->refresh_rate == 0 ? 60 : mode->refresh_rate,
        };
        return surface.Graphics == null ? facts : facts with
        {
            GraphicsKind = "OpenGL",
            GraphicsVendor = GraphicsSurface.Describe(0x1F00),
            GraphicsName = GraphicsSurface.Describe(0x1F01),
            GraphicsVersion = GraphicsSurface.Describe(0x1F02),
        };
    }

    private static void EndBySignal(PosixSignalContext context)
    {
        context.Cancel = true;
        App.Quit();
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
            host.Resize();
            host.Frame();
        }
        return true;
    }
}

/// <summary>The program cannot start here, for a reason that the player can read.</summary>
internal sealed class HostException(string message) : Exception(message);
