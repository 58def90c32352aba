using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>Describes the selected board object and offers what can be done with it. Of what cannot be selected it tells why.</summary>
public sealed partial class SelectedObjectPanel : Panel, IAnySelectedCampObjectListener, IAnySelectedCampObjectRemovedListener,
    IAnyChestTimerListener, IAnyChestTimerRemovedListener, IDuplicateObjectListener
{
    /// <summary>Seconds after which a note is looked at again: its thing wakes up, or a villager gets what the mist waits for.</summary>
    private const double LookTime = 0.25;

    /// <summary>A merge selects what it has made only when it is done: until then the card stays as it is, and doesn't blink.</summary>
    private const double PatienceTime = 0.3;

    /// <summary>For what nobody has asked for, and looks for first.</summary>
    private const double NewsTime = 5;

    /// <summary>Finds the note that is shown in place of the selected object.</summary>
    private Func<CellNote?>? findNote;
    private CellNote? note;
    private double nextLook;

    /// <summary>When the card of something that is no longer selected empties.</summary>
    private double? emptiesAt;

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

    /// <summary>What a tap on the object takes.</summary>
    public Label tapPrice = null!;
    public UISplitObjectButton splitObjectButton = null!;
    public SpeedUpButton speedUpButton = null!;
    public DemandTag demandTag = null!;

    /// <summary>Null while something else fills the window.</summary>
    public static SelectedObjectPanel? Card => UIManager.Instance?.SceneObject.GetInChildren<SelectedObjectPanel>();

    private static GameContext Game => Contexts.sharedInstance.game;

    /// <summary>The object that the panel was drawn for, as long as it is selected.</summary>
    private GameEntity? DrawnEntity =>
        selectedEntityId != null && Game.GetEntityWithUniqueId(selectedEntityId) is { hasSelectedCampObject: true } entity ? entity : null;

    /// <summary>Tells of a cell for as long as there is something to tell, or until something else is touched.</summary>
    /// <param name="find">Null to go back to the selected object.</param>
    public void Explain(Func<CellNote?>? find)
    {
        if (find == null && findNote == null)
            return;
        findNote = find;
        UpdateContent();
    }

    /// <summary>Says what has happened, where the words hide nothing. Then the card goes back to the selected object.</summary>
    public void Tell(CellNote news)
    {
        var end = Time.UnscaledNow + NewsTime;
        Explain(() => Time.UnscaledNow < end ? news : null);
    }

    public void OnAnySelectedCampObject(GameEntity entity, bool isUp)
    {
        (findNote, note) = (null, null);
        var isKnown = selectedEntityId == entity.uniqueId.id;
        selectedEntityId = entity.uniqueId.id;
        // The same selection is told again when the finger is lifted.
        if (!isUp || !isKnown)
            Draw(entity, ConfigManager.GetConfigEntity(entity)!);
    }

    public void OnAnySelectedCampObjectRemoved(GameEntity entity)
    {
        // Another object's own notification redraws everything, and a note stays.
        if (Game.hasSelectedCampObject || note != null)
            return;
        emptiesAt = Time.UnscaledNow + PatienceTime;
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

    protected override void OnFrame()
    {
        if (emptiesAt < Time.UnscaledNow)
            Empty();
        if (findNote == null || Time.UnscaledNow < nextLook)
            return;
        nextLook = Time.UnscaledNow + LookTime;
        if (findNote() != note)
            UpdateContent();
    }

    protected override void OnBeforeAppear()
    {
        selectedEntityId = null;
        Subscriptions.ListenAll(Game, this);
        UpdateContent();
    }

    protected override void OnAfterDisappear() => bubble.Clear();

    private void UpdateContent()
    {
        note = findNote?.Invoke();
        if (note != null)
            DrawNote(note);
        else if (Game.selectedCampObjectEntity is { } selected)
            OnAnySelectedCampObject(selected, isUp: false);
        else
            Empty();
    }

    private void Empty()
    {
        Clear();
        descriptionText.Text = "Tap an object to see its description";
    }

    private void Clear()
    {
        emptiesAt = null;
        bubble.Clear();
        splitObjectButton.Hide();
        speedUpButton.Hide();
        demandTag.Hide();
        selectedEntityId = null;
        SetTitle("");
        SetLevel(null);
        foreach (var button in (Button[])[infoButton, sellButton, unlockButton, unlockChestButton, fastForwardButton])
            button.SceneObject.SetActive(false);
        duplicateObjectTimeContainer.SetActive(false);
        tapPrice.SceneObject.Parent!.SetActive(false);
        preview.SceneObject.SetActive(false);
        notePicture.SceneObject.SetActive(false);
        FitDescription();
    }

    /// <summary>Nothing can be done with what cannot be selected, except to look up its chain.</summary>
    private void DrawNote(CellNote note)
    {
        Clear();
        SetLevel(note.Thing);
        SetTitle(note.Title);
        descriptionText.Text = note.Text;
        notePicture.Sprite = note.Face ?? (note.Thing?.info.image is { } image ? SpriteManager.GetSprite(image) : null);
        notePicture.SceneObject.SetActive(notePicture.Sprite != null);
        (notePicture.Look, notePicture.Color) = note.IsAsleep ? DeadColor.Asleep : (Look.Normal, Color.White);
        asleep.SceneObject.SetActive(note.IsAsleep);
        infoButton.SceneObject.SetActive(note.Thing is { hasObjectChain: true });
        if (note.Face != null)
            PopUp(notePicture.SceneObject);
    }

    /// <summary>Villagers also speak unasked, while the player looks at the board.</summary>
    private static void PopUp(SceneObject face)
    {
        Tween.CancelAll(face, complete: true);
        face.Transform.LocalScale = Vector3.One * 0.4f;
        Tween.Scale(face, 1, 0.35f).Ease(Easing.Functions.BackEaseOut);
    }

    private void Draw(GameEntity entity, ConfigEntity record)
    {
        emptiesAt = null;
        notePicture.SceneObject.SetActive(false);
        SetLevel(record);
        SetTitle(ObjectDescription.ParseObjectInfo(record.hasInfo ? record.info.name : "", record, entity));
        descriptionText.Text = ObjectDescription.ParseObjectInfo(record.hasInfo ? record.info.description : "", record, entity);
        preview.SceneObject.SetActive(true);
        preview.SetObjectId(entity.hasDuplicateObject ? entity.duplicateObject.objectId : record.id.value);
        infoButton.SceneObject.SetActive(record.hasObjectChain);

        sellButton.SceneObject.SetActive(record.IsSellable());
        if (record.IsSellable())
            sellPriceText.Text = string.Create(CultureInfo.InvariantCulture, $"{Constants.UI.SpriteTags.GetCurrencyRichText(record.objectConfig.sellCostCurrency!)}{record.objectConfig.sellCost}");
        var isPaidWithEnergy = record is { hasTapActionConfig: true, tapActionConfig.tapCostCurrency: Constants.Currencies.ENERGY };
        tapPrice.SceneObject.Parent!.SetActive(isPaidWithEnergy);
        if (isPaidWithEnergy)
            tapPrice.Text = $"Tap {Constants.UI.SpriteTags.FormatCurrency(Constants.Currencies.ENERGY, record.tapActionConfig.tapCost)}";
        var isLockedChest = record.hasTimedChestConfig && !entity.isUnlockedChest;
        DrawChest(entity, record, isLockedChest);
        DrawBubble(entity, isLockedChest);
        speedUpButton.Show(entity);
        splitObjectButton.Show(entity);
        demandTag.Show(entity);
        FitDescription();
    }

    private void DrawChest(GameEntity entity, ConfigEntity record, bool isLocked)
    {
        unlockChestButton.SceneObject.SetActive(isLocked && !entity.hasChestTimer);
        fastForwardButton.SceneObject.SetActive(isLocked && entity.hasChestTimer);
        // What is said of a closed chest helps nobody who is emptying it.
        if (record.hasTimedChestConfig && !isLocked)
            descriptionText.Text = "Open! Tap until it is empty.";
        if (!isLocked)
            return;
        if (entity.hasChestTimer)
        {
            descriptionText.Text = "Unlocking...";
            fastForwardText.Text = $"Fast Forward\n{Constants.UI.SpriteTags.FormatCurrency(record.tapActionConfig.tapCostCurrency!, record.tapActionConfig.tapCost)}";
        }
        else
        {
            unlockChestText.Text = $"UNLOCK\n{UIUtils.FormatTime(record.timedChestConfig.unlockTime)}";
        }
    }

    private void DrawBubble(GameEntity entity, bool isLockedChest)
    {
        bubble.Clear();
        unlockButton.SceneObject.SetActive(entity.hasDuplicateObject && !isLockedChest);
        duplicateObjectTimeContainer.SetActive(entity.hasDuplicateObject);
        if (!entity.hasDuplicateObject)
            return;
        unlockText.Text = $"Unlock {Constants.UI.SpriteTags.FormatCurrency(entity.GetDupeUnlockCurrency(), entity.GetDupeUnlockCost())}";
        bubble.Add(() => entity.AddDuplicateObjectListener(this), () => entity.RemoveListeners(this));
        ShowRemainingTime(entity.duplicateObject.remainingTime);
    }

    private void ShowRemainingTime(float seconds) =>
        duplicateObjectTime.Text = UIUtils.FormatTimee(UIUtils.ToSpan(seconds), UIUtils.TimeFlags.Seconds);

    private void SetTitle(string? title)
    {
        titleText.Text = title;
        titleText.SceneObject.SetActive(!string.IsNullOrEmpty(title));
    }

    private void SetLevel(ConfigEntity? record)
    {
        var level = record is { hasObjectConfig: true } ? record.objectConfig.level : 0;
        levelText.Text = level > 0 ? $"LVL\n<size=52>{level}</size>" : "";
        levelText.SceneObject.Parent!.SetActive(level > 0);
        bestMark.SceneObject.SetActive(record?.GetRank() == 1);
        // Without it the words stand beside the picture, whose mark reaches over its corner.
        wordsLayout.Padding = wordsLayout.Padding with { Left = level > 0 ? 0 : 22 };
    }

    private void OnInfoButtonClicked()
    {
        if ((note?.Thing ?? (Game.selectedCampObjectEntity is { } selected ? ConfigManager.GetConfigEntity(selected) : null)) is { } record)
            ChainInfoPopup.Show(record.objectChain.id);
        SendEvent("info");
    }

    private void OnSellButtonClicked()
    {
        if (Game.selectedCampObjectEntity is { } selected && ConfigManager.GetConfigEntity(selected)!.IsSellable())
            selected.isSellObject = true;
        SendEvent("sell");
    }

    private void OnUnlockButtonClicked()
    {
        if (Game.selectedCampObjectEntity is { hasDuplicateObject: true } selected
            && GameServices.Wallet.CanPayOrShop(selected.GetDupeUnlockCurrency(), selected.GetDupeUnlockCost()))
        {
            selected.isOpenDuplicateObject = true;
        }
        SendEvent("unlock");
    }

    private void OnUnlockChestClicked()
    {
        if (DrawnEntity is { } chest)
            chest.isUnlockChestCmd = true;
        SendEvent("unlock_chest");
    }

    private void OnFastForwardClicked()
    {
        if (DrawnEntity is { } chest)
            chest.isFastForwardChestCmd = true;
        SendEvent("fast_forward");
    }

    private static void SendEvent(string type) => AnalyticsUtils.SendUIEvent(type, nameof(SelectedObjectPanel));
}
