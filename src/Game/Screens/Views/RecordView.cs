namespace Quorvel.Pinegrove;

/// <summary>A drawing that follows the record whose it is, so that one template serves every pack or live event.</summary>
public sealed class RecordView : Behaviour
{
    private Action<SceneObject, ConfigEntity> draw = null!;
    private ConfigEntity? shown;
    private SceneObject? drawing;

    public static void Register(string path, Action<SceneObject, ConfigEntity> draw) =>
        Templates.Register(path, place => place.Add<RecordView>(view => view.draw = draw), inCanvas: true);

    public void Show(ConfigEntity record)
    {
        if (record == shown)
            return;
        // It stays until the end of the frame, and whoever looks for a part must not find that of the former record.
        drawing?.SetActive(false);
        drawing?.SetParent(null);
        drawing?.Destroy();
        // Inactive like the parts of any template, until all behaviours have what they need.
        drawing = SceneObject.InCanvas(record.id.value, SceneObject, active: false);
        draw(drawing, record);
        drawing.SetActive(true);
        shown = record;
    }
}
