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
        results.Sort(static (a, b) => Height(b).CompareTo(Height(a)));
        if (results.Count > limit)
            results.RemoveRange(limit, results.Count - limit);
        return results.Count;
    }

    /// <summary>Collects everything that a circle touches on its way from one point to another, the first first.</summary>
    public static int Way(Vector2 start, Vector2 end, float radius, IReadOnlyList<string>? layers, List<Collider> results)
    {
        results.Clear();
        foreach (var collider in Collider.Active)
        {
            if (layers?.Contains(collider.SceneObject.Layer) != false && collider.Touches(start, end, radius))
                results.Add(collider);
        }
        var distances = results.ToDictionary(static collider => collider, collider => DistanceTo(collider, start, end, radius));
        results.Sort((a, b) => distances[a].CompareTo(distances[b]));
        return results.Count;
    }

    /// <summary>Part of the way until the collider is met, found by halving.</summary>
    private static float DistanceTo(Collider collider, Vector2 start, Vector2 end, float radius)
    {
        if (collider.Touches(start, radius))
            return 0;
        var (before, after) = (0f, 1f);
        for (var i = 0; i < 16; i++)
        {
            var middle = (before + after) / 2;
            if (collider.Touches(start, start + (end - start) * middle, radius))
                after = middle;
            else
                before = middle;
        }
        return after;
    }

    /// <summary>Place in the order of drawing: that of the topmost picture below the collider's object, else beside it.</summary>
    private static int Height(Collider collider)
    {
        _ = collider.SceneObject.Scene.DrawOrder.Renderers;
        var own = Topmost(collider.SceneObject);
        return own >= 0 || collider.SceneObject.Parent == null ? own : Topmost(collider.SceneObject.Parent);
    }

    private static int Topmost(SceneObject place)
    {
        var highest = -1;
        if (!place.ActiveInHierarchy)
            return highest;
        foreach (var behaviour in place.BehaviourList)
        {
            if (behaviour is WorldRenderer { IsActive: true } renderer)
                highest = Math.Max(highest, renderer.DrawIndex);
        }
        foreach (var child in place.ChildList)
            highest = Math.Max(highest, Topmost(child));
        return highest;
    }
}
