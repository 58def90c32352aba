namespace Quorvel.Pinegrove;

/// <summary>Describes the selected board object, and shows what can be done with it.</summary>
public sealed partial class SelectedObjectPanel : Panel, IAnySelectedCampObjectListener, IAnySelectedCampObjectRemovedListener,
    IAnyChestTimerListener, IAnyChestTimerRemovedListener, IDuplicateObjectListener
{
    /// <summary>Unique id of the object that was reported last.</summary>
    private string? selectedEntityId;

    /// <summary>Follows the time of the selected bubble.</summary>
    private readonly Subscriptions bubble = new();

    public Label levelText = null!;
    public Label titleText = null!;
    public Label descriptionText = null!;
    public ObjectPreview preview = null!;
    public Button infoButton = null!;
    public Button sellButton = null!;
    public Button unlockButton = null!;
    public Button unlockChestButton = null!;
    public Button fastForwardButton = null!;
    public Label sellText = null!;
    public Label sellPriceText = null!;
    public Label unlockText = null!;
    public Label unlockChestText = null!;
    public Label fastForwardText = null!;
    public SceneObject duplicateObjectTimeContainer = null!;
    public Label duplicateObjectTime = null!;
    public UISplitObjectButton splitObjectButton = null!;
    public SpeedUpButton speedUpButton = null!;

    public void OnAnySelectedCampObject(GameEntity entity, bool isUp)
    {
        var isKnown = selectedEntityId == entity.uniqueId.id;
        selectedEntityId = entity.uniqueId.id;
        if (!isKnown)
            HideButtons(); // those of another thing come anew, and rest
        // The same selection is told again when the finger is lifted.
        if (!isUp || !isKnown)
            Draw(entity, ConfigManager.GetConfigEntity(entity)!);
    }

    public void OnAnySelectedCampObjectRemoved(GameEntity? entity)
    {
        if (Contexts.game.hasSelectedCampObject) // Its own notification redraws everything.
            return;
        HideButtons();
        selectedEntityId = null;
        SetTitle("");
        SetLevel(0);
        descriptionText.Text = "Tap an object to see its description";
        FitDescription();
        preview.SceneObject.SetActive(false);
    }

    public void OnAnyChestTimer(GameEntity entity, float timer, float duration)
    {
        if (selectedEntityId == null || selectedEntityId != entity.uniqueId.id)
            return;
        if (unlockChestButton.SceneObject.ActiveSelf)
            UpdateContent();
        descriptionText.Text = $"Unlocking... {UIUtils.FormatTime(duration - timer).Replace(' ', '\u00a0')} remaining";
    }

    public void OnAnyChestTimerRemoved(GameEntity entity) => UpdateContent();

    public void OnDuplicateObject(GameEntity entity, string objectId, float remainingTime, string currency) => ShowRemainingTime(remainingTime);

    protected override void OnInitialized()
    {
        infoButton.Clicked += OnInfoButtonClicked;
        sellButton.Clicked += OnSellButtonClicked;
        unlockButton.Clicked += OnUnlockButtonClicked;
        unlockChestButton.Clicked += OnUnlockChestClicked;
        fastForwardButton.Clicked += OnFastForwardClicked;
    }

    protected override void OnBeforeAppear()
    {
        selectedEntityId = null;
        Subscriptions.ListenAll(Contexts.game, this);
        UpdateContent();
    }

    protected override void OnAfterDisappear() => bubble.Clear();

    private void UpdateContent()
    {
        if (Contexts.game.selectedCampObjectEntity is { } selected)
            OnAnySelectedCampObject(selected, isUp: false);
        else
            OnAnySelectedCampObjectRemoved(null);
    }

    private void Draw(GameEntity entity, ConfigEntity record)
    {
        SetLevel(record.hasObjectConfig ? record.objectConfig.level : 0);
        SetTitle(ObjectDescription.ParseObjectInfo(record.hasInfo ? record.info.name : "", record, entity));
        descriptionText.Text = ObjectDescription.ParseObjectInfo(record.hasInfo ? record.info.description : "", record, entity);
        preview.SceneObject.SetActive(true);
        preview.SetObjectId(entity.hasDuplicateObject ? entity.duplicateObject.objectId : record.id.value);
        DrawButtons(entity, record);
        FitDescription();
    }

    private void SetTitle(string? title)
    {
        titleText.Text = title;
        titleText.SceneObject.SetActive(!string.IsNullOrEmpty(title));
    }

    private void SetLevel(int level)
    {
        levelText.Text = level > 0 ? $"LVL\n<size=52>{level}</size>" : "";
        levelText.SceneObject.Parent!.SetActive(level > 0);
        // Without it the mark that reaches over the picture's corner would touch what comes next.
        picture.SizeDelta = new Vector2(PictureSize + (level > 0 ? 0 : 22), PictureSize);
    }
}
