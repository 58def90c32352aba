namespace Quorvel.Pinegrove;

public static class CameraExtensions
{
    /// <summary>How far an area may reach out of sight without being looked for, in world units. Ground that moves less than that looks like a fault.</summary>
    private const float Tolerance = 0.25f;

    /// <summary>What villagers' cards and round buttons take at the sides of a wide window, from its upper edge down, in units of the panels.</summary>
    private static readonly Vector2 Cards = new(TasksPanel.Width + 30, 640), Buttons = new(150, 540);

    /// <summary>And what the counters take in each of its upper corners.</summary>
    private static readonly Vector2 Counters = new(580, 105);

    /// <summary>What stays free beside the board in a tall window, as a part of it.</summary>
    private const float SideInTallWindow = 0.01f;

    /// <summary>How closely and how far a better place for the camera is looked for.</summary>
    private const float Step = EntityService.TileSize / 2;
    private static readonly Vector2Int FarthestWay = new(28, 24);

    /// <summary>
    /// How far the camera stands from the middle of what it shows. In a wide window cards on the left and the shelf below take
    /// more room than what stands opposite. In a tall one a higher rail pushes the board down.
    /// </summary>
    internal static Vector2 GetAside(this GameEntity camera) =>
        Screen.IsWide ? new Vector2(-1.5f, -0.75f) : new Vector2(0, 0.5f + Rail.Growth * camera.UnitLength());

    /// <summary>Shows that part of the board for a moment, unless it is in sight.</summary>
    public static void Reveal(this GameEntity camera, Rect area, float rest)
    {
        Vector2 place = camera.position.value;
        var goal = camera.FindPlace(area, place);
        if (!goal.IsAt(place))
            camera.Glimpse(goal, camera.FindPlayersPlace(), rest);
    }

    /// <summary>Where the player has the view, or will have it again when the game has shown something.</summary>
    internal static Vector2 FindPlayersPlace(this GameEntity camera) => camera.Controller().Glimpse?.Home ?? camera.position.value;

    /// <summary>Glides to a place, rests there, and returns.</summary>
    internal static void Glimpse(
        this GameEntity camera, Vector2 goal, Vector2 home, float rest = 1, float duration = Constants.Game.FOCUS_TIME, Easing.Functions easing = Easing.Functions.CubicEaseInOut)
    {
        var zoom = camera.hasCameraTarget ? camera.cameraTarget.zoom : camera.GetZoom();
        camera.Controller().Glimpse = new Glimpse(camera.position.value, camera.orthographic.size, goal, home, rest);
        camera.ReplaceCameraTarget(goal, zoom, duration, easing);
    }

    /// <summary>
    /// The player presses on the board, and from now on the view stays. A hand that aimed while the ground lay still means what was
    /// under it there, so the view is at once at the end of its way that was seen.
    /// </summary>
    internal static void EndGlimpse(this GameEntity camera, Vector2 aimedView)
    {
        var controller = camera.Controller();
        if (controller.Glimpse is not { } glimpse)
            return;
        controller.Glimpse = null;
        // By now somebody else may have led the view elsewhere.
        if (!glimpse.Goal.IsAt(camera.hasCameraTarget ? camera.cameraTarget.position : camera.position.value))
            return;
        var view = camera.orthographic;
        var (place, size) = Vector2.Distance(aimedView, glimpse.Start) < Vector2.Distance(aimedView, glimpse.Goal)
            ? (glimpse.Start, glimpse.StartSize) : (glimpse.Goal, view.size);
        camera.ReplaceOrthographic(size, camera.hasCameraTarget ? camera.cameraTarget.zoom : view.zoom, view.multiplier);
        if (camera.hasCameraTarget)
            camera.RemoveCameraTarget();
        camera.ReplacePosition(new Vector3(place.x, place.y, Constants.Camera.DEFAULT_POSITION.z));
        // The press is measured before the views hear of their new places.
        controller.OnPosition(camera, camera.position.value);
        camera.camera.comp.Size = camera.orthographic.HalfHeight();
    }

    /// <summary>Whether the game shows nothing.</summary>
    internal static bool IsAtRest(this GameEntity camera) => camera.Controller().Glimpse == null;

