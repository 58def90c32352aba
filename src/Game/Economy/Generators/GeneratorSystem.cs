namespace Quorvel.Pinegrove;

/// <summary>
/// Lets generators work. A production is stored as the seed of the action that will bring it forth. After an absence a
/// generator that needs no feeding makes up for all cycles it has missed, as far as there is room.
/// </summary>
public sealed class GeneratorSystem(Contexts contexts) : IExecuteSystem
{
    private const int SeedCount = int.MaxValue - 1;

    private readonly IGroup<GameEntity> working =
        contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Generator, GameMatcher.Generating, GameMatcher.Interactable));

    public void Execute()
    {
        foreach (var entity in working.GetEntities())
        {
            var isNewSecond = GameServices.TimeService.CountUp(ref entity.generating.generateTime);
            var (duration, time) = (entity.generating.duration, entity.generating.generateTime);
            if (isNewSecond)
                entity.ReplaceGenerating(duration, time);
            if (time >= duration)
                Complete(entity, duration, time);
        }
    }

    private static void Complete(GameEntity entity, float duration, float time)
    {
        var (state, config) = (entity.generator, ConfigManager.GetConfigEntity(entity)!.generatorConfig);
        var isFed = state.IsFed();
        var (count, rest) = isFed ? (1, 0) : ((int)(time / duration), time % duration);
        for (; count > 0 && HasRoom(); count--)
        {
            state.actionStorage.Add(state.lastSeed);
            state.lastSeed = (state.lastSeed + 1) % SeedCount;
        }
        if (state.actionStorage.Count < config.actionCapacity)
            state.remainingTime = rest;
        if (isFed)
            AppServices.Audio.PlayEffect(Constants.Audio.Clip.JUICE_PRODUCTION_COMPLETE);
        entity.RemoveGenerating();
        entity.ReplaceGenerator();
        if ((config.actionCapacity == 0 || config.autoCollect) && entity.generator.actionStorage.Count > 0)
            entity.isCollectGenerator = true;

        bool HasRoom() => config.actionCapacity <= 0 || state.actionStorage.Count < config.actionCapacity;
    }
}
