namespace Quorvel.Pinegrove;

/// <summary>
/// Keeps quick taps on a popup from what lies below it. Whoever taps on while the last reward closes does not mean the board or a
/// button of a panel; whoever taps elsewhere does, even before the popup has faded.
/// </summary>
public sealed class PopupTaps : Behaviour, IPressGuard
{
    /// <summary>Taps that follow so soon, and so near, still belong to the popup.</summary>
    private const float StreakTime = 0.8f, StreakReach = 40;

    private double time = double.NegativeInfinity;
    private Vector2 place;

    /// <summary>Asked for presses on any screen.</summary>
    public bool Refuses(SceneObject target, Vector2 point)
    {
        if (target.GetInParents<IPopup>() == null && target.GetInParents<DarkBackground>() == null)
            return IsFollowedBy(point);
        (time, place) = (Time.UnscaledNow, point);
        return false;
    }

    /// <summary>Whether a press beside all popups still belongs to the last tap on one.</summary>
    public bool IsFollowedBy(Vector2 point) => Time.UnscaledNow < time + StreakTime && Vector2.Distance(point, place) < StreakReach;
}
