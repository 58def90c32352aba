namespace Quorvel.Pinegrove;

/// <summary>
/// Lets the board show through when the player carries something close by, which may be meant for a cell below, when something has
/// landed there, and while the view moves, when somebody looks around. Whoever presses what has landed, or what shows through meanwhile, means it,
/// and not the button over it. On the rail of a tall window nothing lies over cells.
/// </summary>
public sealed class MakeWay : Behaviour
{
    private static readonly Matcher<GameEntity> Standing = GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement);

    private const float Faint = 0.3f;

    /// <summary>About the length of a cell.</summary>
    private const float Near = 120;

    /// <summary>Opacity per second.</summary>
    private const float Speed = 5;

    /// <summary>Seconds for which the view has to stand still, and the hand be empty.</summary>
    private const float Rest = 0.4f;

    /// <summary>Seconds in which a card comes back, and things still show through it.</summary>
    private const float Return = (1 - Faint) / Speed;

    /// <summary>What the view moves in a frame while it still comes to rest, which nobody sees.</summary>
    private const float Crawl = 0.005f;

    /// <summary>Seconds in which one finds what has landed. Thanks may lie over it for most of them.</summary>
    private const float Look = 3;

    /// <summary>The cells of what has landed, in the world, and how long they are seen. The oldest comes first.</summary>
    private readonly List<(Rect Cells, double End)> landings = [];

    private CanvasGroup group = null!;
    private Vector3? view;

    /// <summary>Then it comes back. Until it is whole all things show through, and not only what has landed.</summary>
    private double? end;

    /// <param name="cells">In the world.</param>
    public void ShowLanding(Rect cells)
    {
        if (Screen.IsWide && IsWithin(Near / 2, WorldCamera.Main!.WorldToScreen(cells.Center)))
            landings.Add((cells, Time.Now + Look));
    }

    public bool Covers(Vector2 screenPoint) => IsActive && IsWithin(0, screenPoint);

    protected override void OnAwake()
    {
        group = SceneObject.Add<CanvasGroup>();
        group.RaycastFilter = point => !IsMeant(WorldCamera.Main!.ScreenToWorld(Rect.LocalToScreen(point)));
    }

    protected override void OnFrame()
    {
        var now = WorldCamera.Main!.Transform.Position;
        var isMoving = view is { } before && (now - before).Length() > Crawl;
        view = now;
        if (Screen.IsWide && (isMoving || Contexts.sharedInstance.game.pickUpEntity != null && IsWithin(Near, Input.Pointer)))
            end = Time.Now + Rest;
        else if (Time.Now >= end + Return)
            Close();
        if (landings is [var oldest, ..] && Time.Now >= oldest.End)
            Cover(oldest.Cells);
        var goal = Screen.IsWide && (landings.Count > 0 || Time.Now < end) ? Faint : 1;
        if (group.Alpha != goal)
            group.Alpha += Math.Clamp(goal - group.Alpha, -Speed * Time.DeltaTime, Speed * Time.DeltaTime);
    }

    /// <summary>What is carried may be meant for the card.</summary>
    private bool IsMeant(Vector2 place) => landings.Exists(landing => landing.Cells.Contains(place))
        || end != null && Contexts.sharedInstance.game is { pickUpEntity: null, Board: { } board } && board.FindObject(place) != null;

    /// <summary>A hand may still be on its way to what was seen through the button.</summary>
    private void Close()
    {
        end = null;
        if (SceneObject.GetInChildren<UIGiveButton>() is { Button.IsInteractable: true } give && HasThing(give.Rect.AreaOnScreen))
            give.Rest.For(ButtonRest.Next, waiting: ButtonRest.Price);
    }

    private static bool HasThing(Rect screenArea)
    {
        var camera = WorldCamera.Main!;
        var area = Hollowmarch.Engine.Rect.FromMinMax(camera.ScreenToWorld(screenArea.Min), camera.ScreenToWorld(screenArea.Max));
        return Array.Exists(Contexts.sharedInstance.game.GetGroup(Standing).GetEntities(), thing => thing.gridElement.AreaInWorld().Overlaps(area));
    }

    /// <summary>A hand that taps there still means what lies below.</summary>
    private void Cover(Rect cells)
    {
        landings.RemoveAt(0);
        if (cells.Contains(WorldCamera.Main!.ScreenToWorld(Input.LastPress)))
            SceneObject.GetInChildren<ButtonRest>()?.ForTapping(ButtonRest.Next);
    }

    private bool IsWithin(float distance, Vector2 screenPoint) => Rect.Rect.Grow(distance).Contains(Rect.ScreenToLocal(screenPoint));
}
