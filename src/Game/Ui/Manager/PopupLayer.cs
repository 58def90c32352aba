using Quorvel.Framework;
using PanelSet = System.Collections.Generic.OrderedDictionary<string, Quorvel.Pinegrove.PanelPriority>;

namespace Quorvel.Pinegrove;

/// <summary>All popups. The one that was shown last lies on top of the others of its layer, over its own choice of panels.</summary>
public sealed class PopupLayer(OrderedDictionary<PopupPriority, SceneObject> layersDict, PanelLayer panelLayer, DarkBackground background) : ILayer
{
    private readonly OrderedDictionary<string, IPopup> popups = [];

    /// <summary>The stack of open popups; its last entry is the newest.</summary>
    private readonly List<(IPopup popup, PopupPriority layer)> queue = [];

    /// <summary>The panels that were there before each popup, in the order of showing.</summary>
    private readonly OrderedDictionary<string, PanelSet> panelHistory = [];

    public delegate void OnPopupOpenedDelegate(string id);

    public delegate void OnPopupClosedDelegate(string id);

    public event OnPopupOpenedDelegate? OnPopupOpened;

    /// <summary>Nothing is left of the popup on the screen.</summary>
    public event OnPopupClosedDelegate? OnPopupClosed;

    public IEnumerable<SceneObject> Layers => layersDict.Values;

    public bool HasActivePopup => queue.Count > 0;

    public bool IsBoardInSight => !background.SceneObject.ActiveSelf;

    /// <summary>The newest one, which has the focus.</summary>
    public IPopup? Top => HasActivePopup ? queue[^1].popup : null;

    /// <summary>What the player sees before everything else: the newest of the highest layer.</summary>
    public IPopup? Front => queue.OrderBy(static entry => entry.layer).LastOrDefault().popup;

    public void RegisterScreen(IPopup popup)
    {
        popups.Add(popup.ID, popup);
        popup.Init();
    }

    public bool IsRegistered(string id) => popups.ContainsKey(id);

    public bool IsActive(string id) => popups[id].SceneObject.ActiveInHierarchy;

    /// <summary>Whether the popup is on the stack. One on its way out no longer is.</summary>
    public bool IsOpen(string id) => QueueIndex(popups[id]) >= 0;

    public IReadOnlyDictionary<string, IPopup> GetPopups() => popups;

    public void ShowById(string id, IScreenProperties? screenProperties)
    {
        var popup = popups[id];
        // Nothing has changed yet when somebody brings the wrong properties.
        if (screenProperties != null && !popup.GetPropertiesType().IsInstanceOfType(screenProperties))
            throw new InvalidCastException($"\"{id}\" is shown with {popup.GetPropertiesType().Name}, not {screenProperties.GetType().Name}");
        var properties = (PopupProperties?)screenProperties;
        var isOverriding = properties?.panelData?.overridePanels ?? popup.OverridePanels;
        var panels = isOverriding ? GetPanelSet(id, properties?.panelData?.panels ?? popup.PopupPanels) : null;

        var covered = Top == popup ? null : Top;
        covered?.OnLostFocus();
        var layer = GetPanelPriorityLayer(popup, properties);
        popup.SceneObject.SetParent(layersDict[layer]);
        popup.SceneObject.SetAsLastSibling();
        popup.Show(properties);
        // Only now: nothing is hidden for a popup that cannot be shown.
        if (covered is { IsHideOnLostFocus: true })
            covered.SceneObject.SetActive(false);

        var index = QueueIndex(popup);
        if (panels != null)
        {
            // Shown again, the popup keeps what it has saved, unless that now belongs to one that it has passed.
            var saved = TakeSavedPanels(id, out var isPassedOn);
            panelHistory.Add(id, saved == null || isPassedOn ? panelLayer.GetActivePanels() : saved);
            panelLayer.SetPanels(panels);
        }
        if (index >= 0)
            queue.RemoveAt(index);
        queue.Add((popup, layer));
        UpdateDarkBackground();
        OnPopupOpened?.Invoke(id);
    }

    /// <summary>The popup leaves the stack at once, and the screen when its way out has ended.</summary>
    public void HideById(string id)
    {
        var popup = popups[id];
        var index = QueueIndex(popup);
        if (index < 0)
            return;
        queue.RemoveAt(index);
        var uncovered = index == queue.Count ? Top : null;
        LetLightBack(popup);
        popup.Hide(() =>
        {
            // Another one may cover it by now, or it has gone as well.
            if (uncovered != null && uncovered == Top)
            {
                uncovered.OnFocus();
                if (uncovered.IsHideOnLostFocus)
                    uncovered.SceneObject.SetActive(true);
            }
            RestorePanels(id);
            UpdateDarkBackground();
            if (uncovered == Top)
                uncovered?.Renew();
            OnPopupClosed?.Invoke(id);
        });
    }

    /// <summary>Nobody has to see the popup before the board any more, unless another one still stands there.</summary>
    public void LetLightBack(IPopup popup)
    {
        if (!queue.Exists(entry => entry.popup != popup && entry.popup.IsDarkenBackground))
            background.Fade();
    }

    public void HideAll()
    {
        foreach (var (popup, _) in queue.AsEnumerable().Reverse().ToArray())
            HideById(popup.ID);
    }

    public void ClearPanelHistory() => panelHistory.Clear();

    /// <summary>The darkness stands right behind the topmost popup that asks for it.</summary>
    public void UpdateDarkBackground()
    {
        var index = queue.FindLastIndex(static entry => entry.popup.IsDarkenBackground);
        if (index < 0)
            background.Hide();
        else
            background.ShowBehind(queue[index].popup.SceneObject);
    }

    private static PopupPriority GetPanelPriorityLayer(IPopup popup, PopupProperties? properties) =>
        properties is { priority: not PopupPriority.None } ? properties.priority
        : popup.DefaultPriority != PopupPriority.None ? popup.DefaultPriority
        : PopupPriority.Normal;

    private int QueueIndex(IPopup popup) => queue.FindIndex(entry => entry.popup == popup);

    /// <summary>What a popup wants to see around itself. A slip in its list costs that panel, not the popup.</summary>
    private PanelSet GetPanelSet(string popupId, List<PopupPanels> groups)
    {
        var set = new PanelSet();
        foreach (var group in groups)
        {
            foreach (var panel in group.panels)
            {
                if (!panelLayer.IsRegistered(panel))
                    ErrorReporting.RecordException("Invalid panel", $"The popup \"{popupId}\" wants the unknown panel \"{panel}\"");
                else if (!set.TryAdd(panel, group.priority))
                {
                    ErrorReporting.RecordException("Invalid panel", $"The popup \"{popupId}\" wants the panel \"{panel}\" twice");
                    set[panel] = group.priority;
                }
            }
        }
        return set;
    }

    /// <summary>Gives back the panels that were there before the popup.</summary>
    private void RestorePanels(string id)
    {
        if (TakeSavedPanels(id, out _) is { } saved)
            panelLayer.SetPanels(saved);
    }

    /// <summary>
    /// A popup shown later has saved this one's panels, which belong to nobody once this one is gone. It gets the true
    /// ones in their place, so that the last popup to close restores the whole head-up display.
    /// </summary>
    private PanelSet? TakeSavedPanels(string id, out bool isPassedOn)
    {
        var index = panelHistory.IndexOf(id);
        var saved = index < 0 ? null : panelHistory.GetAt(index).Value;
        panelHistory.Remove(id);
        isPassedOn = saved != null && index < panelHistory.Count;
        if (isPassedOn)
            panelHistory.SetAt(index, saved!);
        return saved;
    }
}
