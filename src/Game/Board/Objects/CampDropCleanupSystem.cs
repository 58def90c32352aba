namespace Quorvel.Pinegrove;

/// <summary>The mark of a dropped reward lasts one frame.</summary>
public sealed class CampDropCleanupSystem(Contexts contexts) : ICleanupSystem
{
    private readonly IGroup<GameEntity> dropped = contexts.game.GetGroup(GameMatcher.CampDrop);

    public void Cleanup()
    {
        foreach (var entity in dropped.GetEntities())
            entity.isCampDrop = false;
    }
}
