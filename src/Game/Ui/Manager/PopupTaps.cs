namespace Quorvel.Pinegrove;

/// <summary>
/// Keeps taps from what they were not meant for when a popup comes or goes. Whoever taps on while the last reward closes does not
/// mean the board or a button of a panel; whoever taps elsewhere does, even before the popup has faded. And a popup that nobody has
/// asked for does not get the tap that was on its way to the board.
/// </summary>
public sealed class PopupTaps : Behaviour, IPressGuard
{
    /// <summary>For so long taps on the same place still belong to the popup. Whoever taps beside it soon means what lies there.</summary>
    private const float StreakTime = 0.8f, StreakTimeBeside = 0.6f;

    /// <summary>A popup that comes so soon after a touch is the answer to it.</summary>
    private const float AnswerTime = 0.1f;

    /// <summary>It takes so long to see another popup, and to stop a finger that is about to tap.</summary>
    private const float SurpriseTime = 0.6f;

    private TapSpot last;
    private double touched = double.NegativeInfinity;
    private double surpriseEnd;
    private bool wasCovered;

    /// <summary>Asked for presses on any screen.</summary>
    public bool Refuses(SceneObject target, Vector2 point)
    {
        var isBeside = target.GetInParents<DarkBackground>() != null;
        if (!isBeside && target.GetInParents<IPopup>() == null)
            return IsFollowedBy(point);
        if (Time.UnscaledNow < surpriseEnd)
            return true;
        last = TapSpot.At(point, isBeside ? StreakTimeBeside : StreakTime);
        return false;
    }

    /// <summary>Whether a press beside all popups still belongs to the last tap on one.</summary>
    public bool IsFollowedBy(Vector2 point) => last.Covers(point);

    protected override void OnFrame()
    {
        if (Input.Fingers.Count > 0)
            touched = Time.UnscaledNow;
        var isCovered = UIManager.Instance!.IsBoardCovered;
        if (isCovered && !wasCovered && Time.UnscaledNow > touched + AnswerTime)
            surpriseEnd = Time.UnscaledNow + SurpriseTime;
        wasCovered = isCovered;
    }
}
