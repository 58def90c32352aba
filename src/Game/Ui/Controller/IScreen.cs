namespace Quorvel.Pinegrove;

/// A panel or popup as its layer sees it.
public interface IScreen
{
    string ID { get; }

    SceneObject SceneObject { get; }

    /// Once, when the screen becomes known to its layer.
    void Init();

    void Show(IScreenProperties? properties);

    /// Calls back when nothing is to be seen any more.
    void Hide(Action? onHided);

    /// Hears of the wish to be closed, with the screen's id.
    Action<string>? OnCloseRequest { get; set; }

    Type GetPropertiesType();
}

public interface IPanel : IScreen
{
    PanelPriority DefaultPriority { get; }
}

public interface IPopup : IScreen
{
    PopupPriority DefaultPriority { get; }

    /// Whether the popup replaces the panels while it is open.
    bool OverridePanels { get; set; }

    /// The panels that replace them.
    List<PopupPanels> PopupPanels { get; }

    bool IsDarkenBackground { get; }

    /// Whether the popup disappears while another one covers it.
    bool IsHideOnLostFocus { get; }

    /// What the player presses to close the popup, if there is such a thing.
    Button? CloseButton { get; }

    void OnFocus();

    void OnLostFocus();
}

/// A part of a screen that follows the screen's life.
public interface IWidget
{
    void OnPropertiesSet(IScreen screen);

    void OnInitialize();

    void OnAppear(IScreen screen);

    void OnDisappear(IScreen screen);
}
