namespace Quorvel.Pinegrove;

/// <summary>Lets the time of the packs on offer pass, and takes them away at its end.</summary>
public sealed class SpecialPackSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<PlayerEntity> packs = contexts.player.GetGroup(PlayerMatcher.SpecialPack);

    public void Execute()
    {
        foreach (var entity in packs.GetEntities())
        {
            var (id, duration, timer) = (entity.specialPack.productId, entity.specialPack.duration, entity.specialPack.timer);
            if (GameServices.TimeService.FrameTime.CountUp(ref timer))
                entity.ReplaceSpecialPack(id, duration, timer);
            else
                entity.specialPack.timer = timer;
            if (timer >= duration)
                entity.Destroy();
        }
    }
}
