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

    public override void Build()
    {
        var size = Rect.SizeDelta = new Vector2(280, 400);
        var card = Kit.Card(SceneObject, size).SceneObject;
        var slot = Kit.Slot(card, 190);
        slot.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -118));
        levelText = Kit.Plate(card, new Vector2(112, 48));
        levelContainer = levelText.SceneObject.Parent!;
        levelContainer.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -210));
        title = Kit.Text(card, TextLook.Name with { Size = 32 });
        title.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(246, 60), new Vector2(0, 106));
        var merge = Kit.Button(card, ButtonColor.Blue, "Merge", new Vector2(220, 84));
        merge.Image.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 66));
        image = Kit.Preview(slot.SceneObject, 160);
        mergeButton = merge.Button;
        mergeButton.Clicked += () => onClicked?.Invoke(entity);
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
