namespace Quorvel.Pinegrove;

/// <summary>Switches a part of a screen between named looks: each shows its own objects.</summary>
public sealed class UIState : Behaviour
{
    private Dictionary<string, State>? statesMap;

    public List<State> states = [];

    public string? CurrentState { get; private set; }

    private Dictionary<string, State> States => statesMap ?? Initialize();

    public sealed class State(string id, params SceneObject[] activeObjects)
    {
        public readonly string id = id;
        public readonly SceneObject[] activeObjects = activeObjects;

        internal readonly List<Action> enterListeners = [];
        internal readonly List<Action> exitListeners = [];
    }

    /// <summary>An unknown or missing id leaves no state entered.</summary>
    public void SetState(string? id)
    {
        var known = States;
        if (CurrentState != null && CurrentState == id)
            return;
        if (known.GetValueOrDefault(CurrentState ?? "") is { } left)
            Switch(left, false, left.exitListeners);
        if (known.GetValueOrDefault(id ?? "") is { } entered)
            Switch(entered, true, entered.enterListeners);
        CurrentState = id;
    }

    public void AddEnterListener(string id, Action callback) => States.GetValueOrDefault(id)?.enterListeners.Add(callback);

    public void RemoveEnterListener(string id, Action callback) => States.GetValueOrDefault(id)?.enterListeners.Remove(callback);

    public void AddExitListener(string id, Action callback) => States.GetValueOrDefault(id)?.exitListeners.Add(callback);

    public void RemoveExitListener(string id, Action callback) => States.GetValueOrDefault(id)?.exitListeners.Remove(callback);

    protected override void OnAwake() => _ = States;

    private static void Switch(State state, bool active, List<Action> listeners)
    {
        foreach (var shown in state.activeObjects)
            shown.SetActive(active);
        foreach (var listener in listeners.ToArray())
            listener();
    }

    private Dictionary<string, State> Initialize()
    {
        var map = states.ToDictionary(static state => state.id);
        foreach (var shown in states.SelectMany(static state => state.activeObjects))
            shown.SetActive(false);
        return statesMap = map;
    }
}
