namespace Quorvel.Pinegrove;

/// <summary>All panels, and those shown now with the layer that each stands on.</summary>
public sealed class PanelLayer(OrderedDictionary<PanelPriority, SceneObject> layersDict) : ILayer
{
    private readonly OrderedDictionary<string, IPanel> panels = [];
    private readonly OrderedDictionary<string, PanelPriority> activePanels = [];

    public IEnumerable<SceneObject> Layers => layersDict.Values;

    public void RegisterScreen(IPanel panel)
    {
        panels.Add(panel.ID, panel);
        panel.Init();
    }

    public bool IsRegistered(string id) => panels.ContainsKey(id);

    public bool IsActive(string id) => panels[id].SceneObject.ActiveInHierarchy;

    public void ShowById(string id, IScreenProperties? properties)
    {
        var panel = panels[id];
        var priority = GetPriority(panel, (PanelProperties?)properties);
        panel.SceneObject.SetParent(layersDict[priority]);
        panel.Show(properties);
        activePanels[id] = priority;
    }

    /// <summary>A panel that is on its way out no longer counts as shown.</summary>
    public void HideById(string id)
    {
        var panel = panels[id];
        if (!activePanels.ContainsKey(id))
            return;
        panel.Hide(null);
        activePanels.Remove(id);
    }

    public void HideAllPanels()
    {
        foreach (var id in activePanels.Keys.ToArray())
            HideById(id);
    }

    public OrderedDictionary<string, PanelPriority> GetActivePanels() => new(activePanels);

    /// <summary>Shows these panels on these layers, and no others.</summary>
    public void SetPanels(OrderedDictionary<string, PanelPriority> newSet)
    {
        foreach (var id in activePanels.Keys.ToArray())
        {
            if (!newSet.ContainsKey(id))
                HideById(id);
        }
        foreach (var (id, priority) in newSet)
        {
            if (activePanels.TryGetValue(id, out var current) && current == priority)
                continue;
            var properties = (PanelProperties)Activator.CreateInstance(panels[id].GetPropertiesType())!;
            properties.priority = priority;
            ShowById(id, properties);
        }
    }

    private static PanelPriority GetPriority(IPanel panel, PanelProperties? properties) =>
        properties is { priority: not PanelPriority.None } ? properties.priority
        : panel.DefaultPriority != PanelPriority.None ? panel.DefaultPriority
        : PanelPriority.Normal;
}
