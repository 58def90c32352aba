namespace Quorvel.Pinegrove;

/// <summary>One object of the player in a collection book. Nothing shows it yet.</summary>
public sealed class UIMinionBookEntry : Behaviour
{
    public Label title = null!;
    public Label levelText = null!;
    public ObjectPreview image = null!;
    public SceneObject levelContainer = null!;
    public Button mergeButton = null!;
    public GameEntity entity = null!;
    public Action<GameEntity>? onClicked;

    public static void Build(SceneObject element)
    {
        var size = element.Rect.SizeDelta = new Vector2(280, 400);
        var card = Kit.Card(element, size).SceneObject;
        var slot = Kit.Slot(card, 190);
        slot.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -118));
        var level = Kit.Plate(card, new Vector2(112, 48));
        var plate = level.SceneObject.Parent!;
        plate.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -210));
        var name = Kit.Text(card, TextLook.Name with { Size = 32 });
        name.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(246, 60), new Vector2(0, 106));
        var merge = Kit.Button(card, ButtonColor.Blue, "Merge", new Vector2(220, 84));
        merge.Image.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 66));
        element.Add<UIMinionBookEntry>(entry =>
        {
            entry.title = name;
            entry.levelText = level;
            entry.levelContainer = plate;
            entry.image = Kit.Preview(slot.SceneObject, 160);
            entry.mergeButton = merge.Button;
            merge.Button.Clicked += () => entry.onClicked?.Invoke(entry.entity);
        });
    }

    public void Set(GameEntity entity, Action<GameEntity>? onClicked, bool isMergable)
    {
        (this.entity, this.onClicked) = (entity, onClicked);
        var record = ConfigManager.GetConfigEntity(entity)!;
        title.Text = record.info.name;
        image.SceneObject.SetActive(record.hasPrefab);
        if (record.hasPrefab)
            image.SetObjectId(record.id.value);
        var level = record.hasObjectConfig ? record.objectConfig.level : 0;
        levelText.Text = $"LVL{level}";
        levelContainer.SetActive(level > 0);
        mergeButton.SceneObject.SetActive(isMergable);
    }
}
