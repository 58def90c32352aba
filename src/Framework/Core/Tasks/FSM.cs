namespace Quorvel.Framework;

/// <summary>
/// A state machine driven by events. Entering a state does its work at once; a state that sends an event while it is
/// entered takes the machine on inside that call.
/// </summary>
public sealed class FSM<TState, TTransitionEvent> where TState : notnull where TTransitionEvent : notnull
{
    private readonly Dictionary<TState, StateData> states = [];
    private Action? onCompleted;
    private TState? currentState;
    private TState? startState;
    private bool isRunning;

    public void AddOnCompleteHandler(Action action) => onCompleted += action;

    public void AddState(TState stateEnum, FSMState<TState, TTransitionEvent> state, bool isStart = false)
    {
        states.Add(stateEnum, new StateData(state, [], []));
        if (isStart)
            startState = stateEnum;
    }

    public void AddTransition(TState fromState, TTransitionEvent transitionEvent, TState toState) =>
        states[fromState].transitions.Add(transitionEvent, toState);

    /// <summary>In that state the event finishes the machine.</summary>
    public void AddEndTransition(TState fromState, TTransitionEvent transitionEvent) =>
        states[fromState].endTransitions.Add(transitionEvent);

    public void Start() => ChangeState(startState!);

    /// <summary>An event that means nothing to the current state is ignored.</summary>
    public void SendEvent(TTransitionEvent transitionEvent)
    {
        var state = states[currentState!];
        if (state.transitions.TryGetValue(transitionEvent, out var next))
            ChangeState(next);
        else if (state.endTransitions.Contains(transitionEvent))
            Finish();
    }

    private void ChangeState(TState newState)
    {
        if (isRunning)
            states[currentState!].state.Exit();
        currentState = newState;
        isRunning = true;
        var state = states[newState].state;
        state.RegisterFSM(this);
        state.Execute();
    }

    private void Finish()
    {
        if (isRunning)
            states[currentState!].state.Exit();
        isRunning = false;
        onCompleted?.Invoke();
    }

    private sealed record StateData(
        FSMState<TState, TTransitionEvent> state,
        Dictionary<TTransitionEvent, TState> transitions,
        List<TTransitionEvent> endTransitions);
}

/// <summary>A state of a <see cref="FSM{TState,TTransitionEvent}"/>.</summary>
public abstract class FSMState<TState, TTransitionEvent> where TState : notnull where TTransitionEvent : notnull
{
    private FSM<TState, TTransitionEvent>? fsm;

    /// <summary>The state's work, done when it is entered.</summary>
    public abstract void Execute();

    /// <summary>Called when the state is left, also at the machine's end.</summary>
    public virtual void Exit() { }

    internal void RegisterFSM(FSM<TState, TTransitionEvent> fsm) => this.fsm = fsm;

    protected void SendEvent(TTransitionEvent transitionEvent) => fsm!.SendEvent(transitionEvent);
}
