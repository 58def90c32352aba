using Newtonsoft.Json;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The panels of each kind of stage, from "Data/UIPanelGroups".</summary>
public sealed class UIPanelGroupObject
{
    private const string PATH = "Data/UIPanelGroups";

    private static readonly PerRun<UIPanelGroupObject> instance = new(Load);

    public List<UIPanelGroup> panels = [];

    public static UIPanelGroupObject Instance => instance.Value;

    /// <summary>Shows the group in place of all panels.</summary>
    /// <param name="properties">What single panels are told, by their id.</param>
    public void ShowPanelGroup(string? id, IReadOnlyDictionary<string, PanelProperties>? properties = null)
    {
        if (string.IsNullOrEmpty(id))
            return;
        UIManager.Instance!.HideAllPanels();
        foreach (var (panelId, priority) in PanelsOf(id))
        {
            var panelProperties = properties?.GetValueOrDefault(panelId) ?? new PanelProperties();
            panelProperties.priority = priority;
            UIManager.Instance.ShowPanel(panelId, panelProperties);
        }
    }

    public void HidePanelGroup(string? id)
    {
        foreach (var (panelId, _) in PanelsOf(id))
            UIManager.Instance!.HidePanel(panelId);
    }

    private static UIPanelGroupObject Load()
    {
        var text = Resources.LoadText(PATH) ?? throw new FileNotFoundException($"There is no {PATH}");
        try
        {
            return QVJson.Deserialize<UIPanelGroupObject>(text) ?? throw new JsonException("it is empty");
        }
        catch (JsonException exception)
        {
            throw new JsonException($"{PATH}: {exception.Message}", exception);
        }
    }

    private IEnumerable<(string id, PanelPriority priority)> PanelsOf(string? groupId) =>
        panels.Find(group => group.id == groupId)?.panels
            .SelectMany(static entry => entry.panelIds, static (entry, id) => (id, entry.priority)) ?? [];
}

public sealed class UIPanelGroup
{
    public string id = "";
    public List<UIPanelGroupPriority> panels = [];
}

public sealed class UIPanelGroupPriority
{
    public PanelPriority priority;
    public List<string> panelIds = [];
}
