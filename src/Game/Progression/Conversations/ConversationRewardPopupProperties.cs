namespace Quorvel.Pinegrove;

/// Rewards that have been given already, for the player to unpack.
public sealed class ConversationRewardPopupProperties : PopupProperties
{
    /// Ids of currencies and objects with their amounts.
    public OrderedDictionary<string, double> rewards = [];

    /// Called when the popup begins to disappear, whatever closes it.
    public Action? onClose;

    /// The rewards wait in the home camp.
    public bool sendRewardsToCamp;
}
