namespace Quorvel.Pinegrove;

/// <summary>Moves objects towards their places. New ones hop and grow on the way.</summary>
public sealed class MoveToGridSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<GameEntity> moving = contexts.game.GetGroup(GameMatcher.MoveToPosition);

    public void Execute()
    {
        foreach (var entity in moving.GetEntities())
            Advance(entity, entity.moveToPosition);
    }

    private static void Advance(GameEntity entity, MoveToPositionComponent move)
    {
        var elapsed = move.currentDuration + Time.DeltaTime;
        if (move.duration <= elapsed)
        {
            entity.ReplacePosition(move.targetWorldPosition);
            entity.ReplaceScale(Vector3.One);
            entity.RemoveMoveToPosition();
            return;
        }

        var progress = elapsed / move.duration;
        Vector2 start = move.startWorldPosition;
        Vector2 way = move.targetWorldPosition - move.startWorldPosition;
        if (move.spawnAnimation)
        {
            var done = Easing.Quadratic.Out(progress);
            var hop = Easing.QuadInBounceOut(progress);
            entity.ReplaceScale(Vector3.One * (done + hop));
            entity.ReplacePosition(start + way * done + Vector2.Up * hop);
        }
        else
        {
            entity.ReplacePosition(start + way * Easing.Sinusoidal.Out(progress));
        }
        move.currentDuration = elapsed;
    }
}
