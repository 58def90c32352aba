namespace Quorvel.Pinegrove;

/// <summary>Refills the charges of the selected object for a price, while it has none.</summary>
public sealed class SpeedUpButton : Behaviour, ITapCooldownListener, ITapCooldownRemovedListener, ITapCounterListener
{
    private readonly Subscriptions subscriptions = new();
    private GameContext game = null!;
    private string? gameEntityId;
    private ConfigEntity? configEntity;

    public Button button = null!;
    public Label text = null!;

    /// <summary>Raised when the button comes or goes while its object stays selected: it takes room from what stands beside it.</summary>
    public event Action? Toggled;

    private static string Currency => GeneralVariablesConfig.Instance.tapCooldownSpeedUpCostCurrency!;

    private static int Cost => GeneralVariablesConfig.Instance.tapCooldownSpeedUpCost;

    public void OnTapCooldown(GameEntity entity, float timer) => Refresh();

    public void OnTapCooldownRemoved(GameEntity entity) => Refresh();

    public void OnTapCounter(GameEntity entity, int counter, int currentTapCharge) => Refresh();

    public void Show(GameEntity entity)
    {
        subscriptions.Clear();
        (game, gameEntityId, configEntity) = (entity.Context, entity.uniqueId.id, ConfigManager.GetConfigEntity(entity));
        subscriptions.ListenAll(entity, this);
        Refresh();
    }

    public void Hide()
    {
        subscriptions.Clear();
        gameEntityId = null;
        SceneObject.SetActive(false);
    }

    protected override void OnAwake() => button.Clicked += OnClicked;

    private void OnClicked()
    {
        if (GameServices.Wallet.CanPayOrShop(Currency, Cost) && game.selectedCampObjectEntity is { } selected)
            selected.isSpeedUpTapCooldown = true;
    }

    private void Refresh()
    {
        var isEmpty = gameEntityId != null
            && game.GetEntityWithUniqueId(gameEntityId) is { } entity
            && !TapCooldownSystem.HasCharge(entity, configEntity!);
        if (isEmpty)
            text.Text = $"Speed Up {Constants.UI.SpriteTags.FormatCurrency(Currency, Cost)}";
        if (isEmpty == SceneObject.ActiveSelf)
            return;
        SceneObject.SetActive(isEmpty);
        Toggled?.Invoke();
    }
}
