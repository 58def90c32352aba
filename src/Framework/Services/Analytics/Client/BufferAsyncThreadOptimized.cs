namespace Quorvel.Framework.Analytics;

public enum BufferTaskType
{
    ADD,
    REMOVE_HEAD,
    PERSIST,
    SEND,
}

public readonly record struct BufferTask(BufferTaskType type, Event? taskEvent = null);

/// <summary>
/// Leaves the file to a worker thread, which takes its tasks in order and sleeps when it has none. Requests begin and end on
/// the main thread: the worker asks for one and then rests until the main thread has heard it.
/// </summary>
public class BufferAsyncThreadOptimized : AbstractBuffer
{
    private readonly ConcurrentQueue<BufferTask> taskQueue = new();

    /// <summary>What came while a request was on its way.</summary>
    private readonly ConcurrentQueue<BufferTask> waitTaskQueue = new();

    /// <summary>What follows from a request, before anything else.</summary>
    private readonly ConcurrentQueue<BufferTask> priorityTaskQueue = new();

    private readonly ManualResetEventSlim manualResetEvent = new(initialState: true);
    private readonly Thread taskQueueThread;
    private volatile bool m_queueRunning = true;

    /// <summary>The worker asks for a request and the main thread has not heard it yet.</summary>
    private volatile bool m_processSendEventTask;

    public BufferAsyncThreadOptimized(string i_bufferFile, QVAConfig i_config, SceneAdapter i_adapter)
        : base(i_bufferFile, i_config, i_adapter)
    {
        taskQueueThread = ThreadUtils.runOnThread(processTaskQueue);
        // Quitting ends it in order. A program that breaks off must not wait for it.
        taskQueueThread.IsBackground = true;
        i_adapter.StartRoutine(processSendTasksInQueue());
    }

    public override void Send(Event anEvent)
    {
        Enqueue(new BufferTask(BufferTaskType.ADD, anEvent));
        Enqueue(new BufferTask(BufferTaskType.PERSIST));
        Enqueue(new BufferTask(BufferTaskType.SEND));
    }

    public override void Persist() => Enqueue(new BufferTask(BufferTaskType.PERSIST));

    public override void KickQueue()
    {
        if (!IsEmpty)
            Enqueue(new BufferTask(BufferTaskType.SEND));
    }

    public override bool HasPendingEvents() =>
        taskQueue.Count > 0 || waitTaskQueue.Count > 0 || !IsEmpty || m_processSendEventTask;

    public override void DestroyBuffer()
    {
        IsInProgress = false;
        m_queueRunning = false;
        manualResetEvent.Set();
        taskQueueThread.Join();
        moveWaitTaskQueueToTaskQueue();
        m_processSendEventTask = false;
        while (processNextTask(i_destroyProcessInAction: true)) { }
        WriteToFile();
        logger.Info("BufferTaskQueue destroyed after ticks: 0");
    }

    protected override void OnSuccess()
    {
        m_config.SetSDKOnline();
        priorityTaskQueue.Enqueue(new BufferTask(BufferTaskType.REMOVE_HEAD));
        priorityTaskQueue.Enqueue(new BufferTask(BufferTaskType.PERSIST));
        GoOn();
        KickQueue();
    }

    protected override void OnFailure()
    {
        m_config.SetSDKOffline();
        MarkHeadAsOffline();
        GoOn();
    }

    private void GoOn()
    {
        IsInProgress = false;
        m_processSendEventTask = false;
        moveWaitTaskQueueToTaskQueue();
        manualResetEvent.Set();
    }

    private void Enqueue(BufferTask task)
    {
        (IsInProgress ? waitTaskQueue : taskQueue).Enqueue(task);
        manualResetEvent.Set();
    }

    private void moveWaitTaskQueueToTaskQueue()
    {
        while (waitTaskQueue.Count > 0)
            taskQueue.Enqueue(waitTaskQueue.Dequeue());
    }

    private void processTaskQueue()
    {
        while (m_queueRunning)
        {
            manualResetEvent.Wait();
            // Before the look at the queues: what comes during it wakes the worker again.
            manualResetEvent.Reset();
            try
            {
                while (m_queueRunning && processNextTask(i_destroyProcessInAction: false)) { }
            }
            catch (Exception exception)
            {
                // On a thread of its own it would end the program.
                Log.Exception(exception, "keeping analytics events");
            }
        }
    }

    /// <returns>False when there is nothing to do at the moment.</returns>
    private bool processNextTask(bool i_destroyProcessInAction)
    {
        if (m_processSendEventTask || NextQueue is not { } queue)
            return false;
        var task = queue.Dequeue();
        switch (task.type)
        {
            case BufferTaskType.ADD:
                Add(task.taskEvent!);
                break;
            case BufferTaskType.REMOVE_HEAD:
                RemoveHead();
                break;
            case BufferTaskType.PERSIST when !i_destroyProcessInAction && !IsWriteNext:
                WriteToFile();
                break;
            case BufferTaskType.SEND when !i_destroyProcessInAction:
                m_processSendEventTask = true;
                break;
        }
        return true;
    }

    private ConcurrentQueue<BufferTask>? NextQueue =>
        priorityTaskQueue.Count > 0 ? priorityTaskQueue : taskQueue.Count > 0 ? taskQueue : null;

    /// <summary>Of several writings in a row only the last is needed.</summary>
    private bool IsWriteNext => NextQueue?.Peek().type == BufferTaskType.PERSIST;

    private IEnumerator<Wait?> processSendTasksInQueue()
    {
        while (m_queueRunning)
        {
            if (m_processSendEventTask)
            {
                // The oldest event may have arrived already and only wait for its removal. It must not go out again.
                var isRemovalDue = priorityTaskQueue.Count > 0;
                if (!isRemovalDue)
                    SendFirstInQueue();
                m_processSendEventTask = false;
                if (isRemovalDue)
                    KickQueue();
                manualResetEvent.Set();
            }
            yield return null;
        }
    }
}

/// <summary>Once looked for tasks without a pause, which is all that set it apart.</summary>
public sealed class BufferAsync(string i_bufferFile, QVAConfig i_config, SceneAdapter i_adapter)
    : BufferAsyncThreadOptimized(i_bufferFile, i_config, i_adapter);
