using System.Runtime.CompilerServices;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Console commands for the screens. Unknown ids do nothing.</summary>
public static class UITerminalCommands
{
    private static UIManager UI => UIManager.Instance!;

    [TerminalCommand("open_popup", "Opens a popup")]
    public static void OpenPopup(string id)
    {
        if (!UI.popupLayer.GetPopups().TryGetValue(id, out var popup))
            return;
        if (popup.GetPropertiesType().GetFields().Any(static field => field.IsDefined(typeof(RequiredMemberAttribute), inherit: false)))
            Terminal.Logger.LogError($"{id} is about something that only the game can hand it");
        else
            UI.ShowPopup(id);
    }

    [TerminalCommand("close_popup", "Closes a popup")]
    public static void ClosePopup(string id)
    {
        if (UI.popupLayer.IsRegistered(id))
            UI.HidePopup(id);
    }

    [TerminalCommand("open_panel", "Opens a panel")]
    public static void OpenPanel(string id)
    {
        if (UI.panelLayer.IsRegistered(id))
            UI.ShowPanel(id);
    }

    [TerminalCommand("close_panel", "Closes a panel")]
    public static void ClosePanel(string id)
    {
        if (UI.panelLayer.IsRegistered(id))
            UI.HidePanel(id);
    }

    [TerminalCommand("active_popups", "Prints active popups")]
    public static void PrintActivePopups() => Print(UI.GetActivePopups());

    [TerminalCommand("active_panels", "Prints active panels")]
    public static void PrintActivePanels() => Print(UI.GetActivePanels().Keys.Where(UI.IsActive));

    private static void Print(IEnumerable<string> ids) => Terminal.Logger.Log(string.Concat(ids.Select(static id => id + "\n")));
}
