namespace Quorvel.Pinegrove;

/// <summary>Bubbles burst when their time is over, and leave something small behind.</summary>
public sealed class ExpireDuplicateObjectSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<GameEntity> floating = contexts.game.GetGroup(
        GameMatcher.AllOf(GameMatcher.DuplicateObject, GameMatcher.Interactable).NoneOf(GameMatcher.OpenDuplicateObject, GameMatcher.Destroyed));

    public void Execute()
    {
        foreach (var entity in floating.GetEntities())
        {
            var bubble = entity.duplicateObject;
            var before = bubble.remainingTime;
            // Nobody should pay for an object that the game no longer knows.
            var remaining = ConfigManager.ConfigEntityExists(bubble.objectId) ? before - GameServices.TimeService.DeltaTime : 0;
            bubble.remainingTime = remaining;
            // Views count whole seconds.
            if (MathF.Floor(remaining) != MathF.Floor(before))
                entity.ReplaceDuplicateObject(bubble.objectId, remaining, bubble.currency);
            if (remaining <= 0)
                Expire(entity);
        }
    }

    private static void Expire(GameEntity entity)
    {
        entity.ReplaceBubble(ConfigManager.GetConfigEntity(entity)!.duplicateObjectContainerConfig.expiredObjectId!);
        TutorialEvents.OnDupeExpired.Dispatch();
    }
}
