namespace Quorvel.Pinegrove;

/// <summary>Brings the camera to the place that is asked for, but not out of the stage. A dragged view stretches a little over the edge.</summary>
public sealed class CameraBoundsSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.CameraPosition)
{
    private const float Stretch = 0.5f;

    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var request = entity.cameraPosition;
            request.value = CheckBounds(entity, request.isFlex, request.value, entity.GetZoom());
            if (request.value != entity.position.value)
                entity.ReplacePosition(request.value);
        }
    }

    internal static Vector3 CheckBounds(GameEntity camera, bool isFlex, Vector3 place, float zoom)
    {
        if (!camera.hasCameraBounds)
            return place;
        var bounds = camera.cameraBounds;
        var halfHeight = camera.orthographic.HalfHeight(zoom);
        var halfWidth = halfHeight * camera.camera.comp.Aspect;
        return new Vector3(
            Fit(place.x, bounds.originX, bounds.minX + halfWidth, bounds.maxX - halfWidth, isFlex),
            Fit(place.y, bounds.originY, bounds.minY + halfHeight, bounds.maxY - halfHeight, isFlex),
            place.z);
    }

    /// <summary>A view larger than the stage stays in the middle.</summary>
    private static float Fit(float value, float origin, float min, float max, bool isFlex)
    {
        if (min > max)
            return origin;
        var limit = Math.Clamp(value, origin + min, origin + max);
        return isFlex && value != limit ? RubberBand(value, limit) : limit;
    }

    private static float RubberBand(float value, float limit)
    {
        var size = MathF.Abs(limit);
        var over = value - limit;
        return size == 0 ? limit : limit + MathF.Sign(over) * Stretch * size * MathF.Log10((size + MathF.Abs(over)) / size);
    }
}
