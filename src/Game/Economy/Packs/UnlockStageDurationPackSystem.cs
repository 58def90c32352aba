namespace Quorvel.Pinegrove;

/// <summary>Brings the packs of certain days, by the server's clock.</summary>
public sealed class UnlockStageDurationPackSystem(Contexts contexts) : IExecuteSystem
{
    private readonly PlayerContext playerContext = contexts.player;
    private readonly ICollector<PlayerEntity> newDates = contexts.player.CreateCollector(PlayerMatcher.ServerTimeFetched, PlayerMatcher.GameEvent.Removed());
    private readonly IGroup<PlayerEntity> upcoming = contexts.player.GetGroup(PlayerMatcher.UpcomingTimedSpecialPack);

    public void Execute()
    {
        if (!playerContext.isServerTimeFetched)
            return;
        if (newDates.Count > 0)
        {
            FindPacks(GameServices.TimeService.ServerTime);
            newDates.Clear();
        }
        if (upcoming.Count > 0)
            StartDuePacks(GameServices.TimeService.ServerTime);
    }

    private void FindPacks(long now)
    {
        var shown = playerContext.playerDataEntity!.GetShowedSpecialPacks();
        foreach (var record in ConfigManager.GetConfigEntities(ConfigMatcher.AllOf(ConfigMatcher.ShopProductConfig, ConfigMatcher.TimedShopProductConfig)))
        {
            var (id, start, duration) = (record.id.value, GetStart(record, now), record.timedShopProductConfig.duration);
            if (shown.Contains(id) || playerContext.GetEntityWithUpcomingTimedSpecialPack(id) != null || playerContext.GetEntityWithSpecialPack(id) != null)
                continue;
            if (now < start)
                playerContext.CreateEntity().AddUpcomingTimedSpecialPack(id, start);
            else if (start < now && now < start + duration)
                playerContext.CreateEntity().AddCreateSpecialPackCmd(id);
        }
    }

    /// <summary>A pack of a live event comes again with it.</summary>
    private static int GetStart(ConfigEntity pack, long now)
    {
        var start = pack.timedShopProductConfig.unlockEpoch;
        var stage = pack.shopProductConfig.stageId;
        if (string.IsNullOrEmpty(stage)
            || ConfigManager.GetConfigEntities(ConfigMatcher.EventConfig).FirstOrDefault(record => record.eventConfig.stageId == stage) is not { } gameEvent)
            return start;
        gameEvent.eventConfig.Return(now);
        return start + gameEvent.eventConfig.Delay;
    }

    private void StartDuePacks(long now)
    {
        foreach (var entity in upcoming.GetEntities().Where(entity => entity.upcomingTimedSpecialPack.showEpoch < now))
        {
            var id = entity.upcomingTimedSpecialPack.packId;
            if (playerContext.GetEntityWithSpecialPack(id) == null)
                playerContext.CreateEntity().AddCreateSpecialPackCmd(id);
            entity.Destroy();
        }
    }
}
