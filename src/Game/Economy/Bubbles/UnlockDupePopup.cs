namespace Quorvel.Pinegrove;

/// Names the bubble by its unique id.
public sealed class UnlockDupePopupProperties : PopupProperties
{
    public string objectUid = "";
}
