namespace Quorvel.Pinegrove;

/// <summary>Tells a part of the scene while something of the board is in the hand, such as a button that takes it.</summary>
public sealed class DraggingEvent : Behaviour, IAnyDraggingListener, IAnyDraggingRemovedListener
{
    private readonly GameContext game = Contexts.sharedInstance.game;
    private readonly Subscriptions subscriptions = new();
    private IGroup<GameEntity> dragged = null!;

    /// <summary>Comes again with every step of the finger.</summary>
    public Action? onDraggingAdded;

    public Action? onDraggingRemoved;

    public void OnAnyDragging(GameEntity entity, Vector2 screenPosition)
    {
        if (dragged.Count > 0)
            onDraggingAdded?.Invoke();
    }

    public void OnAnyDraggingRemoved(GameEntity entity)
    {
        if (dragged.Count == 0)
            onDraggingRemoved?.Invoke();
    }

    protected override void OnEnabled()
    {
        dragged = game.GetGroup(GameMatcher.Dragging);
        subscriptions.ListenAll(game, this);
        // The hand may have let go while nobody listened.
        if (dragged.Count == 0)
            onDraggingRemoved?.Invoke();
    }

    protected override void OnDisabled() => subscriptions.Clear();
}
