namespace Quorvel.Pinegrove;

/// <summary>
/// Lets the board show through when the player carries something close by, which may be meant for a cell below, when something has
/// landed there, and while the view moves, when somebody looks around. On the rail of a tall window nothing lies over cells.
/// </summary>
public sealed class MakeWay : Behaviour
{
    private const float Faint = 0.3f;

    /// <summary>About the length of a cell.</summary>
    private const float Near = 120;

    /// <summary>Opacity per second.</summary>
    private const float Speed = 5;

    /// <summary>Seconds for which the view has to stand still.</summary>
    private const float Rest = 0.3f;

    /// <summary>What the view moves in a frame while it still comes to rest, which nobody sees.</summary>
    private const float Crawl = 0.005f;

    /// <summary>Seconds in which one finds what has landed. Thanks may lie over it for most of them.</summary>
    private const float Look = 3;

    private CanvasGroup group = null!;
    private Vector3? view;
    private double end;

    public void ShowLanding(Vector2 screenPoint)
    {
        if (IsWithin(Near / 2, screenPoint))
            end = Time.Now + Look;
    }

    protected override void OnAwake() => group = SceneObject.Add<CanvasGroup>();

    protected override void OnFrame()
    {
        var now = WorldCamera.Main!.Transform.Position;
        if (view is { } before && (now - before).Length() > Crawl)
            end = Math.Max(end, Time.Now + Rest);
        view = now;
        var isInTheWay = Screen.IsWide && (Time.Now < end || Contexts.sharedInstance.game.pickUpEntity != null && IsWithin(Near, Input.Pointer));
        var goal = isInTheWay ? Faint : 1;
        if (group.Alpha != goal)
            group.Alpha += Math.Clamp(goal - group.Alpha, -Speed * Time.DeltaTime, Speed * Time.DeltaTime);
    }

    private bool IsWithin(float distance, Vector2 screenPoint) => Rect.Rect.Grow(distance).Contains(Rect.ScreenToLocal(screenPoint));
}
