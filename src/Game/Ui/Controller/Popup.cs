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

    protected override void OnInitialized()
    {
        if (closeButton != null)
            closeButton.Clicked += OnCloseButtonClicked;
    }

    protected virtual void OnCloseButtonClicked()
    {
        Close();
        AnalyticsUtils.SendUIEvent("close", GetType().Name);
    }
}

public class Popup : Popup<PopupProperties>;
