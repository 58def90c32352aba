namespace Quorvel.Pinegrove;

/// <summary>Puts a clock over the chest that is being unlocked.</summary>
public sealed class TimedChestContextUISystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.ChestTimer, GameMatcher.View).AddedOrRemoved())
{
    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
            entity.SetUi(TimedChestContextUI.Path, entity.hasChestTimer);
    }
}