    private static CameraController Controller(this GameEntity camera) => (CameraController)camera.view.controller;

    /// <summary>The place nearest to the given one at which that part of the board is in sight.</summary>
    internal static Vector2 FindPlace(this GameEntity camera, Rect area, Vector2 place)
    {
        var way = camera.FindWay(area, place);
        return way == Vector2.Zero ? place : camera.Fit(place + way);
    }

    /// <summary>The best place for these cells, if it shows any more of them than the present home does.</summary>
    internal static Vector2 FindHome(this GameEntity camera, Rect[] cells, Vector2 home)
    {
        var (fitted, best) = (camera.Fit(home), camera.FindBestPlace(cells, home));
        return camera.CountHidden(cells, best) < camera.CountHidden(cells, fitted) ? best : fitted;
    }

    /// <summary>The place nearest to the given one at which most of these cells are clear.</summary>
    internal static Vector2 FindBestPlace(this GameEntity camera, Rect[] cells, Vector2 place)
    {
        if (cells.Length == 0)
            return place;
        // From there on the side of the window cuts through no column.
        place += new Vector2(MathF.IEEERemainder(cells[0].X - camera.GetFreeRoom(place).X, Step), 0);
        var ways =
            from x in Enumerable.Range(-FarthestWay.x, 2 * FarthestWay.x + 1)
            from y in Enumerable.Range(-FarthestWay.y, 2 * FarthestWay.y + 1)
            select new Vector2(x, y) * Step;
        return ways.OrderBy(static way => way.LengthSquared()).Select(way => camera.Fit(place + way)).Distinct()
            .MinBy(near => camera.CountHidden(cells, near));
    }

    /// <summary>Whether a player is just holding something, or the ground. The game moves nothing away from below a hand.</summary>
    internal static bool IsHandOnBoard => Input.Fingers.Any(static finger => !finger.IsOverScreens);

    /// <summary>Whether nobody could tell one place of the camera from the other.</summary>
    internal static bool IsAt(this Vector2 place, Vector2 other) => Vector2.Distance(place, other) < 0.01f;

    /// <summary>Glides to where new land is seen, and as far from the ground as a larger camp needs.</summary>
    /// <param name="findPlaces">Finds the goal and then home with the view that will be there. On the way the present one turns into it.</param>
    internal static void StepBack(this GameEntity camera, Func<(Vector2 Goal, Vector2 Home)> findPlaces)
    {
        var view = camera.orthographic;
        var (size, height, zoom) = (view.size, view.size * view.zoom, camera.hasCameraTarget ? camera.cameraTarget.zoom : view.zoom);
        camera.ReplaceOrthographic(ViewSize.Find(), zoom, view.multiplier);
        var (goal, home) = findPlaces();
        if (camera.Controller().Glimpse == null && camera.orthographic.size == size && goal.IsAt(camera.position.value) && home.IsAt(goal))
            return; // it is there already
        camera.Glimpse(goal, home);
        camera.Controller().Glimpse = camera.Controller().Glimpse! with { StartSize = size };
        camera.SetZoom(height / camera.orthographic.size);
        camera.cameraTarget.zoom = zoom;
    }

    /// <summary>The nearest place for the camera on the stage at which neither rail nor shelf cuts through a row.</summary>
    internal static Vector2 Fit(this GameEntity camera, Vector2 place)
    {
        place = CameraBoundsSystem.CheckBounds(camera, isFlex: false, place);
        if (Contexts.sharedInstance.game.Board is not { } board)
            return place;
        const float row = EntityService.TileSize;
        var rows = (camera.GetFreeRoom(place).Y - board.Presenter.GetWorldPosition(Vector2Int.Zero).y) / row + 0.5f;
        var fitted = place + new Vector2(0, (MathF.Round(rows) - rows) * row);
        var beyond = fitted.y - CameraBoundsSystem.CheckBounds(camera, isFlex: false, fitted).y;
        return fitted - new Vector2(0, MathF.Sign(beyond) * row);
    }

