using SkiaSharp;
using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class LoopTests : IDisposable
{
    private readonly HeadlessHost host = new(90, 195);

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_failure_in_the_world_spares_the_screens_and_is_logged_once()
    {
        new SceneObject("Camera").Add<WorldCamera>();
        new SceneObject("bad").Add<Broken>();
        var screen = SceneObject.InCanvas("Screen");
        screen.Add<Canvas>();
        screen.Add<Image>().Color = Color.FromHex("ff0000");
        var path = Path.GetTempFileName();
        using var log = new LogCatcher();

        host.Picture(path);
        host.Picture(path);

        using var picture = SKBitmap.Decode(path);
        Assert.Equal((90, 195), (picture.Width, picture.Height));
        Assert.Equal(SKColors.Red, picture.GetPixel(45, 97));
        Assert.Equal("drawing the world: no bounds", Assert.Single(log.Entries).Text);
        File.Delete(path);
    }

    [Fact]
    public void A_text_that_cannot_be_laid_out_does_not_end_the_program()
    {
        var column = SceneObject.InCanvas("column", SceneObject.InCanvas("screen").Add<Canvas>().SceneObject);
        column.Add<StackLayout>();
        Label.SpriteSource = static _ => throw new InvalidOperationException("no such picture");
        SceneObject.InCanvas("text", column).Add<Label>().Text = "<sprite name=\"coin\">";
        using var log = new LogCatcher();
        host.Step();
        Label.SpriteSource = null;
        Assert.Equal("layout: no such picture", Assert.Single(log.Entries).Text);
    }

    [Fact]
    public void An_idle_frame_allocates_nothing()
    {
        var probe = new SceneObject("thing").Add<Ticker>();
        probe.StartRoutine(Sleep());
        host.Run(1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        host.Run(1);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal(120, probe.Frames);

        static IEnumerator<Wait?> Sleep()
        {
            yield return Wait.Seconds(100);
        }
    }

    [Fact]
    public void Game_time_is_scaled_and_never_jumps()
    {
        Time.Scale = 0.5f;
        host.Step(0.1f);
        Assert.Equal((0.05f, 0.1f), (Time.DeltaTime, Time.UnscaledDeltaTime));
        host.Step(75);
        Assert.Equal((Time.LongestFrame / 2, 75f), (Time.DeltaTime, Time.UnscaledDeltaTime));
        Assert.Equal(75.1, Time.UnscaledNow, 3);
    }

    [Fact]
    public void Posted_actions_run_at_the_start_of_the_next_frame()
    {
        var ran = new List<string>();
        new SceneObject("thing").Add<Ticker>(ticker => ticker.Tick = () => ran.Add("frame"));
        MainThread.Post(() =>
        {
            ran.Add("first");
            MainThread.Post(() => ran.Add("second"));
        });
        Assert.Empty(ran);
        host.Step();
        Assert.Equal(["first", "frame"], ran);
        host.Step();
        Assert.Equal(["first", "frame", "second", "frame"], ran);
    }

    private sealed class Ticker : Behaviour
    {
        public int Frames;

        public Action? Tick;

        protected override void OnFrame()
        {
            Frames++;
            Tick?.Invoke();
        }
    }

    private sealed class Broken : WorldRenderer
    {
        public override Rect? Bounds => throw new InvalidOperationException("no bounds");

        internal override void Draw(WorldPainter painter) => painter.FilterBackdrop(Bounds!.Value, static _ => null!);
    }
}
