namespace Quorvel.Pinegrove;

/// <summary>Hands over what is dropped on a task that wants it. It comes before the board, which leaves alone what has been given.</summary>
public sealed class DragAndGiveSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.AllOf(GameMatcher.PutDown, GameMatcher.CampObject))
{
    protected override void Execute(List<GameEntity> entities)
    {
        if (UITaskEntry.FindAt(Input.Pointer) is not { } task)
            return;
        foreach (var entity in entities.Where(task.Wants))
        {
            task.Take(entity);
            entity.isPutDown = false;
        }
    }
}
