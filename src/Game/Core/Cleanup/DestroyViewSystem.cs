/*
 * Takes the view off an entity marked with DestroyView or Destroyed: listeners and physics go
 * first, while the view is still attached, then the view is reset, its link to the entity cut and
 * the view components removed.
 */
namespace Quorvel.Pinegrove;

/// <summary>Gives the view of an entity back to the pool: the entity ends, or lives on without being seen.</summary>
public sealed class DestroyViewSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.View.AnyOf(GameMatcher.DestroyView, GameMatcher.Destroyed))
{
    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var view = entity.view.controller;
            var sceneObject = view.sceneObject;
            foreach (var listener in sceneObject.GetAllInChildren<IEntityListener>(includeInactive: true))
                listener.UnregisterListeners(entity);
            if (entity.hasPhysics)
                entity.RemovePhysics();
            view.ResetView();
            sceneObject.Entity = null;
            entity.RemoveView();
            if (entity.hasPrefab)
                entity.RemovePrefab();
            if (entity.hasPrefabResource)
                entity.RemovePrefabResource();
            // Cleared so that an entity that lives on can be given a new view without the old mark
            // taking it away again.
            entity.isDestroyView = false;
        }
    }
}
