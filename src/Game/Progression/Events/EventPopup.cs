namespace Quorvel.Pinegrove;

public abstract class EventPopupProperties : PopupProperties
{
    public required string eventId;
}

/// <summary>What the popups of a live event have in common: its name, its reward track and the decoration that its record names.</summary>
public abstract class EventPopup<TProperties> : Popup<TProperties> where TProperties : EventPopupProperties
{
    public Label title = null!;
    public SceneObject backContainer = null!;
    public SceneObject frontContainer = null!;
    public UIGameEventRewardProgression rewardProgression = null!;

    protected SceneObject? backObject { get; private set; }

    protected SceneObject? frontObject { get; private set; }

    protected string EventId => Properties!.eventId;

    /// <summary>Null until the event has been announced, and again when its rewards have been paid.</summary>
    protected PlayerEntity? GameEvent => Contexts.player.GetEntityWithGameEvent(EventId);

    protected ConfigEntity Record => ConfigManager.GetConfigEntity(EventId)!;

    protected override void OnBeforeAppear()
    {
        backObject = SceneObjectPool.Instance.Borrow(Record.eventConfig.popupBackPrefab, backContainer, Record);
        frontObject = SceneObjectPool.Instance.Borrow(Record.eventConfig.popupFrontPrefab, frontContainer, Record);
    }

    /// <summary>Decorations may have a look for each moment of the event. Null is none of them.</summary>
    protected void ShowDecoration(string? moment)
    {
        foreach (var decoration in new[] { backObject, frontObject })
            decoration?.GetInChildren<UIState>(includeInactive: true)?.SetState(moment);
    }

    protected override void OnAfterDisappear()
    {
        SceneObjectPool.Instance.PoolObject(backObject);
        SceneObjectPool.Instance.PoolObject(frontObject);
        backObject = frontObject = null;
    }

    /// <summary>The frame with a window into the event's decoration, which it cuts at its round corners.</summary>
    protected PopupFrame Frame(Vector2 size, float windowHeight, bool closes)
    {
        var frame = Frame("", size, closes);
        title = frame.Title!;
        var panel = frame.Panel.SceneObject;
        var window = Kit.Box(panel, "Window");
        window.Rect.PlaceAt(new Vector2(0.5f, 1), new Vector2(872, windowHeight), new Vector2(0, -112));
        window.Add<Mask>(static mask => mask.CornerRadius = 40);
        backContainer = Kit.Box(window, "Back");
        var edge = Kit.Box(panel, "Edge");
        edge.Rect.PlaceAt(new Vector2(0.5f, 1), new Vector2(878, windowHeight + 6), new Vector2(0, -109));
        Kit.Outline(edge, Palette.Ink, radius: 43, line: 6);
        // The ribbon and the cross lie over its upper edge.
        window.SetAsFirstSibling();
        edge.SiblingIndex = 1;
        frontContainer = Kit.Box(panel, "Front");
        return frame;
    }
}
