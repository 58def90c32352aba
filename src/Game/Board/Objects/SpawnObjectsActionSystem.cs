namespace Quorvel.Pinegrove;

/// <summary>Lets new objects hop out of the place where the action was started. Those without room wait, and so do purchases.</summary>
public sealed class SpawnObjectsActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    /// <summary>How far an object that needs no cell hops.</summary>
    private const float FreeHop = 0.5f;

    private readonly GameContext gameContext = contexts.game;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.SpawnObjects;

    protected override bool OnExecute(ActionEntity entity)
    {
        var spawn = entity.spawnObjects;
        var info = entity.actionInfo.info;
        var isFromShop = info.source == ActionSource.Shop;
        // The object that goes makes room for what comes out of it.
        if (!spawn.incomingItem && entity.isDestroyActivator && info.activator is { hasGridElement: true } activator)
        {
            activator.RemoveFromGrid();
            activator.RemoveGridElement();
        }

        var spawned = new List<GameEntity>();
        foreach (var id in spawn.objects.Where(static entry => ConfigManager.ConfigEntityExists(entry.Key)).SelectMany(static entry => Enumerable.Repeat(entry.Key, Math.Max(entry.Value, 0))))
        {
            var newObject = entityService.CreateCampObject(id, info.activatePosition, spawn.dead, spawn.incomingItem || isFromShop)!;
            if (isFromShop || info.source == ActionSource.Order)
                FlyToWaitingItems(id);
            if (newObject.isIncomingItem || isFromShop)
                continue;
            Hop(newObject, info.activatePosition);
            newObject.isCampDrop = info.drop;
            spawned.Add(newObject);
        }
        if (info.isFocus && !gameContext.hasFocus && spawned.Count > 0)
        {
            gameContext.CreateEntity().AddFocus(
                spawned[0].moveToPosition.targetWorldPosition, Constants.Game.FOCUS_ZOOM, info.drop ? Constants.Game.DROP_FOCUS_TIME : Constants.Game.FOCUS_TIME);
        }
        return true;
    }

    private static void Hop(GameEntity entity, Vector2 start)
    {
        var target = entity.hasGridElement
            ? entity.gridElement.entityGrid.Presenter.GetWorldPosition(entity.gridElement.position)
            : start + RandomUtils.InsideUnitCircle() * FreeHop;
        entity.ReplacePosition(start);
        entity.ReplaceScale(Vector3.Zero); // it grows on the way, and would be seen whole for a frame
        entity.ReplaceMoveToPosition(start, target, Constants.Game.SPAWN_OBJECT_TIME, spawnAnimation: true);
    }

    private static void FlyToWaitingItems(string id) => FloatingImageManager.Instance?.FlyWorld(
        "camp_object", "incomingItem", WorldCamera.Main!.ScreenToWorld(Input.Pointer), 1, scaleDown: true, metadata: id,
        movement: new ObjectCollectFloatingImageMovement());
}
