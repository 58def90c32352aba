namespace Hollowmarch.Engine;

/// <summary>Finds the scene objects whose colliders lie at a place of the world, topmost first.</summary>
public static class Overlap
{
    /// <summary>Collects everything that a circle touches.</summary>
    /// <param name="layers">Only objects of these layers; nothing means all.</param>
    /// <param name="results">Is emptied first.</param>
    /// <returns>The number of results.</returns>
    public static int Circle(Vector2 point, float radius, IReadOnlyList<string>? layers, List<Collider> results, int limit = int.MaxValue)
    {
        results.Clear();
        foreach (var collider in Collider.Active)
        {
            if (layers?.Contains(collider.SceneObject.Layer) != false && collider.Touches(point, radius))
                results.Add(collider);
        }
        if (results.Count > limit)
            results.RemoveRange(limit, results.Count - limit);
        return results.Count;
    }

    public static int Point(Vector2 point, IReadOnlyList<string>? layers, List<Collider> results, int limit = int.MaxValue) =>
        Circle(point, 0, layers, results, limit);
}