    /// <summary>The way from a place of the camera to where nothing lies on that area, or to the middle of one that is too large.</summary>
    internal static Vector2 FindWay(this GameEntity camera, Rect area, Vector2 place)
    {
        var seen = camera.GetFreeRoom(place);
        return new Vector2(Way(area.X, area.XMax, seen.X, seen.XMax), Way(area.Y, area.YMax, seen.Y, seen.YMax));

        static float Way(float min, float max, float seenMin, float seenMax)
        {
            if (max - min > seenMax - seenMin)
                return (min + max - seenMin - seenMax) / 2;
            var way = MathF.Max(max - seenMax, 0) + MathF.Min(min - seenMin, 0);
            return MathF.Abs(way) <= Tolerance ? 0 : way;
        }
    }

    /// <summary>How many of these cells lie beside the window or under what stands at its edges, when the camera is there.</summary>
    internal static int CountHidden(this GameEntity camera, Rect[] cells, Vector2 place)
    {
        var unit = camera.UnitLength();
        var scale = WideWindowScale.OfPanels * unit;
        var window = (Screen.IsWide ? Rect.FromCenter(place, Screen.Size * unit) : camera.GetFreeRoom(place)).Grow(Tolerance);
        var shelf = Screen.IsWide ? SelectedObjectPanel.ShelfHeight * scale : 0;
        return cells.Count(cell => cell.X < window.X || cell.XMax > window.XMax || cell.Y < window.Y + shelf || cell.YMax > window.YMax
            || Screen.IsWide && (IsInCorner(cell, Cards, Buttons) || IsInCorner(cell, Counters, Counters)));

        bool IsInCorner(Rect cell, Vector2 left, Vector2 right) =>
            cell.X < window.X + left.x * scale && cell.YMax > window.YMax - left.y * scale
            || cell.XMax > window.XMax - right.x * scale && cell.YMax > window.YMax - right.y * scale;
    }

    /// <summary>While anyone holds the lock, the player cannot move the view.</summary>
    public static void LockCamera(this GameContext context)
    {
        var camera = context.cameraEntity!;
        if (camera.hasCameraLocked)
            camera.cameraLocked.lockerAmount++;
        else
            camera.AddCameraLocked(1);
    }

    public static void UnlockCamera(this GameContext context)
    {
        var camera = context.cameraEntity!;
        if (camera.hasCameraLocked && --camera.cameraLocked.lockerAmount <= 0)
            camera.RemoveCameraLocked();
    }

    public static float GetZoom(this GameEntity camera) => camera.hasOrthographic ? camera.orthographic.zoom : 0;

    /// <summary>A larger zoom shows more of the board.</summary>
    public static void SetZoom(this GameEntity camera, float zoom)
    {
        if (camera.hasOrthographic)
            camera.ReplaceOrthographic(camera.orthographic.size, zoom, camera.orthographic.multiplier);
    }

    /// <summary>Half the height that the camera shows, in world units.</summary>
    public static float HalfHeight(this OrthographicComponent view) => view.size * view.zoom * MathF.Max(view.multiplier, 1);

    /// <summary>The part of the world that a camera at this place shows and no panel covers.</summary>
    internal static Rect GetFreeRoom(this GameEntity camera, Vector2 place)
    {
        var unit = camera.UnitLength();
        var (left, right) = Screen.IsWide ? (Cards.x * WideWindowScale.OfPanels, Buttons.x * WideWindowScale.OfPanels)
            : (SideInTallWindow * Screen.Width, SideInTallWindow * Screen.Width);
        var below = SelectedObjectPanel.ShelfHeight * WideWindowScale.OfPanels;
        var panels = Contexts.sharedInstance.player.activeGameEventEntity == null ? CurrencyPanel.Height : EventProgressionPanel.Height;
        var above = Screen.IsWide ? panels * WideWindowScale.OfPanels : Rail.Height;
        var corner = place - Screen.Size * unit / 2;
        return Rect.FromMinMax(corner + new Vector2(left, below) * unit, corner + new Vector2(Screen.Width - right, Screen.Height - above) * unit);
    }

    /// <summary>What a unit of the window is in the world.</summary>
    private static float UnitLength(this GameEntity camera) => 2 * camera.orthographic.HalfHeight() / Screen.Height;

    /// <summary>Whether the player's fingers may move the view.</summary>
    internal static bool IsCameraFree(this GameContext context) =>
        context.cameraEntity is { hasCameraBounds: true, hasCameraLocked: false } && !context.isPickUp;
}
