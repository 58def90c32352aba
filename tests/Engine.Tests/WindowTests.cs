using SDL;
using Xunit;
using static SDL.SDL3;

namespace Hollowmarch.Engine.Tests;

/// <summary>Drives the real window host on a display that exists only in memory and has no OpenGL.</summary>
public sealed unsafe class WindowTests : IDisposable
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory("window-");
    private readonly LogCatcher log = new();
    private readonly List<string> seen = [];

    public WindowTests()
    {
        Log.Written += QuitAtFault;
    }

    public void Dispose()
    {
        Log.Written -= QuitAtFault;
        log.Dispose();
        data.Delete(recursive: true);
    }

    [Fact]
    public void The_window_is_clicked_resized_minimised_restored_and_closed()
    {
        var code = Run(Play);

        Assert.Equal(0, code);
        Assert.Equal(["Down", "Up", "640 x 640", "pause", "resume", "Lost", "0 bytes", "pause", "quit", "destroyed"], seen);
        Assert.Contains(log.Entries, entry => entry.Text.StartsWith("There is no OpenGL"));
        Assert.DoesNotContain(log.Entries, entry => entry.Kind >= LogKind.Error);
    }

    [Fact]
    public void The_window_opens_where_it_was_left()
    {
        Assert.Equal(0, Run(ResizeAndQuit));
        Assert.Equal(0, Run(LookAndQuit));
        Assert.Equal("500 x 700", seen[0]);

        static IEnumerator<Wait?> ResizeAndQuit()
        {
            yield return null;
            Resize(500, 700);
            yield return null;
            yield return null;
            App.Quit();
        }

        IEnumerator<Wait?> LookAndQuit()
        {
            yield return null;
            seen.Clear();
            seen.Add($"{Screen.Width * Screen.PixelsPerUnit:0} x {Screen.Height * Screen.PixelsPerUnit:0}");
            App.Quit();
        }
    }

    [Fact]
    public void Headphones_that_are_plugged_in_later_are_heard()
    {
        Assert.Equal(0, Run(PlugIn));
        Assert.Equal(["silent", "heard"], seen.Take(2));
        // A device that cannot be opened is not tried again in each frame.
        Assert.Single(log.Entries, entry => entry.Text.StartsWith("There is no sound device"));

        IEnumerator<Wait?> PlugIn()
        {
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "disk"u8);
            SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, Path.Combine(data.FullName, "missing", "file"));
            for (var i = 0; i < 5; i++)
                yield return null;
            seen.Add(Mixer.HasDevice ? "heard" : "silent");
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
            Push(SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED);
            for (var i = 0; i < 2; i++)
                yield return null;
            seen.Add(Mixer.HasDevice ? "heard" : "silent");
            App.Quit();
        }
    }

    /// <summary>Some systems tell nothing else of a window that was maximised at once.</summary>
    [Fact]
    public void A_window_without_a_known_size_opens_maximised_if_it_was()
    {
        using var host = new HeadlessHost();
        Preferences.SetInt("window.maximised", 1);
        Assert.True(WindowPlace.Find() is { IsMaximised: true, Width: > 0 });
    }

    [Theory]
    [InlineData(1920, 1080, 1766, 993)]
    [InlineData(3440, 1440, 2355, 1324)]
    [InlineData(1080, 1920, 815, 1766)]
    [InlineData(960, 540, 883, 496)]
    public void The_first_window_has_the_displays_shape_and_takes_most_of_it(int displayWidth, int displayHeight, int width, int height)
    {
        var place = WindowPlace.First(new SDL_Rect { w = displayWidth, h = displayHeight });
        Assert.Equal((width, height), (place.Width, place.Height));
        Assert.InRange(place.Y, 32, displayHeight - height); // below its title
    }

    [Theory]
    [InlineData("misspelled")]
    [InlineData(".")]
    public void Without_content_the_program_ends_with_a_message(string folder)
    {
        var content = Path.GetFullPath(folder, data.FullName);
        Assert.Equal(1, Run(static () => throw new InvalidOperationException("must not start"), content));
        Assert.EndsWith($"not in {content}", Assert.Single(log.Entries).Text);
    }

    [Fact]
    public void Without_a_folder_for_the_save_the_program_ends_with_a_message()
    {
        var file = Path.Combine(data.FullName, "file");
        File.WriteAllText(file, "");
        Assert.Equal(1, Run(static () => throw new InvalidOperationException("must not start"), data: Path.Combine(file, "save")));
        Assert.Contains("cannot write to the folder", Assert.Single(log.Entries).Text);
    }

    [Fact]
    public void A_second_copy_ends_with_a_message()
    {
        using (DataLock.TryTake(data.FullName))
            Assert.Equal(1, Run(static () => throw new InvalidOperationException("must not start")));
        Assert.Contains("already running", Assert.Single(log.Entries).Text);
        Assert.Null(Loop.Current);
    }

    /// <summary>A routine that fails ends alone; the window would stay open for ever.</summary>
    private static void QuitAtFault(LogEntry entry)
    {
        if (entry.Kind == LogKind.Exception)
            App.Quit();
    }

    private int Run(Func<IEnumerator<Wait?>> play, string? content = null, string? data = null)
    {
        // Each run ends with the library and all its hints.
        SDL_SetHint("SDL_VIDEO_DRIVER"u8, "dummy"u8);
        SDL_SetHint("SDL_AUDIO_DRIVER"u8, "dummy"u8);
        return DesktopHost.Run(new AppOptions("test") { DataPath = data ?? this.data.FullName, ContentPath = content }, () =>
        {
            var probe = new SceneObject("player").Add<Probe>();
            probe.Calls.EnsureCapacity(1000);
            probe.Act = call =>
            {
                if (call is "pause" or "resume" or "quit" or "destroyed")
                    seen.Add(call);
            };
            probe.StartRoutine(play());
        });
    }

    private IEnumerator<Wait?> Play()
    {
        yield return null;
        Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 50, 10);
        Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 50, 10);
        for (var i = 0; i < 2; i++)
        {
            yield return null;
            var finger = Assert.Single(Input.Fingers);
            seen.Add(finger.Phase.ToString());
            Assert.Equal(10, (Screen.Height - finger.Position.y) * Screen.PixelsPerUnit, 2);
            Assert.Equal(50, finger.Position.x * Screen.PixelsPerUnit, 2);
        }
        yield return null;
        Assert.Empty(Input.Fingers);
        Resize(640, 640);
        yield return null;
        seen.Add($"{Screen.Width * Screen.PixelsPerUnit:0} x {Screen.Height * Screen.PixelsPerUnit:0}");
        // The mouse rests while the window changes, and then turns its wheel.
        Wheel(mouseY: 64);
        yield return null;
        Assert.Equal(0.9f, Input.Pointer.y / Screen.Height, 3);
        Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 50, 10);
        yield return null;
        // This display can only hide its window, which takes the focus as well; the program hears that it is minimised.
        Show(false);
        SDL_FlushEvent((uint)SDL_EventType.SDL_EVENT_WINDOW_HIDDEN);
        Push(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        var restsAside = Task.Run(static () =>
        {
            var rests = SpinWait.SpinUntil(static () => !Mixer.HasDevice && SDL_ScreenSaverEnabled(), TimeSpan.FromMinutes(1));
            Push(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
            return rests;
        });
        yield return null;
        Assert.True(restsAside.Result);
        seen.Add(Assert.Single(Input.Fingers).Phase.ToString());
        yield return null;
        Assert.True(Mixer.HasDevice && SDL_ScreenSaverEnabled(), "The window is seen, but has no focus yet");
        Show(true);
        for (var i = 0; i < 10; i++)
            yield return null;
        Assert.False(SDL_ScreenSaverEnabled());
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++)
            yield return null;
        seen.Add($"{GC.GetAllocatedBytesForCurrentThread() - allocated} bytes");
        Push(SDL_EventType.SDL_EVENT_QUIT);
    }

    private static void Show(bool shown)
    {
        using var windows = SDL_GetWindows();
        _ = shown ? SDL_ShowWindow(windows![0]) : SDL_HideWindow(windows![0]);
    }

    private static void Push(SDL_EventType type)
    {
        var happened = new SDL_Event { type = (uint)type };
        SDL_PushEvent(&happened);
    }

    private static void Button(SDL_EventType type, float x, float y)
    {
        var happened = new SDL_Event { type = (uint)type };
        happened.button.button = (byte)SDL_BUTTON_LEFT;
        happened.button.x = x;
        happened.button.y = y;
        SDL_PushEvent(&happened);
    }

    private static void Wheel(float mouseY)
    {
        var happened = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_MOUSE_WHEEL };
        happened.wheel.mouse_y = mouseY;
        SDL_PushEvent(&happened);
    }

    private static void Resize(int width, int height)
    {
        using var windows = SDL_GetWindows();
        SDL_SetWindowSize(windows![0], width, height);
    }
}
