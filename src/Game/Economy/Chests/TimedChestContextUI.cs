namespace Quorvel.Pinegrove;

/// <summary>A clock whose hand goes round once until the chest is unlocked.</summary>
public sealed class TimedChestContextUI : BoardBubble, IChestTimerListener
{
    public const string Path = "Prefabs/ContextUI/TimedChestContextUI";

    private const float ClockSize = 84;

    private readonly Subscriptions subscriptions = new();

    public SceneObject arrow = null!;
    public SceneObject clock = null!;

    public override void Build()
    {
        clock = BuildClock(SceneObject);
        clock.Rect.AnchoredPosition = Corner(ClockSize);
        arrow = clock.Find("Hand")!;
    }

    /// <summary>The sign of the chest that is being unlocked.</summary>
    internal static SceneObject BuildClock(SceneObject parent)
    {
        var clock = Kit.Icon(parent, "button-round", ClockSize).SceneObject;
        Kit.Icon(clock, "clock-hand", ClockSize).SceneObject.Name = "Hand";
        return clock;
    }

    public void OnChestTimer(GameEntity entity, float timer, float duration) => arrow.Transform.Rotation = timer / duration * -360;

    protected override void OnShow()
    {
        subscriptions.ListenAll(gameEntity, this);
        if (gameEntity.hasChestTimer)
            OnChestTimer(gameEntity, gameEntity.chestTimer.timer, gameEntity.chestTimer.duration);
        Breathe(clock);
    }

    protected override void OnHide()
    {
        Tween.CancelAll(clock);
        subscriptions.Clear();
    }
}
