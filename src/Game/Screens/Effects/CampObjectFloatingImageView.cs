namespace Quorvel.Pinegrove;

/// <summary>Lets a flying icon look like the board object that it stands for.</summary>
public sealed class CampObjectFloatingImageView : Behaviour, FloatingImageManager.IFloatingImageView
{
    public ObjectPreview preview = null!;

    /// <param name="metadata">The object's id.</param>
    public void Init(object? metadata) => preview.SetObjectId(metadata?.ToString() ?? "");

    public void Destroy() => preview.SetObjectId("");
}
