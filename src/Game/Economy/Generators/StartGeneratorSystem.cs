namespace Quorvel.Pinegrove;

/// <summary>Begins a cycle in every generator that has been fed and has room.</summary>
public sealed class StartGeneratorSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Generator, GameMatcher.Interactable))
{
    protected override bool Filter(GameEntity entity) => entity is { hasGenerator: true, hasGenerating: false, isDeadObject: false };

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var state = entity.generator;
            if (IsMet(state.objectRequirements) && IsMet(state.currencyRequirements) && entity.CanGenerate())
                Start(entity, ConfigManager.GetConfigEntity(entity)!.generatorConfig);
            state.remainingTime = 0;
        }
    }

    /// <summary>What is asked for from now on is for the cycle after this one.</summary>
    private static void Start(GameEntity entity, GeneratorConfig config)
    {
        var state = entity.generator;
        entity.AddGenerating(config.timeToProduce, state.remainingTime);
        Renew(state.objectRequirements, config.objectInputRequirements);
        Renew(state.currencyRequirements, config.currencyInputRequirements);
        entity.ReleaseRequirements();
    }

    private static bool IsMet(OrderedDictionary<string, int>? requirements) => requirements?.Values.All(static amount => amount <= 0) ?? true;

    private static void Renew(OrderedDictionary<string, int>? requirements, OrderedDictionary<string, int>? configured)
    {
        if (requirements == null || configured == null)
            return;
        requirements.Clear();
        foreach (var (id, amount) in configured)
            requirements.Add(id, amount);
    }
}
