namespace Quorvel.Pinegrove;

/// <summary>
/// How near the camera stands: as near as it can with all of a young camp in sight. When the camp has outgrown that, the view takes
/// a step back.
/// </summary>
internal static class ViewSize
{
    /// <summary>A tall window shows nine columns and then ten, a wide one ten rows and then eleven.</summary>
    private static readonly (float Near, float Far) Tall = (1, 1.135f), Wide = (0.74f, 0.84f);

    public static float Find()
    {
        var land = Contexts.sharedInstance.game.CellsToSee is [_, ..] cells ? Rect.Around(cells).Size : default;
        var (near, far) = Screen.IsWide ? Wide : Tall;
        var shown = 2 * near * Constants.Camera.CAMERA_DEFAULT_SIZE * Constants.Game.ZOOM;
        var fits = Screen.IsWide ? land.y <= shown * (1 - SelectedObjectPanel.ShelfHeight * WideWindowScale.OfPanels / Screen.Height)
            : land.x <= shown * Screen.Width / Screen.Height;
        return Constants.Camera.CAMERA_DEFAULT_SIZE * (fits ? near : far);
    }
}
