namespace Quorvel.Pinegrove;

/// Holds the place of a screen whose own template does not exist yet.
public static class PlainScreen
{
    public static void Panel(SceneObject screen) => screen.Add<Panel>();

    public static void Popup(SceneObject screen)
    {
        var frame = Kit.PopupScreen(screen, screen.Name.Replace("_popup", "").Replace('_', ' '), new Vector2(860, 700));
        screen.Add<Popup>(popup => (popup.darkenBackground, popup.closeButton) = (true, frame.Close));
    }
}
