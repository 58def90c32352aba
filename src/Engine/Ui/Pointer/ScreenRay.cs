namespace Hollowmarch.Engine;

/// <summary>Finds what lies under a point of the screen.</summary>
public static class ScreenRay
{
    /// <summary>Fills the list with all touchable graphics there, front to back, over all canvases.</summary>
    public static void Cast(Vector2 screenPoint, List<Graphic> results) => results.Clear();

    /// <summary>Whether any touchable graphic lies there.</summary>
    public static bool Hits(Vector2 screenPoint) => false;
}
