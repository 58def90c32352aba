using System.Runtime.ExceptionServices;

namespace Quorvel.Pinegrove;

/// <summary>Gives every entity that names a template its view. The events of the same frame then tell the view all else.</summary>
public sealed class AddViewSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AnyOf(GameMatcher.Prefab, GameMatcher.PrefabResource))
{
    protected override void Execute(List<GameEntity> entities)
    {
        ExceptionDispatchInfo? first = null;
        foreach (var entity in entities)
        {
            try
            {
                AddView(entity);
            }
            catch (Exception exception)
            {
                // One missing picture must not leave the rest of the board unseen.
                Log.Error($"{entity} {exception}");
                first ??= ExceptionDispatchInfo.Capture(exception);
            }
        }
        first?.Throw();
    }

    private static void AddView(GameEntity entity)
    {
        var view = Borrow(entity);
        view.Entity = entity;
        foreach (var listener in view.GetAllInChildren<IEntityListener>(includeInactive: true))
            listener.RegisterListeners(entity);
        if (view.Get<IPhysicsBody>() is { } body)
            entity.AddPhysics(body);
        entity.AddView(view.Need<IViewController>());
        entity.view.controller.Show(entity);
    }

    private static SceneObject Borrow(GameEntity entity)
    {
        if (!entity.hasPrefab)
            return SceneObjectPool.Instance.GetObject(entity.prefabResource.resource);
        if (!string.IsNullOrEmpty(entity.prefab.name))
            return SceneObjectPool.Instance.GetObject(entity.prefab.name);
        var message = $"Prefab name cannot be null! {(entity.hasId ? entity.id.value : "")}";
        Log.Error(message);
        throw new InvalidOperationException(message);
    }
}
