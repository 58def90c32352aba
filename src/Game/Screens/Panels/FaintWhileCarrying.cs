namespace Quorvel.Pinegrove;

/// <summary>
/// Lets the board show through while the player carries something, which may be meant for a cell below. On the rail of a tall
/// window nothing lies over cells.
/// </summary>
public sealed class FaintWhileCarrying : Behaviour
{
    private const float Faint = 0.3f;

    /// <summary>Opacity per second.</summary>
    private const float Speed = 5;

    private CanvasGroup group = null!;

    protected override void OnAwake() => group = SceneObject.Need<CanvasGroup>();

    protected override void OnFrame()
    {
        var goal = Screen.IsWide && Contexts.sharedInstance.game.pickUpEntity != null ? Faint : 1;
        if (group.Alpha != goal)
            group.Alpha += Math.Clamp(goal - group.Alpha, -Speed * Time.DeltaTime, Speed * Time.DeltaTime);
    }
}
