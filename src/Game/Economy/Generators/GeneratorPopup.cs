namespace Quorvel.Pinegrove;

public sealed class GeneratorPopupProperties : PopupProperties
{
    public required GameEntity entity;
}

/// <summary>Shows what a generator asks for and what it will make of it, and feeds it.</summary>
public sealed class GeneratorPopup : Popup<GeneratorPopupProperties>, IGeneratorRequirementProgressionListener
{
    public RectTransform container = null!;

    /// <summary>Without the list of requirements.</summary>
    public float minHeight = 580;
    public Label title = null!;
    public RectTransform requirementsListRect = null!;
    public ListController requirementsList = null!;
    public GeneratorResult result = null!;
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
        list.Add<StackLayout>(static stack =>
        {
            stack.Vertical = true;
            stack.Spacing = 14;
            stack.Align = TextAlign.Upper;
        });
        list.Add<FitContent>();
        requirementsList = list.Add<ListController>(static list => list.elementTemplate = UIGeneratorRequirementEntry.Build);
        var row = Kit.Box(frame.Content, "Result", new Vector2(700, 170));
        row.Rect.PlaceAt(new Vector2(0.5f, 0), row.Rect.SizeDelta, new Vector2(0, 168));
        row.Add<StackLayout>(static stack => stack.Spacing = 26);
        Kit.Icon(row, "arrow-hint", 84);
        result = GeneratorResult.Build(row, 150);
        var words = Kit.Box(row, "Words", new Vector2(270, 160));
        resultText = Kit.TextAt(words, TextLook.Name with { Size = 36 }, new Vector2(0, 40), new Vector2(270, 92));
        resultText.Align = TextAlign.Left;
        timeText = Kit.Clock(words, new Vector2(0, -50), new Vector2(230, 58));
        makeButton = Kit.FootButton(frame, ButtonColor.Orange, "Make it");
        makeButton.ExplainRest(FindMissing);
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
        resultText.Text = result.Show(record.generatorConfig.action);
        timeText.Text = UIUtils.FormatTime(record.generatorConfig.timeToProduce.Greatest);
        makeButton.SetInteractable(Entity.IsAllRequirementsFilled(), ButtonColor.Orange);
        container.SizeDelta = new Vector2(container.SizeDelta.x, minHeight + requirementsListRect.Size.y);
    }

    /// <summary>Nothing may be missing when the fire has just been fed in another way.</summary>
    private string? FindMissing()
    {
        foreach (var (id, amount) in Entity.generator.objectRequirements ?? [])
        {
            if (amount - Entity.CountObjects(id) is var left and > 0)
                return $"{left} more {Constants.UI.SpriteTags.GetRichText(id)}";
        }
        foreach (var (currency, price) in Entity.generator.currencyRequirements ?? [])
        {
            if (!GameServices.Wallet.CanAfford(currency, price))
                return GameServices.Wallet.TellMissing(currency, price);
        }
        return null;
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
