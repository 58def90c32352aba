using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The one manager of all screens, on the main canvas. Whoever wants a panel or popup asks here for it, by its id.</summary>
public sealed class UIManager : Behaviour
{
    private int mainCanvasDisableCounter;
    private int tutorialCanvasDisableCounter;
    private double nextLook;

    /// <summary>A text field or the developers' tools had the keyboard in the last picture. They take Escape themselves.</summary>
    private bool areKeysTaken;

    public PanelLayer panelLayer = null!;
    public PopupLayer popupLayer = null!;
    public KeptSpot keptSpot = null!;
    public SplashScreen splashScreen = null!;
    public SceneObject tutorialCanvas = null!;
    public SceneObject perspectiveCanvas = null!;
    public RectTransform contextUiParent = null!;

    /// <summary>None until the main canvas has woken.</summary>
    public static UIManager? Instance { get; private set; }

    public PopupQueue PopupQueue { get; private set; } = null!;

    public SplashScreen SplashScreen => splashScreen;

    /// <summary>Behind all screens, for what is seen through them.</summary>
    public SceneObject PerspectiveCanvas => perspectiveCanvas;

    /// <summary>Bubbles over board objects stand below this.</summary>
    public RectTransform ContextUIParent => contextUiParent;

    public bool HasActivePopup => popupLayer.HasActivePopup;

    /// <summary>No popup darkens the board, and what the last one has left of its darkness has gone.</summary>
    public bool IsBoardInSight => popupLayer.IsBoardInSight;

    public event PopupLayer.OnPopupOpenedDelegate? OnPopupOpened
    {
        add => popupLayer.OnPopupOpened += value;
        remove => popupLayer.OnPopupOpened -= value;
    }

    public event PopupLayer.OnPopupClosedDelegate? OnPopupClosed
    {
        add => popupLayer.OnPopupClosed += value;
        remove => popupLayer.OnPopupClosed -= value;
    }

    /// <summary>Hides or shows everything of the main canvas but its own object.</summary>
    public static void ScreenUIActive(bool isActive)
    {
        foreach (var layer in Instance!.popupLayer.Layers.Concat(Instance.panelLayer.Layers))
            layer.SetActive(isActive);
    }

    public static void WorldUIActive(bool isActive) => Instance!.ContextUIParent.SceneObject.SetActive(isActive);

    public static void CMD_HasActivePopup() => Terminal.Logger.Log(Instance!.HasActivePopup);

    public void ShowPanel(string id, PanelProperties? properties = null) => panelLayer.ShowById(id, properties);

    public void HidePanel(string id) => panelLayer.HideById(id);

    /// <summary>Hides several panels. Nothing uses it yet.</summary>
    public void HidePanels(string[] ids)
    {
        foreach (var id in ids)
            HidePanel(id);
    }

    public void HideAllPanels() => panelLayer.HideAllPanels();

    /// <summary>The panels shown now and their layers.</summary>
    public OrderedDictionary<string, PanelPriority> GetActivePanels() => panelLayer.GetActivePanels();

    /// <summary>Shows these panels and no others. Nothing uses it yet.</summary>
    public void SetPanels(OrderedDictionary<string, PanelPriority> panels) => panelLayer.SetPanels(panels);

    public void ShowPopup(string id, PopupProperties? properties = null) => popupLayer.ShowById(id, properties);

    public void HidePopup(string id) => popupLayer.HideById(id);

    public void HideAllPopups() => popupLayer.HideAll();

    /// <summary>Closing popups no longer bring back the panels of before.</summary>
    public void ClearPanelHistory() => popupLayer.ClearPanelHistory();

    /// <summary>Shows a panel or a popup; an unknown id does nothing. Nothing uses it yet.</summary>
    public void ShowScreen(string id, IScreenProperties? properties = null) => FindLayer(id)?.ShowById(id, properties);

    public void HideScreen(string id) => FindLayer(id)?.HideById(id);

    public void OnCloseRequest(string id) => HideScreen(id);

    /// <summary>Whether the screen is to be seen, also on its way out.</summary>
    public new bool IsActive(string id) => FindLayer(id)?.IsActive(id) ?? false;

    /// <summary>Whether the popup is open. One on its way out no longer is.</summary>
    public bool IsOpen(string popupId) => popupLayer.IsOpen(popupId);

    public List<string> GetPopups() => [.. popupLayer.GetPopups().Keys];

    public List<string> GetActivePopups() => GetPopups().FindAll(IsActive);

    /// <summary>Each call wants one <see cref="EnableMainCanvas"/>.</summary>
    public void DisableMainCanvas()
    {
        if (++mainCanvasDisableCounter >= 1)
            SceneObject.SetActive(false);
    }

    public void EnableMainCanvas()
    {
        if (--mainCanvasDisableCounter <= 0)
            SceneObject.SetActive(true);
    }

    /// <summary>The same for the canvas of the tutorial, with <see cref="EnableTutorialCanvas"/>. Nothing uses it yet.</summary>
    public void DisableTutorialCanvas()
    {
        if (++tutorialCanvasDisableCounter >= 1)
            tutorialCanvas.SetActive(false);
    }

    public void EnableTutorialCanvas()
    {
        if (--tutorialCanvasDisableCounter <= 0)
            tutorialCanvas.SetActive(true);
    }

    protected override void OnAwake()
    {
        Instance = this;
        PopupQueue = new PopupQueue(popupLayer);
        foreach (var screen in SceneObject.GetAllInChildren<IScreen>(includeInactive: true))
        {
            screen.OnCloseRequest += OnCloseRequest;
            if (screen is IPanel panel)
                panelLayer.RegisterScreen(panel);
            else if (screen is IPopup popup)
                popupLayer.RegisterScreen(popup);
        }
    }

    protected override void OnFrame()
    {
        if (Input.KeyPressed(Key.Escape) && !areKeysTaken)
            CloseFront();
        if (Time.UnscaledNow < nextLook)
            return;
        nextLook = Time.UnscaledNow + 1;
        popupLayer.Top?.Renew();
    }

    protected override void OnLateFrame() => areKeysTaken = Selectable.Selected is TextField || DebugSheet.IsAnyOpen;

    /// <summary>Does what a finger on the cross of the dialog or popup in front would do, and nothing where there is no such button.</summary>
    private void CloseFront()
    {
        var cross = PlainDialog.IsOpen ? null : PrivacyShade.Current is { } dialog ? dialog.Cross : popupLayer.Front?.CloseButton;
        if (cross is { IsActive: true })
            cross.Click();
    }

    protected override void OnDestroyed()
    {
        if (Instance == this)
            Instance = null;
    }

    private ILayer? FindLayer(string id) => new ILayer[] { panelLayer, popupLayer }.FirstOrDefault(layer => layer.IsRegistered(id));
}
