namespace Quorvel.Pinegrove;

/// <summary>Generators that could not give away what they hold try again whenever a cell is taken or becomes free.</summary>
public sealed class RetryGeneratorCollectionOnTileChangeSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.Empty.AddedOrRemoved())
{
    private readonly IGroup<GameEntity> waiting =
        contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.WaitActionCondition, GameMatcher.Interactable).NoneOf(GameMatcher.Dragging));

    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in waiting.GetEntities())
        {
            entity.isWaitActionCondition = false;
            entity.isCollectGenerator = true;
        }
    }
}
