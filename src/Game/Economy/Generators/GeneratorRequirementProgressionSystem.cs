namespace Quorvel.Pinegrove;

/// <summary>
/// Knows for each generator which objects could feed it and whether its price can be paid, and for each object which
/// generators want it.
/// </summary>
public sealed class GeneratorRequirementProgressionSystem(Contexts contexts) : IInitializeSystem, IExecuteSystem
{
    /// <summary>What has been sold may still come back, but it feeds nobody.</summary>
    private static readonly Matcher<GameEntity> Food =
        GameMatcher.AllOf(GameMatcher.CampObject).NoneOf(GameMatcher.DeadObject, GameMatcher.Destroyed, GameMatcher.SoldObject);

    private readonly GameContext gameContext = contexts.game;
    private readonly WalletService wallet = GameServices.Wallet;
    private readonly List<GameEntity> changed = [];
    private IGroup<GameEntity> generators = null!;
    private ICollector<GameEntity> changedGenerators = null!;
    private ICollector<GameEntity> changedObjects = null!;
    private ICollector<PlayerEntity> changedCurrencies = null!;

    public void Initialize()
    {
        var inPlay = GameMatcher.AllOf(GameMatcher.Generator, GameMatcher.Interactable);
        generators = gameContext.GetGroup(inPlay);
        changedGenerators = gameContext.CreateCollector(inPlay.AddedOrRemoved(), GameMatcher.Generating.Removed());
        changedObjects = gameContext.CreateCollector(Food.AddedOrRemoved());
        changedCurrencies = contexts.player.CreateCollector(PlayerMatcher.Currency);
    }

    public void Execute()
    {
        if (changedCurrencies.Count > 0)
        {
            changedCurrencies.Clear();
            foreach (var generator in generators.GetEntities())
                CheckCurrencyProgression(generator);
        }
        foreach (var generator in Take(changedGenerators))
        {
            if (!generator.isInteractable)
                generator.ReleaseRequirements();
            // While it works its needs are met. When it has ended, the objects that lay there all the time count again.
            else if (!generator.hasGenerating)
                Gather(generator);
        }
        foreach (var entity in Take(changedObjects))
        {
            if (!Food.Matches(entity))
            {
                Withdraw(entity);
                continue;
            }
            foreach (var generator in generators.GetEntities())
                CheckProgression(generator, entity);
        }
    }

    private List<GameEntity> Take(ICollector<GameEntity> collector)
    {
        changed.Clear();
        collector.MoveTo(changed);
        changed.RemoveAll(static entity => !entity.IsEnabled);
        return changed;
    }

    private void Gather(GameEntity generator)
    {
        CheckCurrencyProgression(generator);
        foreach (var id in (generator.generator.objectRequirements ?? []).Keys)
        {
            foreach (var entity in gameContext.GetEntitiesWithId(id))
                CheckProgression(generator, entity);
        }
    }

    private void CheckCurrencyProgression(GameEntity generator)
    {
        if (generator.generator.currencyRequirements is not { } prices)
            return;
        var isAffordable = prices.All(price => wallet.CanAfford(price.Key, price.Value));
        var progression = GetProgression(generator);
        if (isAffordable != progression.currentCurrencyAffordability)
            generator.ReplaceGeneratorRequirementProgression(progression.currentObjectAmounts, isAffordable);
    }

    /// <summary>Brings the generator and an object together that it asks for. It may like more of them than it needs.</summary>
    private static void CheckProgression(GameEntity generator, GameEntity entity)
    {
        if (generator.generator.objectRequirements?.ContainsKey(entity.id.value) != true || !Food.Matches(entity))
            return;
        var progression = GetProgression(generator);
        if (!progression.currentObjectAmounts.TryGetValue(entity.id.value, out var objects))
            progression.currentObjectAmounts[entity.id.value] = objects = [];
        if (!objects.Contains(entity))
            objects.Add(entity);

        var eaters = entity.hasCanBeUsedForGenerator ? entity.canBeUsedForGenerator.generators : [];
        if (!eaters.Contains(generator))
            eaters.Add(generator);
        entity.ReplaceCanBeUsedForGenerator(eaters); // also one that knew the generator: it may be hungry only now
        generator.ReplaceGeneratorRequirementProgression(progression.currentObjectAmounts, progression.currentCurrencyAffordability);
    }

    private static void Withdraw(GameEntity entity)
    {
        if (!entity.hasCanBeUsedForGenerator)
            return;
        foreach (var generator in entity.canBeUsedForGenerator.generators)
        {
            var progression = generator.generatorRequirementProgression;
            progression.currentObjectAmounts[entity.id.value].Remove(entity);
            generator.ReplaceGeneratorRequirementProgression(progression.currentObjectAmounts, progression.currentCurrencyAffordability);
        }
        entity.RemoveCanBeUsedForGenerator();
    }

    private static GeneratorRequirementProgressionComponent GetProgression(GameEntity generator)
    {
        if (!generator.hasGeneratorRequirementProgression)
            generator.AddGeneratorRequirementProgression([], false);
        return generator.generatorRequirementProgression;
    }
}
