namespace Quorvel.Pinegrove;

/// <summary>
/// Base of the systems that take what is dropped on a button of the screen. They come before the board, which leaves alone
/// what they have taken.
/// </summary>
public abstract class DropButtonSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>Screen units from the middle of the button. It is easier to hit than to press.</summary>
    private const float Reach = 180;

    private static readonly List<Graphic> Hits = [];

    protected readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> held = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Dragging, GameMatcher.CampObject));
    private readonly ICollector<GameEntity> dragged = contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.Dragging, GameMatcher.CampObject));
    private readonly ICollector<GameEntity> dropped = contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.PutDown, GameMatcher.CampObject));

    /// <summary>Null before the head-up display exists.</summary>
    protected abstract GameEntity? Button { get; }

    protected abstract bool IsHovered { get; }

    public void Execute()
    {
        if (Button == null)
            return;
        if (dragged.GetEntities() is [var entity, ..] && IsFingerOnTopOfButton() is var isOver && isOver != IsHovered)
        {
            if (isOver)
                OnEnter(entity);
            else
                OnLeave();
        }
        if (IsHovered && dropped.GetEntities() is [{ isPutDown: true } released, ..])
            OnDrop(released);
        // Also when the object was taken out of the hand in another way.
        if (IsHovered && held.Count == 0)
            OnLeave();
        dragged.Clear();
        dropped.Clear();
    }

    /// <summary>What the tutorial shows there comes first.</summary>
    public bool IsFingerOnTopOfButton()
    {
        var finger = Input.Pointer;
        if (Button is not { } button || Vector2.Distance(finger, GetPoint(button)) >= Reach || GameServices.Tutorial.IsOverTutorialScreen(finger))
            return false;
        ScreenRay.Cast(finger, Hits);
        return Hits.Exists(hit => hit.SceneObject.FindEntity() == button);
    }

    /// <summary>Where the button stands on the screen.</summary>
    protected abstract Vector2 GetPoint(GameEntity button);

    protected abstract void OnEnter(GameEntity entity);

    protected abstract void OnLeave();

    protected abstract void OnDrop(GameEntity entity);
}
