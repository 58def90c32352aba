namespace Quorvel.Pinegrove;

/// <summary>A clock whose hand goes round once until the chest is unlocked.</summary>
public sealed class TimedChestContextUI : BoardBubble, IChestTimerListener
{
    public const string Path = "Prefabs/ContextUI/TimedChestContextUI";

    private readonly Subscriptions subscriptions = new();

    public SceneObject arrow = null!;

    /// <summary>Breathes, apart from the bubble, whose size belongs to the zoom.</summary>
    public SceneObject clock = null!;

    public static void Build(SceneObject bubble)
    {
        var clock = Kit.Icon(bubble, "button-round", 84);
        clock.Rect.AnchoredPosition = new Vector2(50, 60);
        var hand = Kit.Icon(clock.SceneObject, "clock-hand", 84);
        bubble.Add<TimedChestContextUI>(view =>
        {
            view.clock = clock.SceneObject;
            view.arrow = hand.SceneObject;
        });
    }

    public void OnChestTimer(GameEntity entity, float timer, float duration) => arrow.Transform.Rotation = timer / duration * -360;

    protected override void OnShow()
    {
        subscriptions.ListenAll(gameEntity, this);
        if (gameEntity.hasChestTimer)
            OnChestTimer(gameEntity, gameEntity.chestTimer.timer, gameEntity.chestTimer.duration);
        Tween.CancelAll(clock);
        clock.Transform.LocalScale = Vector3.One;
        Tween.Scale(clock, 1.1f, 1).PingPong();
    }

    protected override void OnHide()
    {
        Tween.CancelAll(clock);
        subscriptions.Clear();
    }
}
