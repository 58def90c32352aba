namespace Quorvel.Pinegrove;

/// <summary>One thing that a chest may give.</summary>
public sealed class UIChestObjectEntry : Behaviour
{
    public const float Size = 118;

    public ObjectPreview preview = null!;
    public Image image = null!;

    public static void Build(SceneObject entry)
    {
        entry.Rect.SizeDelta = Vector2.One * Size;
        Frame.Slot.ApplyTo(entry.Add<Image>());
        var preview = Kit.RecordPicture(entry, Size * 0.8f);
        entry.Add<UIChestObjectEntry>(view => (view.preview, view.image) = preview);
    }

    public void Set(string id) => RecordPicture.Show(id, preview, image);
}
