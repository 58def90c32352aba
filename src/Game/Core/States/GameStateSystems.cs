namespace Quorvel.Pinegrove;

/// <summary>The states of the game and the way from one to the next.</summary>
public sealed class GameStateSystems : Feature
{
    public GameStateSystems(Contexts contexts, UIManager screens) : base("GameStateSystems")
    {
        Add(new GameStateTransitionTimeSystem(contexts));
        Add(new StageGameStateSystem(contexts, screens));
        Add(new TransitionGameStateSystem(contexts, screens));
        Add(new ChangeGameStateSystem(contexts));
    }
}

/// <summary>Counts the time that a requested state waits.</summary>
public sealed class GameStateTransitionTimeSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<GameEntity> waiting = contexts.game.GetGroup(GameMatcher.GameStateTransition);

    public void Execute()
    {
        foreach (var entity in waiting.GetEntities())
        {
            var transition = entity.gameStateTransition;
            transition.currentDuration += Time.DeltaTime;
            if (transition.currentDuration > transition.duration)
                entity.RemoveGameStateTransition();
        }
    }
}

/// <summary>Covers the change with the splash screen, and then asks for the state that was wanted.</summary>
public sealed class TransitionGameStateSystem(Contexts contexts, UIManager screens) : GameStateSystem(contexts)
{
    private const float TRANSITION_TIME = 0.2f;

    public override GameState State => GameState.Transition;

    protected override void OnEntering() => screens.SplashScreen.Show(showBar: false);

    protected override void OnEntered()
    {
        var entity = gameContext.gameStateEntity!;
        var next = entity.stateTransition.nextState;
        entity.RemoveStateTransition();
        gameContext.SetChangeGameState(next, gameContext.gameState.parameters).AddGameStateTransition(0, TRANSITION_TIME);
    }

    protected override void OnExited() => screens.SplashScreen.Hide();
}

/// <summary>Carries a request out as soon as it need not wait any longer.</summary>
public sealed class ChangeGameStateSystem(Contexts contexts) : IExecuteSystem
{
    private readonly GameContext gameContext = contexts.game;

    // One collector for both: in a slow frame a request is made and has waited long enough at the same time.
    private readonly ICollector<GameEntity> collector =
        contexts.game.CreateCollector(GameMatcher.ChangeGameState, GameMatcher.GameStateTransition.Removed());

    public void Execute()
    {
        // The states run before this system, so the last one has been entered by now.
        gameContext.gameState.isAhead = false;
        if (collector.Count == 0)
            return;
        collector.Clear();
        if (gameContext.changeGameStateEntity is not { hasGameStateTransition: false } request)
            return;
        gameContext.ReplaceGameState(request.changeGameState.state, request.changeGameState.parameters);
        gameContext.gameState.isAhead = true;
        request.Destroy();
    }
}
