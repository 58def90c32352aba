namespace Quorvel.Pinegrove;

/// <summary>A window over the game, one on top of the other.</summary>
public class Popup<TProperties> : ScreenController<TProperties>, IPopup where TProperties : PopupProperties
{
    public PopupPriority defaultPriority = PopupPriority.Normal;
    public bool overridePanels;
    public List<PopupPanels> panels = [];
    public bool darkenBackground;
    public bool hideOnLostFocus;
    public Button? closeButton;

    public PopupPriority DefaultPriority => defaultPriority;

    public bool OverridePanels { get => overridePanels; set => overridePanels = value; }

    public List<PopupPanels> PopupPanels => panels;

    public bool IsDarkenBackground => darkenBackground;

    public bool IsHideOnLostFocus => hideOnLostFocus;

    public Button? CloseButton => closeButton;

    public virtual void OnFocus() { }

    public virtual void OnLostFocus() { }

    /// <summary>
    /// Called each second for the newest popup, and for one that comes back into sight: looks again at whatever may have changed without a
    /// word, and closes when it is no longer needed.
    /// </summary>
    public virtual void Renew()
    {
        if (Properties?.IsOutdated == true)
            Close();
    }

    public override void Init()
    {
        if (closeButton != null)
            closeButton.Clicked += OnCloseButtonClicked;
        base.Init();
    }

    /// <summary>
    /// The usual look of a popup: a frame with a title and a cross, over a darkened game. It steps back while another stands over it:
    /// two frames and two crosses at once would confuse.
    /// </summary>
    protected PopupFrame Frame(string? title, Vector2 size, bool closes = true)
    {
        var frame = PopupFrame.BuildScreen(SceneObject, title, size, closes);
        (darkenBackground, hideOnLostFocus, closeButton) = (true, true, frame.Close);
        return frame;
    }

    protected virtual void OnCloseButtonClicked()
    {
        Close();
        AnalyticsUtils.SendUIEvent("close", GetType().Name);
    }
}

public class Popup : Popup<PopupProperties>;
