namespace Quorvel.Pinegrove;

/// <summary>A generator pulses while something waits in it to be collected.</summary>
public sealed class GeneratorViewController : Pulse, IEntityListener, IGeneratorListener
{
    private bool wasReady;

    public Action? hasObject;
    public Action? doesntHaveObject;

    /// <summary>Something may have waited since before the generator was seen, such as in one that comes out of the storage.</summary>
    public void RegisterListeners(GameEntity entity)
    {
        entity.AddListeners(this);
        SetReady(entity is { hasGenerator: true, generator.actionStorage.Count: > 0 });
    }

    public void UnregisterListeners(GameEntity entity)
    {
        entity.RemoveListeners(this);
        SetReady(false);
    }

    public void OnGenerator(
        GameEntity entity, OrderedDictionary<string, int>? objectRequirements, OrderedDictionary<string, int>? currencyRequirements,
        List<int> actionStorage, float remainingTime, int lastSeed) => SetReady(actionStorage.Count > 0);

    private void SetReady(bool isReady)
    {
        IsPulsing = isReady;
        if (isReady == wasReady)
            return;
        wasReady = isReady;
        (isReady ? hasObject : doesntHaveObject)?.Invoke();
    }
}
