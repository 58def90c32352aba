namespace Quorvel.Pinegrove;

/// <summary>Lets the camp's find hop onto the board from below. Whoever presses too early shortens the time by a second.</summary>
public sealed class TapGlobalGeneratorSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.GlobalGenerator, GameMatcher.Tapped))
{
    private const float ImpatienceBonus = 1;

    private readonly GameContext gameContext = contexts.game;
    private readonly ActionContext actionContext = contexts.action;

    protected override bool Filter(GameEntity entity) => gameContext.globalGeneratorEntity is { isTapped: true };

    protected override void Execute(List<GameEntity> entities)
    {
        gameContext.globalGeneratorEntity!.isTapped = false;
        var (timer, isGenerating, isReady) = (gameContext.globalGenerator.timer, gameContext.globalGenerator.isGenerating, gameContext.globalGenerator.isReady);
        if (!isReady)
            gameContext.ReplaceGlobalGenerator(timer + ImpatienceBonus, isGenerating, false);
        else if (Deploy())
            gameContext.ReplaceGlobalGenerator(timer - GeneralVariablesConfig.Instance.globalGeneratorTime, isGenerating, false);
    }

    private bool Deploy()
    {
        var place = WorldCamera.Main!.ScreenToWorld(new Vector2(Screen.Width / 2, 0));
        if (!actionContext.ExecuteAction(GeneralVariablesConfig.Instance.globalGeneratorAction, new() { activatePosition = place, source = "global_generator" }))
            return false;
        GameServices.Wallet.Pay(Constants.Currencies.ENERGY, Constants.Game.GLOBAL_GENERATOR_ENERGY_COST, "tap_global_generator");
        return true;
    }
}
