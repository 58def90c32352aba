namespace Quorvel.Pinegrove;

/// <summary>One thing that a chest may give.</summary>
public sealed class UIChestObjectEntry : Behaviour
{
    public const float Size = 118;

    public ObjectPreview preview = null!;
    public Image image = null!;

    public override void Build()
    {
        Rect.SizeDelta = Vector2.One * Size;
        Frame.Slot.ApplyTo(SceneObject.Add<Image>());
        (preview, image) = Kit.RecordPicture(SceneObject, Size * 0.8f);
    }

    public void Set(string id) => RecordPicture.Show(id, preview, image);
}
