namespace Quorvel.Pinegrove;

/// The sign on a land that can be bought.
public sealed class PremiumLandViewController : BaseViewController
{
    public Button unlockButton = null!;
}
