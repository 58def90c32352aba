namespace Quorvel.Pinegrove;

public sealed class GeneratorPopupProperties : ThingPopupProperties;

/// <summary>Shows what a generator asks for and what it will make of it, and feeds it.</summary>
public sealed class GeneratorPopup : Popup<GeneratorPopupProperties>, IGeneratorRequirementProgressionListener
{
    public RectTransform container = null!;

    /// <summary>Without the list of requirements.</summary>
    public float minHeight = 580;
    public Label title = null!;
    public RectTransform requirementsListRect = null!;
    public ListController requirementsList = null!;
    public ObjectPreview objectPreview = null!;
    public Image imagePreview = null!;
    public Label resultText = null!;
    public Label timeText = null!;
    public TextButton makeButton;

    private GameEntity Entity => Shown.entity;

    public override void Build()
    {
        var frame = Frame("", new Vector2(860, 580));
        (title, container) = (frame.Title!, frame.Panel.Rect);
        var list = Kit.Box(frame.Content, "Requirements", new Vector2(700, 0));
        requirementsListRect = list.Rect;
        requirementsListRect.PlaceAt(new Vector2(0.5f, 1), requirementsListRect.SizeDelta);
        list.Add<StackLayout>(static stack => (stack.Vertical, stack.Spacing, stack.Align) = (true, 14, TextAlign.Upper));
        list.Add<FitContent>();
        requirementsList = list.Add<ListController>(static list => list.elementTemplate = UIGeneratorRequirementEntry.Build);
        var result = Kit.Box(frame.Content, "Result", new Vector2(700, 170));
        result.Rect.PlaceAt(new Vector2(0.5f, 0), result.Rect.SizeDelta, new Vector2(0, 168));
        Kit.Icon(result, "arrow-hint", 84).Rect.AnchoredPosition = new Vector2(-262, 0);
        (objectPreview, imagePreview) = Kit.RecordSlot(result, new Vector2(-120, 0), 160);
        resultText = Kit.TextAt(result, TextLook.Name, new Vector2(160, 42), new Vector2(360, 80));
        resultText.Align = TextAlign.Left;
        timeText = Kit.Clock(result, new Vector2(104, -40), new Vector2(220, 62));
        makeButton = frame.PriceButton(ButtonColor.Orange, "Make it");
    }

    public void OnGeneratorRequirementProgression(
        GameEntity entity, OrderedDictionary<string, List<GameEntity>> currentObjectAmounts, bool currentCurrencyAffordability) => UpdateRequirements();

    protected override void OnInitialized() => makeButton.Button.Clicked += OnMakeButtonClicked;

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Entity, this);
        var record = ConfigManager.GetConfigEntity(Entity)!;
        title.Text = record.info.name;
        requirementsList.ClearList();
        foreach (var (id, amount) in Entity.generator.objectRequirements ?? [])
            requirementsList.AddElement<UIGeneratorRequirementEntry>(entry => entry.Set(id, amount, Entity.CountObjects(id), false));
        foreach (var (id, amount) in Entity.generator.currencyRequirements ?? [])
            requirementsList.AddElement<UIGeneratorRequirementEntry>(entry => entry.Set(id, amount, GameServices.Wallet.GetCurrency(id), true));
        resultText.Text = RecordPicture.ShowContent(record.generatorConfig.action, objectPreview, imagePreview);
        timeText.Text = UIUtils.FormatTime(record.generatorConfig.timeToProduce);
        makeButton.SetInteractable(Entity.IsAllRequirementsFilled(), ButtonColor.Orange);
        container.SizeDelta = new Vector2(container.SizeDelta.x, minHeight + requirementsListRect.Size.y);
    }

    private void UpdateRequirements()
    {
        var state = Entity.generator;
        foreach (var entry in requirementsList.GetElements().Select(static element => element.Need<UIGeneratorRequirementEntry>()))
        {
            if (entry.IsCurrency)
                entry.UpdateProgression(state.currencyRequirements![entry.Id], GameServices.Wallet.GetCurrency(entry.Id));
            else
                entry.UpdateProgression(state.objectRequirements![entry.Id], Entity.CountObjects(entry.Id));
        }
        makeButton.SetInteractable(Entity.IsAllRequirementsFilled(), ButtonColor.Orange);
    }

    private void OnMakeButtonClicked()
    {
        AnalyticsUtils.SendUIEvent("make", nameof(GeneratorPopup));
        if (Entity.IsEnabled)
        {
            Entity.isFillGenerator = true;
            AppServices.Audio.PlayEffect(Constants.Audio.Clip.JUICE_PRODUCTION_STARTED);
        }
        Close();
    }
}
