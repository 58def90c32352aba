namespace Quorvel.Pinegrove;

/// <summary>Puts a clock over each bubble that holds an object.</summary>
public sealed class DuplicateObjectContextUISystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.DuplicateObject, GameMatcher.View).AddedOrRemoved())
{
    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
            entity.SetUi(DupeContextUI.Path, entity.hasDuplicateObject);
    }
}
