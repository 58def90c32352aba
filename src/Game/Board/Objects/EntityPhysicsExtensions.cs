namespace Quorvel.Pinegrove;

/// <summary>Finds entities by the shapes of their views. A shape below a linked scene object belongs to its entity.</summary>
public static class EntityPhysicsExtensions
{
    private static readonly List<Collider> Hits = [];

    /// <summary>The topmost entity that a circle touches.</summary>
    public static T? EntityCircleOverlap<T>(Vector2 center, float radius, IReadOnlyList<string>? layers = null, Predicate<T>? condition = null, int maxHits = 10)
        where T : Entity
    {
        Overlap.Circle(center, radius, layers, Hits, maxHits);
        return First(condition);
    }

    /// <summary>The first entity that a circle meets on its way. Nothing uses it yet.</summary>
    public static T? EntityCircleRaycast<T>(Vector2 origin, Vector2 direction, float radius, float distance, IReadOnlyList<string>? layers = null)
        where T : Entity
    {
        var length = direction.Length();
        Overlap.Way(origin, length > 0 ? origin + direction * (distance / length) : origin, radius, layers, Hits);
        return First<T>(null);
    }

    /// <summary>The first entity between two points. Nothing uses it yet.</summary>
    public static T? EntityLinecast<T>(Vector2 start, Vector2 end, IReadOnlyList<string>? layers = null)
        where T : Entity
    {
        Overlap.Way(start, end, 0, layers, Hits);
        return First<T>(null);
    }

    /// <summary>The first entity in a direction. Nothing uses it yet.</summary>
    public static T? EntityRaycast<T>(Vector2 origin, Vector2 direction, float distance, IReadOnlyList<string>? layers = null)
        where T : Entity =>
        EntityCircleRaycast<T>(origin, direction, 0, distance, layers);

    /// <summary>The entity behind a scene object, if it is of the wanted sort.</summary>
    public static T? ValidateHit<T>(this SceneObject? hit)
        where T : Entity =>
        hit?.FindEntity() as T;

    private static T? First<T>(Predicate<T>? condition)
        where T : Entity
    {
        foreach (var hit in Hits)
        {
            if (hit.SceneObject.ValidateHit<T>() is { } entity && condition?.Invoke(entity) != false)
                return entity;
        }
        return null;
    }
}
