using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>What a window shows, and who draws it.</summary>
internal interface IWindowSurface : IDisposable
{
    /// <summary>The graphics card's context, or nothing.</summary>
    GRContext? Graphics { get; }

    /// <summary>Whether a frame lasts until the display has shown it, where the surface can choose.</summary>
    bool WaitsForDisplay { set; }

    /// <summary>The canvas for the next frame. Its content is unknown.</summary>
    SKCanvas Begin(int width, int height);

    /// <summary>Puts the frame into the window.</summary>
    void Present();
}
