namespace Quorvel.Pinegrove;

/// <summary>The layer that a panel stands on; none leaves the choice to the panel.</summary>
public enum PanelPriority
{
    None = 0,
    Normal = 1,
    Priority = 2,
}

/// <summary>The layer that a popup stands on; none leaves the choice to the popup.</summary>
public enum PopupPriority
{
    None = 0,
    Normal = 1,
    Priority = 2,
}

/// <summary>What a screen is told when it is shown.</summary>
public interface IScreenProperties;

public class PanelProperties : IScreenProperties
{
    public PanelPriority priority;
}

public class PopupProperties : IScreenProperties
{
    public PopupPriority priority;

    /// <summary>In place of the popup's own panels, for this showing.</summary>
    public PopupPanelData? panelData;

    /// <summary>What the popup speaks of has gone, so it closes.</summary>
    internal virtual bool IsOutdated => false;
}

/// <summary>For a popup about one thing of the board.</summary>
public abstract class ThingPopupProperties : PopupProperties
{
    public required GameEntity entity;

    internal override bool IsOutdated => !entity.IsEnabled;
}

/// <summary>The panels that stand around an open popup.</summary>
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
