namespace Quorvel.Pinegrove;

/// The layer that a panel stands on; none leaves the choice to the panel.
public enum PanelPriority
{
    None = 0,
    Normal = 1,
    Priority = 2,
}

/// The layer that a popup stands on; none leaves the choice to the popup.
public enum PopupPriority
{
    None = 0,
    Normal = 1,
    Priority = 2,
}

/// What a screen is told when it is shown.
public interface IScreenProperties;

public class PanelProperties : IScreenProperties
{
    public PanelPriority priority;
}

public class PopupProperties : IScreenProperties
{
    public PopupPriority priority;

    /// In place of the popup's own panels, for this showing.
    public PopupPanelData? panelData;
}

/// The panels that stand around an open popup.
public sealed class PopupPanelData
{
    public bool overridePanels;
    public List<PopupPanels> panels = [];
}

public sealed class PopupPanels
{
    public PanelPriority priority;
    public List<string> panels = [];
}
