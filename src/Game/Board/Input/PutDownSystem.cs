namespace Quorvel.Pinegrove;

/// <summary>An object counts as put down for the frame in which it is released.</summary>
public sealed class PutDownSystem(Contexts contexts) : ICleanupSystem
{
    private readonly IGroup<GameEntity> putDown = contexts.game.GetGroup(GameMatcher.PutDown);

    public void Cleanup()
    {
        foreach (var entity in putDown.GetEntities())
            entity.isPutDown = false;
    }
}
