namespace Quorvel.Pinegrove;

/// <summary>One thing that a chest or a fire may give.</summary>
public sealed class UIChestObjectEntry : Behaviour
{
    public const float Size = 118;

    public ObjectPreview preview = null!;
    public Image image = null!;

    public static void Build(SceneObject entry) => Build(entry, Size);

    public static void Build(SceneObject entry, float size)
    {
        entry.Rect.SizeDelta = Vector2.One * size;
        Frame.Slot.ApplyTo(entry.Add<Image>());
        var preview = Kit.RecordPicture(entry, size * 0.8f);
        entry.Add<UIChestObjectEntry>(view => (view.preview, view.image) = preview);
    }

    /// <summary>Money has no place on the board, so it shows its own drawing.</summary>
    public void Set(string id)
    {
        RecordPicture.Show(id, preview, image);
        if (ConfigManager.GetConfigEntity(id) is not { hasInfo: true, info.image: { Length: > 0 } path })
            return;
        image.Sprite = SpriteManager.GetSprite(path);
        image.SceneObject.SetActive(image.Sprite != null);
        preview.SceneObject.SetActive(image.Sprite == null);
    }
}
