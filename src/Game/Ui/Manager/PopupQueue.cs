using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>A popup that waits for its turn.</summary>
public sealed record PopupQueueEntry(string id, PopupProperties? properties = null);

/// <summary>
/// For popups that must not interrupt: each waits until the one before it has closed, and while a step of the tutorial is shown or somebody
/// holds the queue. All others are shown at once, over whatever is there.
/// </summary>
public sealed class PopupQueue
{
    private readonly PopupLayer popupLayer;
    private readonly Queue<PopupQueueEntry> queue = [];
    private readonly List<string> blockers = [];
    private PopupQueueEntry? currentEntry;

    /// <summary>The present one is about to be shown. What closes now under its id is an earlier showing that was still on its way out.</summary>
    private bool isOpening;

    /// <summary>A hint is shown, and comes first.</summary>
    private bool hasTutorialStep;

    public PopupQueue(PopupLayer popupLayer)
    {
        this.popupLayer = popupLayer;
        popupLayer.OnPopupOpened += _ => isOpening = false;
        popupLayer.OnPopupClosed += OnPopupClosed;
        EventDispatcher.AddEventListener(Constants.Game.TUTORIAL_STEP_CHANGED, OnTutorialStepChanged);
    }

    public bool IsBlocked => blockers.Count > 0;

    /// <summary>Nothing waits and nothing from here is shown.</summary>
    public bool IsEmpty() => queue.Count == 0 && currentEntry == null;

    public void Add(PopupQueueEntry entry)
    {
        queue.Enqueue(entry);
        DequeueNext();
    }

    /// <summary>Holds the queue until the returned key is given back.</summary>
    public string BlockQueue()
    {
        var key = Guid.NewGuid().ToString();
        blockers.Add(key);
        return key;
    }

    public void UnblockQueue(string key)
    {
        blockers.Remove(key);
        DequeueNext();
    }

    /// <summary>Forgets what waits. A popup that is open stays open.</summary>
    public void Clear()
    {
        queue.Clear();
        currentEntry = null;
    }

    private void DequeueNext()
    {
        while (currentEntry == null && !hasTutorialStep && !IsBlocked && queue.TryDequeue(out var entry))
        {
            currentEntry = entry;
            try
            {
                isOpening = true;
                popupLayer.ShowById(entry.id, entry.properties);
            }
            catch (Exception exception)
            {
                // Nobody could ever close this one, and the others would wait for ever.
                ErrorReporting.RecordException(exception);
                currentEntry = null;
            }
            finally
            {
                isOpening = false;
            }
        }
    }

    private void OnPopupClosed(string id)
    {
        if (isOpening || currentEntry?.id != id)
            return;
        currentEntry = null;
        DequeueNext();
    }

    private void OnTutorialStepChanged(string eventType, IReadOnlyDictionary<string, object?>? payload)
    {
        hasTutorialStep = payload?.GetValueOrDefault("newStepId") is { } step && (string)step != "";
        DequeueNext();
    }
}
