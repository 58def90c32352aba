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
            if (GameServices.TimeService.FrameTime.CountDown(ref bubble.remainingTime))
                entity.ReplaceDuplicateObject(bubble.objectId, bubble.remainingTime, bubble.currency);
            // Nobody should pay for an object that the game no longer knows.
            if (entity.duplicateObject.remainingTime <= 0 || !ConfigManager.ConfigEntityExists(entity.duplicateObject.objectId))
                Expire(entity);
        }
    }

    private static void Expire(GameEntity entity)
    {
        entity.ReplaceBubble(ConfigManager.GetConfigEntity(entity)!.duplicateObjectContainerConfig.expiredObjectId!);
        TutorialEvents.OnDupeExpired.Dispatch();
    }
}
