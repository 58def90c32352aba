namespace Quorvel.Pinegrove;

/// <summary>Brings the packs of the player's level, each once in a player's life.</summary>
public sealed class UnlockShopPackSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.PlayerLevel)
{
    private readonly PlayerContext playerContext = contexts.player;

    protected override void Execute(List<PlayerEntity> entities)
    {
        var player = playerContext.playerDataEntity!;
        var shown = player.GetShowedSpecialPacks();
        foreach (var record in ConfigManager.GetConfigEntities(ConfigMatcher.TimedShopProductConfig))
        {
            var (id, level) = (record.id.value, record.timedShopProductConfig.unlockPlayerLevel);
            if (level > 0 && player.playerLevel.value >= level && !shown.Contains(id) && playerContext.GetEntityWithSpecialPack(id) == null)
                playerContext.CreateEntity().AddCreateSpecialPackCmd(id);
        }
    }
}
