using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>The frame rate as a text.</summary>
public static class FPSUtil
{
    private static FPSCounter? counter;

    public static void CreateFPSCounter() => counter = new SceneObject("_quorvel_fps_counter").Add<FPSCounter>();

    /// <summary>Empty without a counter.</summary>
    public static string GetFramesPerSecond() => counter.Exists() ? counter.FramePerSecond : "";
}

/// <summary>Counts frames and takes their average twice a second.</summary>
public sealed class FPSCounter : Behaviour
{
    private const float frequency = 0.5f;

    private float accum;
    private int frames;

    public string FramePerSecond { get; private set; } = "";

    protected override void OnStart() => StartRoutine(Count());

    protected override void OnFrame()
    {
        accum += Time.Scale / Time.DeltaTime;
        frames++;
    }

    private IEnumerator<Wait?> Count()
    {
        while (true)
        {
            FramePerSecond = (accum / frames).ToString("F1", CultureInfo.InvariantCulture);
            accum = 0;
            frames = 0;
            yield return Wait.Seconds(frequency);
        }
    }
}
