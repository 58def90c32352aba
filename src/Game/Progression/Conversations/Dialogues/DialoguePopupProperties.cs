namespace Quorvel.Pinegrove;

/// <summary>A talk to be heard.</summary>
public sealed class DialoguePopupProperties : PopupProperties
{
    /// <summary>Path of the talk.</summary>
    public required string dialogueId;

    /// <summary>Called once, when the talk has been heard or skipped.</summary>
    public Action? onFinished;
}
