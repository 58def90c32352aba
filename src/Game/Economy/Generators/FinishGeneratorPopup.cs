namespace Quorvel.Pinegrove;

public sealed class FinishGeneratorPopupProperties : ThingPopupProperties;

/// <summary>Tells how long a generator still works, and ends the work for gems. It goes when the work is done.</summary>
public sealed class FinishGeneratorPopup : Popup<FinishGeneratorPopupProperties>, IGeneratingListener, IGeneratingRemovedListener
{
    public Label popupTitle = null!;
    public Label objectTitle = null!;
    public Label remainingTimeText = null!;
    public Label buttonText = null!;
    public Button finishButton = null!;
    public ObjectPreview objectPreview = null!;
    public Image imagePreview = null!;

    private GameEntity Entity => Shown.entity;

    public override void Build()
    {
        var frame = Frame("", new Vector2(880, 860));
        popupTitle = frame.Title!;
        (objectPreview, imagePreview) = Kit.RecordSlot(frame.Content, new Vector2(0, 178), 230);
        objectTitle = Kit.TextAt(frame.Content, TextLook.Name, new Vector2(0, 18), new Vector2(700, 66));
        remainingTimeText = Kit.Clock(frame.Content, new Vector2(0, -72));
        (finishButton, buttonText) = frame.PriceButton(width: 500);
        // The phrase makes its price large; all of it is drawn smaller, so that this button speaks like the others.
        buttonText.FontSize = 60;
        buttonText.Rect.LocalScale = new Vector3(0.7f, 0.7f, 1);
    }

    public void OnGenerating(GameEntity entity, float duration, float generateTime) => Draw(duration - generateTime);

    public void OnGeneratingRemoved(GameEntity entity) => Close();

    protected override void OnInitialized() => finishButton.Clicked += OnFinishButtonClicked;

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Entity, this);
        var record = ConfigManager.GetConfigEntity(Entity)!;
        popupTitle.Text = record.info.name;
        objectTitle.Text = RecordPicture.ShowContent(record.generatorConfig.action, objectPreview, imagePreview);
        if (Entity.hasGenerating)
            Draw(Entity.generating.duration - Entity.generating.generateTime);
    }

    private int Draw(float remaining)
    {
        var cost = FinishGeneratorSystem.GetFinishCost(remaining);
        remainingTimeText.Text = UIUtils.FormatTime(remaining);
        buttonText.Text = "FINISH <size=70>" + (cost <= 0 ? "FREE" : Constants.UI.SpriteTags.FormatCurrency(Constants.Currencies.GEM, cost));
        return cost;
    }

    private void OnFinishButtonClicked()
    {
        if (Entity.hasGenerating)
        {
            if (GameServices.Wallet.CanPayOrShop(Constants.Currencies.GEM, Draw(Entity.generating.duration - Entity.generating.generateTime)))
            {
                Entity.isFinishGenerator = true;
                AppServices.Audio.PlayEffect(Constants.Audio.Clip.JUICE_PRODUCTION_RUSHED);
            }
            else
            {
                AnalyticsUtils.SendStoreFunnelEvent("iap", "storeOpen", null, UIIDs.Popups.FINISH_GENERATOR);
            }
        }
        AnalyticsUtils.SendUIEvent("finish", nameof(FinishGeneratorPopup));
    }
}
