namespace Quorvel.Pinegrove;

/// <summary>Takes one production a frame out of a generator, the newest first. What finds no room stays inside until the board changes.</summary>
public sealed class CollectGeneratorSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Generator, GameMatcher.CollectGenerator))
{
    private readonly ActionContext actionContext = contexts.action;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var action = ConfigManager.GetConfigEntity(entity)!.generatorConfig.action;
            var isCollected = !string.IsNullOrEmpty(action) && entity.generator.actionStorage.Count > 0 && Collect(entity, action);
            AppServices.Audio.PlayEffect(Constants.Audio.Clip.GENERATOR_OBJECT_COLLECTED);
            entity.ReplaceGenerator();
            // Off and on again: only a new flag wakes this system once more, for the next production.
            entity.isCollectGenerator = false;
            entity.isCollectGenerator = isCollected && entity.generator.actionStorage.Count > 0;
            TutorialEvents.OnGeneratorCollected.Dispatch(new Dictionary<string, object?> { ["id"] = entity.id.value });
        }
    }

    private bool Collect(GameEntity entity, string action)
    {
        var storage = entity.generator.actionStorage;
        if (entity.isMerged || entity.hasSoldObject)
        {
            // It goes, with nothing in it. What has no room on the board will wait beside it.
            foreach (var seed in Enumerable.Reverse(storage))
                ActionExtensions.Execute(actionContext, action).AddActionInfo(Info(entity, seed));
            storage.Clear();
            return true;
        }
        if (entity.hasDragging || !actionContext.ExecuteAction(action, Info(entity, storage[^1])))
        {
            entity.isWaitActionCondition = true;
            // It tries again by itself whenever the board changes. Only a tap asks why nothing comes.
            if (entity.isTapped)
                FloatingTextManager.Instance.SayNoSpaceLeft(entity.position.value);
            return false;
        }
        storage.RemoveAt(storage.Count - 1);
        return true;
    }

    private static ActionInfoComponent.Info Info(GameEntity entity, int seed) =>
        new() { activator = entity, activatePosition = entity.position.value, source = "collect_generator", seed = seed };
}
