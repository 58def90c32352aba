namespace Quorvel.Pinegrove;

/// Asks before an object is opened by a tap or a double tap.
public sealed class ChestOpeningPopupProperties : PopupProperties
{
    public GameEntity entity = null!;
    public bool isDoubleTap;
}

/// Offers to start the unlocking of a chest.
public sealed class TimedChestUnlockPopupProperties : PopupProperties
{
    public GameEntity entity = null!;
}

/// Shows a chest while this or another one is being unlocked.
public sealed class TimedChestPopupProperties : PopupProperties
{
    public GameEntity entity = null!;
}
