namespace Quorvel.Pinegrove;

/// <summary>Sparks and a pulse on objects that the player can use energy on.</summary>
public sealed class EnergyHintController : Pulse, ICampObjectView,
    IEnergyHintListener, IEnergyHintRemovedListener, ITapCooldownListener, ITapCooldownRemovedListener, ITapCounterListener,
    IEnergyBoosterListener, IEnergyBoosterRemovedListener
{
    private readonly Subscriptions subscriptions = new();
    private GameEntity? shown;
    private ConfigEntity config = null!;

    /// <summary>Holds the particles.</summary>
    public SceneObject effect = null!;
    public Action? hasBooster;
    public Action? doesntHaveBooster;

    public void Show(GameEntity entity)
    {
        var player = Contexts.sharedInstance.player.playerDataEntity!;
        (shown, config) = (entity, ConfigManager.GetConfigEntity(entity)!);
        subscriptions.ListenAll(entity, this);
        subscriptions.ListenAll(player, this);
        TellBooster(player);
        Refresh();
    }

    public void Destroy(GameEntity entity)
    {
        subscriptions.Clear();
        shown = null;
        Switch(false);
    }

    /// <summary>All objects get the mark at once, and begin together.</summary>
    public void OnEnergyHint(GameEntity entity)
    {
        Switch(false);
        Refresh();
    }

    public void OnEnergyHintRemoved(GameEntity entity) => Refresh();

    public void OnTapCooldown(GameEntity entity, float timer) => Refresh();

    public void OnTapCooldownRemoved(GameEntity entity) => Refresh();

    public void OnTapCounter(GameEntity entity, int counter, int currentTapCharge) => Refresh();

    public void OnEnergyBooster(PlayerEntity entity, float remainingTime, float totalTime, int usageAmount) => TellBooster(entity);

    public void OnEnergyBoosterRemoved(PlayerEntity entity) => TellBooster(entity);

    private void TellBooster(PlayerEntity player) => (player.hasEnergyBooster ? hasBooster : doesntHaveBooster)?.Invoke();

    private void Refresh() => Switch(shown is { isEnergyHint: true } && TapCooldownSystem.HasCharge(shown, config));

    private void Switch(bool isOn)
    {
        effect.SetActive(isOn);
        IsPulsing = isOn;
    }
}
