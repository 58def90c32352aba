namespace Quorvel.Pinegrove;

/// <summary>Lets the time of the packs on offer pass, and takes them away at its end.</summary>
public sealed class SpecialPackSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<PlayerEntity> packs = contexts.player.GetGroup(PlayerMatcher.SpecialPack);

    public void Execute()
    {
        foreach (var entity in packs.GetEntities())
        {
            var pack = entity.specialPack;
            if (GameServices.TimeService.FrameTime.CountUp(ref pack.timer))
                entity.ReplaceSpecialPack(pack.productId, pack.duration, pack.timer);
            if (entity.specialPack.timer >= entity.specialPack.duration)
                entity.Destroy();
        }
    }
}
