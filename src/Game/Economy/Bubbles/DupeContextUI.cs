namespace Quorvel.Pinegrove;

/// <summary>A clock that runs full until the bubble bursts.</summary>
public sealed class DupeContextUI : BoardBubble, IDuplicateObjectListener
{
    public const string Path = "Prefabs/ContextUI/DupeContextUI";

    private readonly Subscriptions subscriptions = new();
    private float expireTime;

    public SceneObject arrow = null!;
    public Image fill = null!;

    public override void Build()
    {
        const float size = 78;
        var track = Kit.Icon(SceneObject, "ring-cooldown-track", size);
        track.Rect.AnchoredPosition = Corner(size);
        fill = Kit.Icon(track.SceneObject, "ring-cooldown-fill", size);
        (fill.Kind, fill.FillFrom) = (ImageKind.Filled, FillFrom.Clockwise);
        arrow = Kit.Icon(track.SceneObject, "clock-hand", size * 0.8f).SceneObject;
    }

    public void OnDuplicateObject(GameEntity entity, string objectId, float remainingTime, string currency)
    {
        fill.FillAmount = (expireTime - remainingTime) / expireTime;
        arrow.Transform.Rotation = fill.FillAmount * -360;
    }

    protected override void OnShow()
    {
        expireTime = ConfigManager.GetConfigEntity(gameEntity)!.duplicateObjectContainerConfig.expireTime;
        subscriptions.ListenAll(gameEntity, this);
        var bubble = gameEntity.duplicateObject;
        OnDuplicateObject(gameEntity, bubble.objectId, bubble.remainingTime, bubble.currency);
    }

    protected override void OnHide() => subscriptions.Clear();
}
