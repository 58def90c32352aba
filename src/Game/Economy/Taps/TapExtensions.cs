namespace Quorvel.Pinegrove;

/// <summary>What taps and double taps have in common.</summary>
public static class TapExtensions
{
    /// <summary>Asks for the object's action, or tells the player what is missing first.</summary>
    /// <param name="asks">False for objects that never want a confirmation here.</param>
    public static void RequestTapAction(this GameEntity entity, ConfigEntity config, bool isDoubleTap, bool asks)
    {
        if (!TapCooldownSystem.HasCharge(entity, config))
        {
            UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_TAP, new OutOfTapPopupProperties { entity = entity });
            return;
        }
        if (asks && config.tapActionConfig.showConfirmationPopup)
            UIManager.Instance!.ShowPopup(UIIDs.Popups.CHEST_OPENING, new ChestOpeningPopupProperties { entity = entity, isDoubleTap = isDoubleTap });
        else
            // The second tap of a double tap is a tap as well; the double tap counts.
            entity.ReplaceExecuteTapAction(isDoubleTap);
        entity.TellTutorialOfTap(isDoubleTap, isOpened: false);
    }

    public static void TellTutorialOfTap(this GameEntity entity, bool isDoubleTap, bool isOpened) =>
        TutorialEvents.OnObjectDoubleTapped.Dispatch(new Dictionary<string, object?>
        {
            ["id"] = entity.id.value,
            ["isDoubleTapped"] = isDoubleTap,
            ["isOpened"] = isOpened,
        });
}
