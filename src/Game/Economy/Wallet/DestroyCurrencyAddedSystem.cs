namespace Quorvel.Pinegrove;

/// <summary>Ends the records of gains, after the quests have counted them.</summary>
public sealed class DestroyCurrencyAddedSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<PlayerEntity> added = contexts.player.GetGroup(PlayerMatcher.CurrencyAdded);

    public void Execute()
    {
        foreach (var record in added.GetEntities())
            record.Destroy();
    }
}
