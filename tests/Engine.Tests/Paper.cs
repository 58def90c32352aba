using SkiaSharp;

namespace Hollowmarch.Engine.Tests;

/// <summary>A window made of memory.</summary>
internal sealed class Paper : IWindowSurface
{
    private readonly Sheet sheet;

    public Paper(int width, int height)
    {
        Picture = new SKBitmap(new SKImageInfo(width, height));
        sheet = new Sheet(Picture.Info, Picture.GetPixels(), Picture.RowBytes);
    }

    public GRContext? Graphics => null;

    public bool WaitsForDisplay { set { } }

    public SKBitmap Picture { get; }

    /// <summary>How many frames have been shown.</summary>
    public int Frames { get; private set; }

    /// <summary>The last frame also showed what had not changed.</summary>
    public bool IsWholeShown { get; private set; }

    public void Show(DisplayList displayList, Changes changes, bool isLost)
    {
        sheet.Move(changes.Way);
        sheet.Paint(displayList, changes.Parts);
        Frames++;
        IsWholeShown = isLost;
    }

    public void Dispose()
    {
        sheet.Dispose();
        Picture.Dispose();
    }
}
