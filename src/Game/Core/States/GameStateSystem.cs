using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>What happens in one state of the game. The hooks run in the frames in which the state is asked for, entered and left.</summary>
public abstract class GameStateSystem(Contexts contexts) : IInitializeSystem, IExecuteSystem
{
    protected readonly GameContext gameContext = contexts.game;
    private readonly ICollector<GameEntity> changeCollector = contexts.game.CreateCollector(GameMatcher.ChangeGameState);
    private readonly ICollector<GameEntity> stateCollector = contexts.game.CreateCollector(GameMatcher.GameState);
    private bool isCurrent;

    /// <summary>The state that this system serves.</summary>
    public abstract GameState State { get; }

    public virtual void Initialize()
    {
        if (!gameContext.hasGameState)
            gameContext.SetGameState(GameState.None, null);
        Initialized();
    }

    public virtual void Execute()
    {
        if (changeCollector.Count > 0)
        {
            if (gameContext.gameState.currentState == State)
                OnExiting();
            if (gameContext.changeGameState.state == State)
            {
                OnEntering();
                TellTutorial(isBefore: true);
            }
            changeCollector.Clear();
        }
        if (stateCollector.Count > 0)
        {
            if (isCurrent)
            {
                OnExited();
                isCurrent = false;
            }
            if (gameContext.gameState.currentState == State)
            {
                Enter();
                Log.Info($"Game state: {State}");
                TellTutorial(isBefore: false);
                isCurrent = true;
            }
            stateCollector.Clear();
        }
        if (isCurrent)
            OnExecute();
    }

    /// <summary>A parameter of the request for this state, from the moment it is asked for until it is left.</summary>
    protected T? GetParameter<T>(string id)
    {
        var parameters = gameContext.gameState.currentState == State ? gameContext.gameState.parameters
            : gameContext.hasChangeGameState && gameContext.changeGameState.state == State ? gameContext.changeGameState.parameters
            : null;
        return parameters != null && parameters.TryGetValue(id, out var value) ? (T)value : default;
    }

    protected virtual void Initialized() { }

    /// <summary>The state is asked for; the old one still lasts.</summary>
    protected virtual void OnEntering() { }

    protected virtual void OnEntered() { }

    /// <summary>Every frame while the state lasts.</summary>
    protected virtual void OnExecute() { }

    /// <summary>Another state is asked for.</summary>
    protected virtual void OnExiting() { }

    protected virtual void OnExited() { }

    /// <summary>A state that cannot be entered would leave the player before the curtain for ever, so they hear why.</summary>
    private void Enter()
    {
        try
        {
            OnEntered();
        }
        catch (Exception exception)
        {
            stateCollector.Clear();
            StartErrorScreen.Show(exception.Message);
            throw;
        }
    }

    private void TellTutorial(bool isBefore) => TutorialEvents.OnGameStateChanged.Dispatch(
        new Dictionary<string, object?> { ["state"] = State, ["isBefore"] = isBefore });
}
