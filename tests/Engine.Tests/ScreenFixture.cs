namespace Hollowmarch.Engine.Tests;

/// <summary>A headless program with one canvas, and short words for putting things into it.</summary>
public abstract class ScreenFixture : IDisposable
{
    protected ScreenFixture()
    {
        Host = new HeadlessHost();
        Root = SceneObject.InCanvas("Screen");
        Root.Add<Canvas>();
    }

    protected HeadlessHost Host { get; }

    protected SceneObject Root { get; }

    public void Dispose() => Host.Dispose();

    /// <summary>An object of a size, its centre so far from the centre of its parent.</summary>
    protected SceneObject Box(string name, float width, float height, float x = 0, float y = 0, SceneObject? parent = null)
    {
        var box = SceneObject.InCanvas(name, parent ?? Root);
        box.Rect.PlaceAt(new Vector2(0.5f, 0.5f), new Vector2(width, height), new Vector2(x, y));
        return box;
    }

    protected static Vector2 ScreenPointOf(SceneObject box) => box.Rect.LocalToScreen(box.Rect.Rect.Center);

    /// <summary>The object's rectangle in units of the canvas, the origin in its centre.</summary>
    protected static Rect AreaOf(SceneObject box)
    {
        var area = box.Rect.Rect;
        return Rect.FromMinMax(box.Rect.LocalToScreen(area.Min) - Screen.Size / 2, box.Rect.LocalToScreen(area.Max) - Screen.Size / 2);
    }
}
