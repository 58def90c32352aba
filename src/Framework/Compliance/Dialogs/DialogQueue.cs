/*
 * Keeps waiting dialogs in order and shows them one at a time. Add puts an entry at the end and
 * Promote at the front; DequeueAndShow takes the first one out and lets it show itself through the
 * controller, or run its callback instead.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;
using Options = System.Collections.Generic.IReadOnlyDictionary<Quorvel.Framework.DialogOptions, object?>;

namespace Quorvel.Framework;

/// <summary>The dialogs that wait until the present one is answered.</summary>
public sealed class DialogQueue(ComplianceDialogController dialogController)
{
    private readonly List<QueueStack> stack = [];

    public DialogQueue Add(DialogType type, Options? options = null, Action? onLoad = null) => Insert(stack.Count, new QueueStack(type, options, onLoad));

    public DialogQueue Add(DialogType type, Action<ComplianceDialogController> callback) => Insert(stack.Count, new QueueStack(type, callback: callback));

    /// <summary>Puts an entry before all others.</summary>
    public DialogQueue Promote(DialogType type, Options? options = null, Action? onLoad = null) => Insert(0, new QueueStack(type, options, onLoad));

    public DialogQueue Promote(DialogType type, Action<ComplianceDialogController> callback) => Insert(0, new QueueStack(type, callback: callback));

    /// <returns>None when nothing waits.</returns>
    public DialogType DequeueAndShow()
    {
        if (stack is not [var next, ..])
            return DialogType.None;
        // Removed before it is shown, because a callback may change this queue. If A's callback
        // promotes C while B waits, C and B remain; removing afterwards would drop C and keep A.
        stack.RemoveAt(0);
        next.Show(dialogController);
        return next.Type;
    }

    /// <summary>
    /// Promoting A and then B leaves B first. Returning the queue lets calls be chained.
    /// </summary>
    private DialogQueue Insert(int place, QueueStack entry)
    {
        stack.Insert(place, entry);
        return this;
    }
}

/// <summary>One waiting dialog, or whatever somebody wants to do at that place.</summary>
public sealed class QueueStack(DialogType type, Options? options = null, Action? onLoad = null, Action<ComplianceDialogController>? callback = null)
{
    public DialogType Type { get; } = type;

    public void Show(ComplianceDialogController controller)
    {
        if (callback != null)
            callback(controller);
        else
            controller.ShowDialog(Type, options, onLoad);
    }
}
