namespace Hollowmarch.Engine;

/// <summary>
/// The picture in a window. Most of it rests or glides from frame to frame, so only the parts that have changed are
/// painted anew, and while nothing moves the window is left alone.
/// </summary>
internal sealed class Painting(IWindowSurface window)
{
    private readonly Damage damage = new();
    private DisplayList shown = new();
    private DisplayList next = new();

    /// <summary>True when the window may have lost what it showed.</summary>
    public bool IsLost { get; set; } = true;

    public void Show(Loop loop, int width, int height)
    {
        loop.Draw(next.Start(width, height), window.Graphics);
        damage.Find(shown, next);
        (shown, next) = (next, shown);
        if (damage.IsNone && !IsLost)
            return;
        try
        {
            window.Show(shown, damage, IsLost);
            IsLost = false;
        }
        catch
        {
            shown.Start(0, 0); // nobody knows how far it came, so the next frame paints all
            throw;
        }
    }
}
