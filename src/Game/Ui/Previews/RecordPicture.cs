namespace Quorvel.Pinegrove;

/// <summary>Shows what a record stands for: its own drawing, or else the picture of the board object.</summary>
public static class RecordPicture
{
    /// <summary>False, and nothing to be seen, for a record that has neither.</summary>
    /// <param name="prefersObject">A board object is shown as it stands on the board, whether it has a drawing or not.</param>
    public static bool Show(string id, ObjectPreview preview, Image image, bool prefersObject = false)
    {
        var record = ConfigManager.GetConfigEntity(id);
        var drawing = record is { hasInfo: true, info.image: { Length: > 0 } path } ? SpriteManager.GetSprite(path) : null;
        var isObject = record is { hasPrefab: true } && (prefersObject || drawing == null);
        image.Sprite = isObject ? null : drawing;
        image.SceneObject.SetActive(image.Sprite != null);
        preview.SceneObject.SetActive(isObject);
        if (isObject)
            preview.SetObjectId(id);
        return isObject || image.Sprite != null;
    }

    /// <summary>Shows the first thing that an action gives and that can be shown.</summary>
    /// <returns>Its name; null when the action gives nothing, which leaves the picture as it is.</returns>
    public static string? ShowContent(string action, ObjectPreview preview, Image image, int? seed = null)
    {
        string? name = null;
        foreach (var id in ActionExtensions.GetActionContent(action, seed).Keys)
        {
            name = ConfigManager.GetConfigEntity(id) is { hasInfo: true } record ? record.info.name : "";
            if (Show(id, preview, image))
                break;
        }
        return name;
    }
}
