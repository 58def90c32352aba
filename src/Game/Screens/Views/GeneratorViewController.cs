namespace Quorvel.Pinegrove;

/// <summary>A generator pulses while something waits in it to be collected.</summary>
public sealed class GeneratorViewController : Pulse, IEntityListener, IGeneratorListener
{
    public Action? hasObject;
    public Action? doesntHaveObject;

    public void RegisterListeners(GameEntity entity)
    {
        StopPulse();
        entity.AddListeners(this);
    }

    public void OnGenerator(
        GameEntity entity, OrderedDictionary<string, int>? objectRequirements, OrderedDictionary<string, int>? currencyRequirements,
        List<int> actionStorage, float remainingTime, int lastSeed)
    {
        var isReady = actionStorage.Count > 0;
        if (isReady == IsPulsing)
            return;
        if (isReady)
            StartPulse();
        else
            StopPulse();
        (isReady ? hasObject : doesntHaveObject)?.Invoke();
    }
}
