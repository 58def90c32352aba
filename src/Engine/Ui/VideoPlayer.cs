using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Plays a moving picture of the content over and over, an animated GIF or WebP file, without sound.</summary>
public sealed class VideoPlayer : Behaviour
{
    private static readonly string[] Kinds = [".webp", ".gif"];

    private SKCodec? codec;
    private SKCodecFrameInfo[] frames = []; // asking the codec would make a new list each time
    private SKBitmap? pixels;
    private int drawn = -1;
    private float time;

    /// <summary>Path in the content folder; the extension may be left out.</summary>
    public string Path { get; set; } = "";

    /// <summary>Where it is seen.</summary>
    public Picture Target { get; set; } = null!;

    public int FrameCount => frames.Length;

    /// <summary>The frame that is shown next, and from which it plays on.</summary>
    public int FrameIndex
    {
        get;
        set
        {
            field = value;
            time = 0;
        }
    }

    /// <summary>Frees the picture's memory. The next frame takes it again.</summary>
    public void Release()
    {
        var texture = Target.Texture;
        Target.Texture = null;
        texture?.Dispose();
        pixels?.Dispose();
        (pixels, drawn) = (null, -1);
    }

    protected override void OnEnabled()
    {
        if (codec != null)
            return;
        codec = Resources.FindFile(Path, Kinds) is { } file ? SKCodec.Create(file) : null;
        if (codec == null)
            Log.Warning($"Content has no moving picture \"{Path}\"");
        else
            frames = codec.FrameInfo;
    }

    protected override void OnFrame()
    {
        if (FrameCount == 0)
            return;
        if (drawn != FrameIndex)
            Draw();
        time += Time.DeltaTime;
        if (time * 1000 < frames[FrameIndex].Duration)
            return;
        FrameIndex = (FrameIndex + 1) % FrameCount;
    }

    protected override void OnDestroyed()
    {
        Release();
        codec?.Dispose();
    }

    private void Draw()
    {
        pixels ??= new SKBitmap(new SKImageInfo(codec!.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        codec!.GetPixels(pixels.Info, pixels.GetPixels(), new SKCodecOptions(FrameIndex));
        drawn = FrameIndex;
        var former = Target.Texture;
        Target.Texture = new Texture(SKImage.FromBitmap(pixels));
        former?.Dispose();
    }
}
