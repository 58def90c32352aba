namespace Quorvel.Pinegrove;

/// <summary>A generator pulses while something waits in it to be collected.</summary>
public sealed class GeneratorViewController : Pulse, IEntityListener, IGeneratorListener
{
    public Action? hasObject;
    public Action? doesntHaveObject;

    private GameEntity? gameEntity;

    public void RegisterListeners(GameEntity entity)
    {
        gameEntity = entity;
        SetReady(false);
        entity.AddListeners(this);
    }

    public void OnGenerator(
        GameEntity entity, OrderedDictionary<string, int>? objectRequirements, OrderedDictionary<string, int>? currencyRequirements,
        List<int> actionStorage, float remainingTime, int lastSeed)
    {
        var isReady = actionStorage.Count > 0;
        if (isReady != IsPulsing)
            SetReady(isReady);
    }

    /// <summary>Something may have waited since before the generator was seen, such as in one that comes out of the storage.</summary>
    protected override void OnEnabled() => SetReady(gameEntity is { hasGenerator: true, generator.actionStorage.Count: > 0 });

    private void SetReady(bool isReady)
    {
        var isNews = isReady != IsPulsing;
        if (isReady)
            StartPulse();
        else
            StopPulse();
        if (isNews)
            (isReady ? hasObject : doesntHaveObject)?.Invoke();
    }
}
