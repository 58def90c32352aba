namespace Quorvel.Pinegrove;

/// <summary>A ring over an object without charges, which fills until the next one comes back.</summary>
public sealed class TapCooldownContextUI : BoardBubble, ITapCooldownListener
{
    public const string Path = "Prefabs/ContextUI/TapCooldownContextUI";

    private readonly Subscriptions subscriptions = new();
    private float maxTime;

    public Image fill = null!;
    public SceneObject ring = null!;

    public override void Build()
    {
        ring = Kit.Box(SceneObject, "Ring", new Vector2(84, 84));
        ring.Rect.AnchoredPosition = Corner(84);
        Kit.Icon(ring, "ring-cooldown-track", 84);
        fill = Kit.Icon(ring, "ring-cooldown-fill", 84);
        (fill.Kind, fill.FillFrom) = (ImageKind.Filled, FillFrom.Clockwise);
    }

    public void OnTapCooldown(GameEntity entity, float timer) => fill.FillAmount = (maxTime - timer) / maxTime;

    protected override void OnShow()
    {
        maxTime = ConfigManager.GetConfigEntity(gameEntity)!.tapActionConfig.tapChargeDuration;
        subscriptions.ListenAll(gameEntity, this);
        if (gameEntity.hasTapCooldown)
            OnTapCooldown(gameEntity, gameEntity.tapCooldown.timer);
        Breathe(ring);
    }

    protected override void OnHide()
    {
        Tween.CancelAll(ring);
        subscriptions.Clear();
    }
}
