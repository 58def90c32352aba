namespace Quorvel.Pinegrove;

/// <summary>Puts a pack on offer, and remembers that the player has seen it.</summary>
public sealed class CreateSpecialPackSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.CreateSpecialPackCmd)
{
    private readonly PlayerContext playerContext = contexts.player;

    protected override void Execute(List<PlayerEntity> entities)
    {
        foreach (var request in entities)
        {
            var id = request.createSpecialPackCmd.packId;
            if (playerContext.GetEntityWithSpecialPack(id) == null)
            {
                var shown = playerContext.playerDataEntity!.GetShowedSpecialPacks();
                if (!shown.Contains(id))
                    shown.Add(id);
                playerContext.CreateEntity().AddSpecialPack(id, ConfigManager.GetConfigEntity(id)!.timedShopProductConfig.duration, 0);
            }
            request.Destroy();
        }
    }
}
