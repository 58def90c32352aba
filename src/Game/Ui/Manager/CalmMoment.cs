namespace Quorvel.Pinegrove;

/// <summary>A window that nobody has asked for waits for this: the hand rests, and the player sees the board and no hint.</summary>
internal static class CalmMoment
{
    /// <param name="seconds">For so long nothing may have happened.</param>
    public static IEnumerator<Wait?> Await(float seconds)
    {
        var screens = UIManager.Instance!;
        var hand = new RestingHand();
        while (hand.Seconds < seconds)
        {
            yield return null;
            hand.Watch(counts: screens is { HasActivePopup: false, SceneObject.ActiveInHierarchy: true, PopupQueue.HasTutorialStep: false });
        }
    }
}
