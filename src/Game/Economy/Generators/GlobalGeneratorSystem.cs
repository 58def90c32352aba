namespace Quorvel.Pinegrove;

/// <summary>The camp itself finds something now and then. Its time runs while there is room for the find and energy to fetch it.</summary>
public sealed class GlobalGeneratorSystem(Contexts contexts) : IExecuteSystem
{
    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> emptyTiles = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Empty, GameMatcher.Tile));
    private readonly WalletService wallet = GameServices.Wallet;

    public void Execute()
    {
        if (!gameContext.hasGlobalGenerator)
            return;
        var generator = gameContext.globalGenerator;
        var canRun = emptyTiles.Count > 0 && wallet.CanAfford(Constants.Currencies.ENERGY, Constants.Game.GLOBAL_GENERATOR_ENERGY_COST);
        var isChanged = canRun != generator.isGenerating;
        generator.isGenerating = canRun;
        if (canRun && !generator.isReady)
        {
            isChanged |= GameServices.TimeService.CountUp(ref generator.timer);
            generator.isReady = generator.timer > GeneralVariablesConfig.Instance.globalGeneratorTime;
            isChanged |= generator.isReady;
        }
        if (isChanged)
            gameContext.ReplaceGlobalGenerator(generator.timer, generator.isGenerating, generator.isReady);
    }
}
