namespace Quorvel.Pinegrove;

/// <summary>Reports every chest that the player gets, also those that were found asleep and woken.</summary>
public sealed class ChestTrackerSystem(Contexts contexts) : IExecuteSystem
{
    private readonly ObtainedObjects obtained = new(contexts);

    public void Execute()
    {
        foreach (var entity in obtained.Take())
        {
            if (entity.isCampObject && ConfigManager.GetConfigEntity(entity) is { hasTapActionConfig: true } config && config.HasTag("Chest"))
                AnalyticsUtils.SendChestEvent("get", entity);
        }
    }
}
