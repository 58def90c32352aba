using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Shows the object inside a bubble, as large as fits.</summary>
public sealed class DuplicateObjectContainerViewController : Behaviour, ICampObjectView
{
    private SceneObject? innerObject;

    public Vector2 innerObjectArea = Vector2.One;
    public Vector3 innerObjectOffset = new(0, 0.1f);
    public SceneObject placeholderBubble = null!;
    public SceneObject bubble = null!;

    public void Show(GameEntity entity)
    {
        placeholderBubble.SetActive(!entity.hasDuplicateObject);
        if (!entity.hasDuplicateObject)
        {
            ErrorReporting.RecordException($"{SceneObject.Name} doesn't have duplicate object component!", "");
            return;
        }
        if (ConfigManager.GetConfigEntity(entity.duplicateObject.objectId) is not { hasPrefab: true } record)
            return;
        bubble.SetActive(true);
        innerObject = SceneObjectPool.Instance.GetObject(record.prefab.name);
        innerObject.SetActive(true);
        innerObject.Transform.LocalPosition = Vector3.Zero;
        innerObject.Transform.LocalScale = Vector3.One;
        var (scale, shift) = Fit(innerObject);
        innerObject.SetParent(bubble);
        innerObject.SiblingIndex = 0;
        innerObject.Transform.LocalPosition = shift * scale + innerObjectOffset;
        innerObject.Transform.LocalScale = Vector3.One * scale;
    }

    public void Destroy(GameEntity entity)
    {
        SceneObjectPool.Instance.PoolObject(innerObject);
        innerObject = null;
    }

    /// <summary>The scale at which the object fits into the area, and the way from its middle to its place.</summary>
    private (float scale, Vector3 shift) Fit(SceneObject content)
    {
        var (min, max) = (Vector2.Zero, Vector2.Zero);
        foreach (var bounds in content.GetAllInChildren<SpriteRenderer>().Select(static renderer => renderer.Bounds).OfType<Rect>())
        {
            min = new Vector2(MathF.Min(min.x, bounds.X), MathF.Min(min.y, bounds.Y));
            max = new Vector2(MathF.Max(max.x, bounds.XMax), MathF.Max(max.y, bounds.YMax));
        }
        var size = max - min;
        return (MathF.Min(1, MathF.Min(innerObjectArea.x / size.x, innerObjectArea.y / size.y)), (Vector3)((min + max) * -0.5f));
    }
}
