namespace Quorvel.Pinegrove;

public static class GeneratorExtensions
{
    /// <summary>Whether the generator works for a price; others go on by themselves.</summary>
    public static bool IsFed(this GeneratorComponent generator) =>
        generator.objectRequirements is { Count: > 0 } || generator.currencyRequirements is { Count: > 0 };

    /// <summary>Whether a new cycle could begin: none is running, and there is room for what it makes.</summary>
    public static bool CanGenerate(this GameEntity entity)
    {
        var capacity = ConfigManager.GetConfigEntity(entity)!.generatorConfig.actionCapacity;
        return !entity.hasGenerating && (capacity == 0 || entity.generator.actionStorage.Count < capacity);
    }

    /// <summary>
    /// What a generator has begun does not go with it into a merge. Work that somebody has paid for is done at once; the time that others have
    /// worked by themselves counts for what they become.
    /// </summary>
    public static void HandOver(this GameEntity entity, GameEntity? heir)
    {
        if (!entity.hasGenerator)
            return;
        if (entity.HasPaidWork())
            entity.generator.actionStorage.Add(entity.generator.lastSeed);
        else if (entity.hasGenerating && heir is { hasGenerator: true })
            heir.generator.remainingTime = MathF.Max(heir.generator.remainingTime, entity.generating.generateTime);
    }

    /// <summary>Whether it works for a price, or has been given a part of the next one.</summary>
    private static bool HasPaidWork(this GameEntity entity)
    {
        var (state, config) = (entity.generator, ConfigManager.GetConfigEntity(entity)!.generatorConfig);
        return state.IsFed() && (entity.hasGenerating
            || state.objectRequirements?.Values.Sum() < config.objectInputRequirements?.Values.Sum()
            || state.currencyRequirements?.Values.Sum() < config.currencyInputRequirements?.Values.Sum());
    }

    /// <summary>Whether it can be fed with such a thing now.</summary>
    public static bool Eats(this GameEntity entity, string id) =>
        entity is { hasGenerator: true, isDeadObject: false } && entity.CanGenerate() && entity.generator.objectRequirements?.GetValueOrDefault(id) is > 0;

    /// <summary>Tells everybody what has been changed in place.</summary>
    public static void ReplaceGenerator(this GameEntity entity)
    {
        var state = entity.generator;
        entity.ReplaceGenerator(state.objectRequirements, state.currencyRequirements, state.actionStorage, state.remainingTime, state.lastSeed);
    }

    /// <summary>Whether all that the generator still asks for is at hand.</summary>
    public static bool IsAllRequirementsFilled(this GameEntity entity)
    {
        foreach (var (id, amount) in entity.generator.objectRequirements ?? [])
        {
            if (CountObjects(entity, id) < amount)
                return false;
        }
        return entity.generator.currencyRequirements == null
            || entity is { hasGeneratorRequirementProgression: true, generatorRequirementProgression.currentCurrencyAffordability: true };
    }

    /// <summary>Objects at hand of one kind that the generator asks for.</summary>
    public static int CountObjects(this GameEntity entity, string id) =>
        entity.hasGeneratorRequirementProgression && entity.generatorRequirementProgression.currentObjectAmounts.TryGetValue(id, out var objects) ? objects.Count : 0;

    /// <summary>Nothing is kept for the generator any longer.</summary>
    public static void ReleaseRequirements(this GameEntity generator)
    {
        if (!generator.hasGeneratorRequirementProgression)
            return;
        foreach (var entity in generator.generatorRequirementProgression.currentObjectAmounts.Values.SelectMany(static objects => objects))
        {
            if (!entity.hasCanBeUsedForGenerator)
                continue;
            entity.canBeUsedForGenerator.generators.Remove(generator);
            if (entity.canBeUsedForGenerator.generators.Count == 0)
                entity.RemoveCanBeUsedForGenerator();
            else
                entity.ReplaceCanBeUsedForGenerator(entity.canBeUsedForGenerator.generators); // its mark may be another one now
        }
        generator.RemoveGeneratorRequirementProgression();
    }
}
