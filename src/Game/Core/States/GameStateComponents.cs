namespace Quorvel.Pinegrove;

/// The states of the game; the numbers are stored in content.
public enum GameState
{
    None = 0,
    Stage = 1,
    Transition = 2,
    Level = 3,
}

/// The state the game is in, with the parameters it was entered with.
[Game, Unique]
public sealed class GameStateComponent : IComponent
{
    public GameState currentState;
    public Dictionary<string, object>? parameters;
}

/// Request to change the state.
[Game, Unique]
public sealed class ChangeGameStateComponent : IComponent
{
    public GameState state;
    public Dictionary<string, object>? parameters;
}

/// Time to wait before a requested change is carried out.
[Game]
public sealed class GameStateTransition : IComponent
{
    public float currentDuration;
    public float duration;
}

/// The state that the transition leads to.
[Game]
public sealed class StateTransitionComponent : IComponent
{
    public GameState nextState;
}
