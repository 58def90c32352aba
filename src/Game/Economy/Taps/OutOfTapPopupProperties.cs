namespace Quorvel.Pinegrove;

/// Names the object that has no charge left.
public sealed class OutOfTapPopupProperties : PopupProperties
{
    public GameEntity entity = null!;
}
