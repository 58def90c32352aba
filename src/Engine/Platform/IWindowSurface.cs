using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>What a window shows, and who paints it.</summary>
internal interface IWindowSurface : IDisposable
{
    /// <summary>The graphics card's context, or nothing.</summary>
    GRContext? Graphics { get; }

    /// <summary>Whether a frame lasts until the display has shown it, where the surface can choose.</summary>
    bool WaitsForDisplay { set; }

    /// <summary>False when the system has taken away what this paints on, or gave it another size: only a new surface helps.</summary>
    bool Serves(int width, int height) => true;

    /// <summary>Paints what has changed and shows it.</summary>
    /// <param name="damage">What differs from the last picture; all of it when the size does.</param>
    /// <param name="isLost">The window may have lost the other parts, so they are shown again too.</param>
    void Show(DisplayList displayList, Damage damage, bool isLost);
}
