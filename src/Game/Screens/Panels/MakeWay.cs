namespace Quorvel.Pinegrove;

/// <summary>
/// Lets the board show through when the player carries something close by, which may be meant for a cell below, and while the view
/// moves, when somebody looks around. On the rail of a tall window nothing lies over cells.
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

    private CanvasGroup group = null!;
    private Vector3? view;
    private double lastMove = -Rest;

    protected override void OnAwake() => group = SceneObject.Add<CanvasGroup>();

    protected override void OnFrame()
    {
        var now = WorldCamera.Main!.Transform.Position;
        if (view is { } before && before != now)
            lastMove = Time.Now;
        view = now;
        var isInTheWay = Screen.IsWide && (Time.Now < lastMove + Rest
            || Contexts.sharedInstance.game.pickUpEntity != null && Rect.Rect.Grow(Near).Contains(Rect.ScreenToLocal(Input.Pointer)));
        var goal = isInTheWay ? Faint : 1;
        if (group.Alpha != goal)
            group.Alpha += Math.Clamp(goal - group.Alpha, -Speed * Time.DeltaTime, Speed * Time.DeltaTime);
    }
}
