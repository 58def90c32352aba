using System.Text;

namespace Quorvel.Pinegrove;

/// <summary>
/// Keeps what is logged, and offers a snapshot when something goes wrong. After twenty errors it stops: what follows tells
/// nothing new.
/// </summary>
public sealed class LogSnapshot : ISnapshot
{
    private readonly Queue<Data> queue = [];
    private readonly Lock queueLock = new();
    private readonly LogSnapshotSceneObject sceneObject;
    private volatile bool isExceptionDetected;
    private volatile int consecutiveExceptionCounter = 20;

    public LogSnapshot()
    {
        sceneObject = Templates.Load("LogSnapshotSceneObject")!.Instantiate().Need<LogSnapshotSceneObject>();
        Log.Written += Keep;
        sceneObject.StartRoutine(Watch());
        sceneObject.Ended += () => Log.Written -= Keep;
    }

    public byte[] Take()
    {
        var text = new StringBuilder();
        lock (queueLock)
        {
            foreach (var (condition, stacktrace, logType) in queue)
                text.Append('[').Append(logType == LogKind.Info ? "Log" : logType).Append("] | ")
                    .Append(condition).Append(" | ").Append(stacktrace).Append('\n');
        }
        return Snapshot.Encode(text.ToString());
    }

    /// <summary>Any thread may log.</summary>
    private void Keep(LogEntry entry)
    {
        if (consecutiveExceptionCounter <= 0)
            return;
        lock (queueLock)
        {
            queue.Enqueue(new Data(entry.Text, $"{entry.Exception}", entry.Kind));
            if (entry.Kind != LogKind.Exception)
                return;
            isExceptionDetected = true;
            consecutiveExceptionCounter--;
        }
    }

    private IEnumerator<Wait?> Watch()
    {
        while (true)
        {
            if (isExceptionDetected)
            {
                sceneObject.Show();
                isExceptionDetected = false;
            }
            yield return null;
        }
    }

    private readonly record struct Data(string condition, string stacktrace, LogKind logType);
}

/// <summary>Asks whether to take a snapshot of what has just gone wrong. The game below goes on.</summary>
public sealed class LogSnapshotSceneObject : Behaviour
{
    public SceneObject container = null!;
    public Button closeButton = null!;
    public Button button = null!;

    public event Action? Ended;

    public override void Build()
    {
        SceneObject.Add<Canvas>().Order = DebugSheet.Order + 2;
        SceneObject.Add<WideWindowScale>();
        container = Kit.Framed(SceneObject, Frame.DarkSheet, new Vector2(900, 250), "Container").SceneObject;
        container.Rect.PlaceAt(new Vector2(0.5f, 1), container.Rect.SizeDelta, new Vector2(0, -170));
        Kit.Text(container, DebugSheet.Text, "An error has been logged.").Rect.Stretch(left: 40, bottom: 140, right: 40, top: 30);
        var take = DebugSheet.Button(container, "Take snapshot", new Vector2(400, 98));
        take.Image.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(-215, 90));
        var close = DebugSheet.Button(container, "Close", new Vector2(400, 98));
        close.Image.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(215, 90));
        container.SetActive(false);
        button = take.Button;
        closeButton = close.Button;
    }

    public void Show() => container.SetActive(true);

    protected override void OnAwake()
    {
        closeButton.Clicked += Hide;
        button.Clicked += TakeSnapshot;
    }

    protected override void OnDestroyed() => Ended?.Invoke();

    private void Hide() => container.SetActive(false);

    private void TakeSnapshot()
    {
        Snapshot.Instance.Take();
        Hide();
    }
}
