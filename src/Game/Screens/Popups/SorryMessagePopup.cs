namespace Quorvel.Pinegrove;

/// What the player gets for something that an older version has spoilt: amounts by record, and objects.
public sealed class SorryMessagePopupProperties : PopupProperties
{
    public OrderedDictionary<string, double>? actionRewards;
    public List<string>? objects;
}
