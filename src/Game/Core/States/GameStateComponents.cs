namespace Quorvel.Pinegrove;

/// <summary>The states of the game; the numbers are stored in content.</summary>
public enum GameState
{
    None = 0,
    Stage = 1,
    Transition = 2,
    Level = 3,
}

/// <summary>The state the game is in, with the parameters it was entered with.</summary>
[Game, Unique]
public sealed class GameStateComponent : IComponent
{
    public GameState currentState;
    public Dictionary<string, object>? parameters;

    /// <summary>The state has been set, and its systems enter it in the next frame.</summary>
    internal bool isAhead;
}

/// <summary>Request to change the state.</summary>
[Game, Unique]
public sealed class ChangeGameStateComponent : IComponent
{
    public GameState state;
    public Dictionary<string, object>? parameters;
}

/// <summary>Time to wait before a requested change is carried out.</summary>
[Game]
public sealed class GameStateTransition : IComponent
{
    public float currentDuration;
    public float duration;
}

/// <summary>The state that the transition leads to.</summary>
[Game]
public sealed class StateTransitionComponent : IComponent
{
    public GameState nextState;
}
