namespace Quorvel.Pinegrove;

/// <summary>How the game asks for another state.</summary>
public static class StateExtensions
{
    public const string StageId = "stage_id";

    /// <summary>The state has been entered and no change is under way, so a new one may be asked for.</summary>
    public static bool IsStateSettled(this GameContext gameContext) =>
        !gameContext.hasChangeGameState && gameContext.gameState is { isAhead: false, currentState: not GameState.Transition };

    /// <summary>Asks for a state. Only one request can be on its way; another one is refused and changes nothing.</summary>
    /// <param name="duration">Seconds until the splash screen covers the game.</param>
    public static void ChangeStateWithTransition(this GameContext gameContext, GameState state, float duration, Dictionary<string, object>? parameters)
    {
        if (!gameContext.IsStateSettled())
            throw new InvalidOperationException($"The game is changing its state already, so {state} cannot be asked for now.");
        var request = gameContext.SetChangeGameState(GameState.Transition, parameters);
        if (duration > 0)
            request.AddGameStateTransition(0, duration);
        gameContext.gameStateEntity!.ReplaceStateTransition(state);
    }

    public static void LoadStageState(this GameContext gameContext, string id, float duration) =>
        gameContext.ChangeStateWithTransition(GameState.Stage, duration, new Dictionary<string, object> { [StageId] = id });
}
