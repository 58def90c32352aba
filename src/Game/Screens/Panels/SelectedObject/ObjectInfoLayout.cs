using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>A small folding card about the selected object, for any screen. Nothing shows it yet.</summary>
public sealed class ObjectInfoLayout : Behaviour, IWidget, IAnySelectedCampObjectListener, IAnySelectedCampObjectRemovedListener
{
    private readonly Subscriptions listener = new();

    public Button toggleButton = null!;

    /// <summary>What folds away.</summary>
    public SceneObject container = null!;
    public Label name = null!;
    public Label description = null!;
    public Button infoButton = null!;
    public Button sellButton = null!;
    public Label sellText = null!;

    private static GameContext Game => Contexts.sharedInstance.game;

    /// <summary>A card with a round button beside it that folds it away and back.</summary>
    public override void Build()
    {
        Rect.SizeDelta = new Vector2(720, 170);
        var toggle = Kit.RoundButton(SceneObject, "icon-info", 96);
        toggle.Image.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(48, 0));
        container = Kit.Card(SceneObject, new Vector2(610, 170)).SceneObject;
        container.Rect.CenterAt(new Vector2(1, 0.5f), new Vector2(-305, 0));
        name = Kit.Text(container, TextLook.Name, align: TextAlign.Left);
        name.Rect.Stretch(left: 28, bottom: 96, right: 220, top: 14);
        description = Kit.Text(container, TextLook.Note, align: TextAlign.Left);
        description.Rect.Stretch(left: 28, bottom: 22, right: 220, top: 72);
        var chain = Kit.RoundButton(container, "icon-next", 64);
        chain.Image.Rect.CenterAt(Vector2.One, new Vector2(-26, -20));
        var sell = Kit.Button(container, ButtonColor.Orange, "", new Vector2(180, 110));
        sell.Image.Rect.CenterAt(new Vector2(1, 0.5f), new Vector2(-108, 2));
        (sell.Label.FontSize, sell.Label.AutoSize) = (30, false);
        toggleButton = toggle.Button;
        infoButton = chain.Button;
        (sellButton, sellText) = sell;
    }

    public void OnInitialize()
    {
        toggleButton.Clicked += OnToggleButtonClicked;
        infoButton.Clicked += OnInfoButtonClicked;
        sellButton.Clicked += OnSellButtonClicked;
    }

    public void OnAppear(IScreen screen)
    {
        listener.ListenAll(Game, this);
        UpdateContent();
    }

    public void OnDisappear(IScreen screen) => listener.Clear();

    public void OnAnySelectedCampObject(GameEntity entity, bool isUp) => UpdateContent();

    public void OnAnySelectedCampObjectRemoved(GameEntity entity) => UpdateContent();

    private void OnToggleButtonClicked() => container.SetActive(!container.ActiveInHierarchy);

    private static void OnInfoButtonClicked()
    {
        if (Game.selectedCampObjectEntity is { } selected)
            ChainInfoPopup.Show(ConfigManager.GetConfigEntity(selected)!.objectChain.id);
    }

    private static void OnSellButtonClicked()
    {
        if (Game.selectedCampObjectEntity is { } selected)
            selected.isSellObject = true;
    }

    private void UpdateContent()
    {
        var record = Game.selectedCampObjectEntity is { } selected ? ConfigManager.GetConfigEntity(selected) : null;
        var info = record is { hasInfo: true } ? record.info : null;
        name.Text = info?.name;
        description.Text = info?.description;
        name.SceneObject.SetActive(info != null);
        description.SceneObject.SetActive(info != null);
        infoButton.SceneObject.SetActive(record is { hasObjectChain: true });
        var price = Game.selectedCampObjectEntity is { } thing ? SellCampObjectSystem.GetPrice(thing) : null;
        sellButton.SceneObject.SetActive(price != null);
        if (price is var (currency, amount))
            sellText.Text = string.Create(CultureInfo.InvariantCulture, $"Sell\n{amount} {ConfigManager.GetConfigEntity(currency)!.info.name}");
    }
}
