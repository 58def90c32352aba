namespace Quorvel.Pinegrove;

public static partial class Kit
{
    /// <summary>The drawing that the record of a board object names; several may share one.</summary>
    public static Sprite Drawing(string id) => Resources.LoadSprite($"objects@{Path.GetFileName(ConfigManager.GetConfigEntity(id)!.prefab.name)}");

    /// <summary>A board object as its record describes it, square.</summary>
    public static ObjectPreview Preview(SceneObject parent, float size) => Box(parent, "Preview", new Vector2(size, size)).Add<ObjectPreview>();

    /// <summary>The picture of whatever a record describes, square. <see cref="RecordPicture"/> fills it.</summary>
    public static (ObjectPreview Preview, Image Image) RecordPicture(SceneObject parent, float size)
    {
        var preview = Preview(parent, size);
        preview.SceneObject.SetActive(false);
        return (preview, Icon(parent, (Sprite?)null, size));
    }

    /// <summary>The same in a sunken place of its own.</summary>
    public static (ObjectPreview Preview, Image Image) RecordSlot(SceneObject parent, Vector2 place, float size)
    {
        var slot = Slot(parent, size);
        slot.Rect.AnchoredPosition = place;
        return RecordPicture(slot.SceneObject, size * 0.8f);
    }

    /// <summary>How long something takes, with a clock before it.</summary>
    public static Label Clock(SceneObject parent, Vector2 place, Vector2? size = null)
    {
        var plate = size ?? new Vector2(280, 62);
        var time = Plate(parent, plate);
        var area = time.SceneObject.Parent!;
        area.Rect.AnchoredPosition = place + new Vector2(20, 0);
        time.Rect.Stretch(left: plate.y * 0.68f, bottom: 5, right: 14);
        Icon(area, "icon-clock", plate.y * 1.26f).Rect.AnchoredPosition = new Vector2(2 - plate.x / 2, 0);
        return time;
    }

    /// <summary>Icons that fly for this reason land here, and the element feels it.</summary>
    public static void ReceiveIcons(SceneObject element, string targetId) =>
        element.Add<FloatingImageReachScaler>(scaler => scaler.targetId = targetId);

    /// <summary>Is heard whenever the element appears.</summary>
    public static void Sound(SceneObject element, string key) =>
        element.Add<Ui.PlaySound>(sound => (sound.key, sound.playOnEnable) = (key, true));
}
