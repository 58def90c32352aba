namespace Quorvel.Pinegrove;

/// <summary>One step of a chain.</summary>
public sealed class ChainInfoEntry : Behaviour
{
    public const float Height = 180;

    public Label level = null!;
    public SceneObject levelContainer = null!;
    public Label title = null!;
    public Label description = null!;
    public ObjectPreview preview = null!;
    public SceneObject discoveredState = null!;
    public SceneObject undiscoveredState = null!;
    public Image levelBg = null!;

    /// <summary>Somebody asks for this step now.</summary>
    private SceneObject wantedMark = null!;
    public Sprite? levelBgLocked;
    public Sprite? levelBgUnlocked;

    public override void Build()
    {
        Rect.SizeDelta = new Vector2(900, Height);
        var card = Kit.Card(SceneObject, Rect.SizeDelta).SceneObject;
        card.Rect.Stretch();
        var slot = Kit.Slot(card, 136).SceneObject;
        slot.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(96, 5));
        preview = Kit.Preview(slot, 122);
        title = Kit.Text(card, TextLook.Name, align: TextAlign.Left, name: "Title");
        title.Wrap = false;
        title.Rect.Stretch(left: 186, bottom: 106, right: 170, top: 8);
        description = Kit.Text(card, TextLook.Body, align: TextAlign.UpperLeft, name: "Description");
        description.Rect.Stretch(left: 186, bottom: 18, right: 110, top: 70);
        // Wrapped rather than made smaller: all steps are written alike.
        (description.AutoSize, description.Balances) = (false, true);
        level = Kit.Plate(card, new Vector2(132, 54));
        levelContainer = level.SceneObject.Parent!;
        levelContainer.Rect.CenterAt(Vector2.One, new Vector2(-88, -44));
        undiscoveredState = Kit.Icon(card, "icon-unknown", 64).SceneObject;
        undiscoveredState.Rect.CenterAt(new Vector2(1, 0), new Vector2(-66, 58));
        wantedMark = Kit.InnerLine(card, Palette.Gold);
        var ribbon = Kit.Ribbon(wantedMark, "Wanted", 400).Ribbon;
        ribbon.RaycastTarget = false;
        ribbon.Transform.LocalScale = new Vector3(0.38f, 0.38f, 1);
        ribbon.Rect.CenterAt(Vector2.Zero, new Vector2(96, 26));
        // What a villager asks for is known as well, and a tick would say that it has been made.
        discoveredState = Kit.Box(card, "Known");
        levelBg = levelContainer.Need<Image>();
        levelBgUnlocked = Kit.UiSprite("pill");
        levelBgLocked = Kit.UiSprite("button-grey");
    }

    public void Set(string id)
    {
        var isDiscovered = Contexts.sharedInstance.player.playerDataEntity!.discoveryBook.discoveredObjects.Contains(id);
        discoveredState.SetActive(isDiscovered);
        undiscoveredState.SetActive(!isDiscovered);
        levelBg.Sprite = isDiscovered ? levelBgUnlocked : levelBgLocked;
        wantedMark.SetActive(Array.Exists(Contexts.sharedInstance.quest.GetGroup(QuestMatcher.ObjectConsumeQuest).GetEntities(),
            quest => quest.objectConsumeQuest.objects.GetValueOrDefault(id) > 0));

        var record = ConfigManager.GetConfigEntity(id)!;
        if (record.hasInfo)
        {
            title.Text = ObjectDescription.ParseObjectInfo(record.info.name, record, null);
            description.Text = ObjectDescription.ParseObjectInfo(record.info.description, record, null);
            preview.SetObjectId(id);
        }
        levelContainer.SetActive(record is { hasObjectConfig: true, objectConfig.level: > 0 });
        if (record.hasObjectConfig)
            level.Text = $"LVL{record.objectConfig.level}";
    }
}
