namespace Quorvel.Pinegrove;

/// <summary>Ends the running cycle of a generator for gems. The last moments cost nothing.</summary>
public sealed class FinishGeneratorSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Generator, GameMatcher.Generating, GameMatcher.FinishGenerator))
{
    private readonly WalletService wallet = GameServices.Wallet;

    public static int GetFinishCost(float remainingTime)
    {
        var tuning = GeneralVariablesConfig.Instance;
        var cost = tuning.generatorDiamondsPerSecond * remainingTime;
        return cost < tuning.generatorMinimumFinishCost ? 0 : (int)cost;
    }

    protected override bool Filter(GameEntity entity) => entity.isFinishGenerator;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.isFinishGenerator = false;
            if (!entity.hasGenerating || !entity.CanBeTaken())
                continue;
            var work = entity.generating;
            var cost = GetFinishCost(work.duration - work.generateTime);
            if (wallet.TryPay(Constants.Currencies.GEM, cost, "finish_generator", entity.id.value))
                work.generateTime = work.duration;
        }
    }
}
