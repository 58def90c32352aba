namespace Quorvel.Pinegrove;

/// <summary>Taps last for the frame in which they happen.</summary>
public sealed class TapCleanUpSystem(Contexts contexts) : ICleanupSystem
{
    private readonly IGroup<GameEntity> tapped = contexts.game.GetGroup(GameMatcher.Tapped);
    private readonly IGroup<GameEntity> doubleTapped = contexts.game.GetGroup(GameMatcher.DoubleTapped);

    public void Cleanup()
    {
        foreach (var entity in tapped.GetEntities())
            entity.isTapped = false;
        foreach (var entity in doubleTapped.GetEntities())
            entity.isDoubleTapped = false;
    }
}
