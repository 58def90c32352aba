namespace Quorvel.Pinegrove;

/// <summary>
/// Base of the systems that follow the finger. Each frame brings the pinches, then what the finger did, in its order. Whatever a
/// system begins with a finger ends in <see cref="OnEnd"/>, so that the next one begins from nothing.
/// </summary>
/// <typeparam name="T">The entities that can be found under the finger.</typeparam>
public abstract class InputSystem<T>(Contexts contexts) : IInitializeSystem, IExecuteSystem
    where T : Entity
{
    protected readonly InputContext inputContext = contexts.input;
    protected readonly GameContext gameContext = contexts.game;

    private readonly ICollector<InputEntity> collector = contexts.input.CreateCollector(
        InputMatcher.AnyOf(InputMatcher.FingerDown, InputMatcher.FingerSet, InputMatcher.FingerUp).NoneOf(InputMatcher.InputDestroy));

    private readonly ICollector<InputEntity> pinchCollector = contexts.input.CreateCollector(
        InputMatcher.AllOf(InputMatcher.FingerPinch).NoneOf(InputMatcher.InputDestroy));

    private readonly IGroup<InputEntity> fingers = contexts.input.GetGroup(
        InputMatcher.AnyOf(InputMatcher.FingerDown, InputMatcher.FingerSet, InputMatcher.FingerUp));

    private readonly List<InputEntity> events = [];

    /// <summary>The system has heard of a finger, and not yet of its end.</summary>
    private bool isFollowing;

    /// <summary>Square of the screen units that a finger may stray and still tap. Farther, it drags.</summary>
    public static float DragThresholdSqr => MathF.Pow(MathF.Round(GetScreenDpi() / 100 * 20), 2);

    /// <summary>Whether the system takes events now. Those it does not take are lost to it.</summary>
    protected abstract bool Filter { get; }

    /// <summary>A finger that is down tells so in every frame.</summary>
    protected bool IsTouched => fingers.Count > 0;

    private bool TakesEvents => Filter && !inputContext.isInputDisabled;

    /// <summary>Units for an inch. All windows have the same, for the screen's units grow with the window.</summary>
    public static float GetScreenDpi() => 160;

    public void Initialize() => AfterInitialize();

    public void Execute()
    {
        foreach (var input in Take(pinchCollector))
        {
            if (TakesEvents)
                OnPinch(input);
        }
        if (!IsTouched)
            End();
        foreach (var input in Take(collector))
            Follow(input);
        AfterExecute();
    }

    protected virtual void AfterInitialize() { }

    protected virtual void OnDown(InputEntity input) { }

    protected virtual void OnDrag(InputEntity input) { }

    /// <summary>The finger let go. One that is lost, or lets go while the system takes no events, does not come here.</summary>
    protected virtual void OnUp(InputEntity input) { }

    /// <summary>The finger is gone, in whatever way: after <see cref="OnUp"/>, or without it.</summary>
    protected virtual void OnEnd() { }

    protected virtual void OnPinch(InputEntity input) { }

    /// <summary>Runs every frame, whether or not the system takes events.</summary>
    protected virtual void AfterExecute() { }

    /// <summary>The topmost entity at a place that meets the condition.</summary>
    protected static T? GetObject(Vector2 worldPosition, Predicate<T> condition, float radius = 0.01f) =>
        EntityPhysicsExtensions.EntityCircleOverlap(worldPosition, radius, condition: condition);

    private void Follow(InputEntity input)
    {
        var isHeard = TakesEvents;
        if (input.isFingerDown || input.isFingerUp && !isHeard)
            End();
        if (!isHeard)
            return;
        isFollowing = true;
        if (input.isFingerUp)
        {
            OnUp(input);
            End();
        }
        else if (!input.isFingerDown)
        {
            OnDrag(input);
        }
        else if (!input.finger.IsOverGUI())
        {
            OnDown(input);
        }
    }

    private void End()
    {
        if (!isFollowing)
            return;
        isFollowing = false;
        OnEnd();
    }

    private List<InputEntity> Take(ICollector<InputEntity> source)
    {
        events.Clear();
        if (source.Count == 0)
            return events;
        source.MoveTo(events);
        events.RemoveAll(static input => input.isInputDestroy);
        return events;
    }
}
