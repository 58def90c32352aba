namespace Quorvel.Pinegrove;

/// <summary>Hands a generator what it asks for: as many objects as there are, and the currencies all together or not at all.</summary>
public sealed class FillGeneratorSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Generator, GameMatcher.FillGenerator))
{
    private readonly WalletService wallet = GameServices.Wallet;

    protected override bool Filter(GameEntity entity) => entity.isFillGenerator;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.isFillGenerator = false;
            if (!entity.hasGeneratorRequirementProgression || !entity.CanBeTaken())
                continue;
            var (state, progression) = (entity.generator, entity.generatorRequirementProgression);
            if (state.objectRequirements != null)
                TakeObjects(entity, state.objectRequirements, progression.currentObjectAmounts);
            if (state.currencyRequirements != null && progression.currentCurrencyAffordability)
                TakeCurrencies(state.currencyRequirements, entity.id.value);
            entity.ReplaceGenerator();
        }
    }

    private static void TakeObjects(GameEntity generator, OrderedDictionary<string, int> requirements, OrderedDictionary<string, List<GameEntity>> atHand)
    {
        foreach (var (id, objects) in atHand)
        {
            var taken = objects.Where(IsFood).Take(requirements.GetValueOrDefault(id)).ToArray();
            foreach (var entity in taken)
            {
                requirements[id]--;
                entity.RemoveFromGrid();
                entity.isDestroyed = true;
                // What is not on the board comes from nowhere.
                if (entity.hasPosition)
                    FloatingImageManager.Instance?.FlyWorld(
                        "camp_object", entity.position.value, generator.position.value, 1, scaleDown: true, metadata: id, reachTargetId: null);
            }
        }
    }

    /// <summary>What waits for a free cell or lies in the storage feeds as well.</summary>
    private static bool IsFood(GameEntity entity) =>
        entity.CanBeTaken() || entity is { IsEnabled: true, isDestroyed: false } and ({ isInObjectStorage: true } or { isIncomingItem: true });

    private void TakeCurrencies(OrderedDictionary<string, int> requirements, string generatorId)
    {
        foreach (var (currency, amount) in requirements.ToArray())
        {
            wallet.Pay(currency, amount, "fill_generator", generatorId);
            requirements[currency] = 0;
        }
    }
}
