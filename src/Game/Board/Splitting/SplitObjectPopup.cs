namespace Quorvel.Pinegrove;

/// Names the object to split by its unique id.
public sealed class SplitObjectPopupProperties : PopupProperties
{
    public string objectUid = "";
}
