namespace Quorvel.Pinegrove;

/// <summary>Shows what a record stands for: a board object, or else its own drawing.</summary>
public static class RecordPicture
{
    /// <summary>False, and nothing to be seen, for a record that has neither.</summary>
    public static bool Show(string id, ObjectPreview preview, Image image)
    {
        var record = ConfigManager.GetConfigEntity(id);
        var isObject = record is { hasPrefab: true };
        image.Sprite = !isObject && record is { hasInfo: true, info.image: { Length: > 0 } path } ? SpriteManager.GetSprite(path) : null;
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
