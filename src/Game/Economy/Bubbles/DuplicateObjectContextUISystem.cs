namespace Quorvel.Pinegrove;

/// <summary>Puts a clock over each bubble that holds an object.</summary>
public sealed class DuplicateObjectContextUISystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game)
{
    protected override ICollector<GameEntity> GetTrigger(IContext<GameEntity> context) =>
        context.CreateCollector(GameMatcher.AllOf(GameMatcher.DuplicateObject, GameMatcher.View).AddedOrRemoved());

    protected override bool Filter(GameEntity entity) => entity.IsEnabled;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
            entity.SetUi(DupeContextUI.Path, entity.hasDuplicateObject);
    }
}
