namespace Quorvel.Pinegrove;

/// <summary>
/// How near the camera stands: as near as it can with all of a young camp in sight. When the camp has outgrown that, the view takes
/// a step back. In a tall window whole rows fill the room between rail and shelf, unless this hides a column of a camp that would
/// be seen as a whole.
/// </summary>
internal static class ViewSize
{
    /// <summary>A tall window shows nine columns and then twelve, a wide one ten rows and then eleven.</summary>
    private static readonly (float Near, float Far) Tall = (1, 1.35f), Wide = (0.74f, 0.84f);

    /// <summary>When no more than this part of a row is missing, the view goes that little farther.</summary>
    private const float AlmostRow = 0.1f;

    public static float Find()
    {
        var land = Contexts.sharedInstance.game.CellsToSee is [_, ..] cells ? Rect.Around(cells).Size : default;
        var (near, far) = Screen.IsWide ? Wide : Tall;
        float[] sizes = Screen.IsWide ? [near, far] : [Fill(near), near, Fill(far), far, Fill(far)];
        return Constants.Camera.CAMERA_DEFAULT_SIZE * sizes.FirstOrDefault(size => Shows(land, size), sizes[^1]);
    }

    private static bool Shows(Vector2 land, float size) => Screen.IsWide
        ? land.y <= HeightOf(size) * (1 - SelectedObjectPanel.ShelfHeight * WideWindowScale.OfPanels / Screen.Height)
        : land.x <= HeightOf(size) * Screen.Width / Screen.Height;

    /// <summary>The size next to this one at which whole rows leave no empty strip on the rail.</summary>
    private static float Fill(float size)
    {
        var rows = HeightOf(size) / EntityService.TileSize * Rail.FreeHeight / Screen.Height;
        return size * MathF.Floor(rows + AlmostRow) / rows;
    }

    private static float HeightOf(float size) => 2 * size * Constants.Camera.CAMERA_DEFAULT_SIZE * Constants.Game.ZOOM;
}
