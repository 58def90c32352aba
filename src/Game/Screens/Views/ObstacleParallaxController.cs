namespace Quorvel.Pinegrove;

/// <summary>Layers of a high thing that shift against one another as the camera passes. Nothing shows it yet.</summary>
public sealed class ObstacleParallaxController : Behaviour
{
    public List<ParallaxLayer> layers = [];
    public Vector2 scale = Vector2.One;

    /// <summary>The thing may turn.</summary>
    public bool isDynamic;

    public void UpdateParallax(Vector3 cameraPosition)
    {
        Vector2 offset = Transform.Position - cameraPosition;
        if (isDynamic)
        {
            var (sin, cos) = MathF.SinCos(-Transform.Rotation * MathF.PI / 180);
            offset = new Vector2(offset.x * cos - offset.y * sin, offset.x * sin + offset.y * cos);
        }
        foreach (var layer in layers)
        {
            foreach (var part in layer.objects)
                part.LocalPosition = offset * scale * layer.moveScale;
        }
    }

    public sealed record ParallaxLayer(List<Transform> objects, Vector2 moveScale);
}
