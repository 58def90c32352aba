namespace Quorvel.Pinegrove;

/// <summary>An object in the hand is neither put down nor on its way anywhere.</summary>
public sealed class PickUpSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.PickUp, GameMatcher.Position))
{
    protected override bool Filter(GameEntity entity) => entity.isPickUp;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.isPutDown = false;
            if (!entity.hasMoveToPosition)
                continue;
            entity.RemoveMoveToPosition();
            entity.ReplaceScale(Vector3.One);
        }
    }
}
