namespace Quorvel.Pinegrove;

/// <summary>Lets a flying icon look like the board object that it stands for.</summary>
public sealed class CampObjectFloatingImageView : Behaviour, FloatingImageManager.IFloatingImageView
{
    public ObjectPreview preview = null!;

    /// <summary>Canvas units for one cell of the board.</summary>
    public float cellSize = 140;

    /// <param name="metadata">The object's id.</param>
    public void Init(object? metadata)
    {
        var id = metadata?.ToString() ?? "";
        var size = ConfigManager.GetConfigEntity(id) is { hasGridObject: true } record ? record.gridObject.size : Vector2Int.One;
        Rect.SizeDelta = (Vector2)size * cellSize;
        preview.SetObjectId(id);
    }

    public void Destroy() => preview.SetObjectId("");
}
