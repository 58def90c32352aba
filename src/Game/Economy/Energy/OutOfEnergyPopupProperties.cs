namespace Quorvel.Pinegrove;

public sealed class OutOfEnergyPopupProperties : PopupProperties
{
    public bool openLevelEntryPopupAfterPurchase = true;
}
