namespace Quorvel.Pinegrove;

/// <summary>A panel or popup as its layer sees it.</summary>
public interface IScreen
{
    string ID { get; }

    SceneObject SceneObject { get; }

    /// <summary>Once, when the screen becomes known to its layer.</summary>
    void Init();

    void Show(IScreenProperties? properties);

    /// <summary>Calls back when nothing is to be seen any more.</summary>
    void Hide(Action? onHided);

    /// <summary>Hears of the wish to be closed, with the screen's id.</summary>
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

    /// <summary>Whether the popup replaces the panels while it is open.</summary>
    bool OverridePanels { get; set; }

    /// <summary>The panels that replace them.</summary>
    List<PopupPanels> PopupPanels { get; }

    bool IsDarkenBackground { get; }

    /// <summary>Whether the popup disappears while another one covers it.</summary>
    bool IsHideOnLostFocus { get; }

    /// <summary>What the player presses to close the popup, if there is such a thing.</summary>
    Button? CloseButton { get; }

    void OnFocus();

    void OnLostFocus();

    /// <summary>Looks again at what it shows: a second has passed, or what covered it has gone.</summary>
    void Renew();
}

/// <summary>A part of a screen that follows the screen's life.</summary>
public interface IWidget
{
    void OnPropertiesSet(IScreen screen) { }

    void OnInitialize();

    void OnAppear(IScreen screen);

    void OnDisappear(IScreen screen);
}
