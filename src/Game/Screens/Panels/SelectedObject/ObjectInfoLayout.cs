using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>A small folding card about the selected object, for any screen.</summary>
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

    public void OnPropertiesSet(IScreen screen) { }

    public void OnInitialize()
    {
        toggleButton.Clicked += () => container.SetActive(!container.ActiveInHierarchy);
        infoButton.Clicked += static () =>
        {
            if (Game.selectedCampObjectEntity is { } selected)
                ChainInfoPopup.Show(ConfigManager.GetConfigEntity(selected)!.objectChain.id);
        };
        sellButton.Clicked += static () =>
        {
            if (Game.selectedCampObjectEntity is { } selected)
                selected.isSellObject = true;
        };
    }

    public void OnAppear(IScreen screen)
    {
        listener.Clear();
        listener.ListenAll(Game, this);
        UpdateContent();
    }

    public void OnDisappear(IScreen screen) => listener.Clear();

    public void OnAnySelectedCampObject(GameEntity entity, bool isUp) => UpdateContent();

    public void OnAnySelectedCampObjectRemoved(GameEntity entity) => UpdateContent();

    private void UpdateContent()
    {
        var record = Game.selectedCampObjectEntity is { } selected ? ConfigManager.GetConfigEntity(selected) : null;
        var info = record is { hasInfo: true } ? record.info : null;
        name.Text = info?.name;
        description.Text = info?.description;
        name.SceneObject.SetActive(info != null);
        description.SceneObject.SetActive(info != null);
        infoButton.SceneObject.SetActive(record is { hasObjectChain: true });
        sellButton.SceneObject.SetActive(record?.IsSellable() == true);
        if (record?.IsSellable() == true)
        {
            var currency = ConfigManager.GetConfigEntity(record.objectConfig.sellCostCurrency)!.info.name;
            sellText.Text = string.Create(CultureInfo.InvariantCulture, $"Sell\n{record.objectConfig.sellCost} {currency}");
        }
    }
}
