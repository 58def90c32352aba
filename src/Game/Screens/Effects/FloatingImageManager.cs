namespace Quorvel.Pinegrove;

/// <summary>Lets small icons fly over the screen to what they count for. Positions in flight are canvas coordinates.</summary>
public sealed class FloatingImageManager : Behaviour
{
    /// <summary>Greater amounts fly as so many icons.</summary>
    public const int MostIcons = 15;

    /// <summary>How far beside its start an icon may swing out.</summary>
    private const float Swing = 300;

    private readonly Dictionary<string, FloatingImageTarget> targetDict = [];
    private readonly Dictionary<string, FloatingImageObject> objectDict = [];
    private readonly List<FloatingImage> activeImages = [];
    private readonly Dictionary<string, List<Action>> targetListeners = [];

    /// <summary>None before the scene's manager has woken.</summary>
    public static FloatingImageManager? Instance { get; private set; }

    /// <summary>Canvas units that an icon flies in a second.</summary>
    private const float Pace = 1000;

    public RectTransform mainCanvas = null!;
    public List<FloatingImageTarget> targets = [];
    public List<FloatingImageObject> objects = [];

    /// <summary>Something that an icon needs to know of its flight.</summary>
    public interface IFloatingImageView
    {
        void Init(object? metadata);

        void Destroy() { }
    }

    /// <summary>Flies icons from a point of the world to a target. An unknown target gives nothing.</summary>
    public List<FloatingImage>? FlyWorld(
        string id, string target, Vector2 start, float amount, bool scaleDown, object? metadata = null,
        Action<FloatingImage>? onComplete = null, IFloatingImageMovement? movement = null, float speed = -1) =>
        Fly(id, target, WorldCamera.Main!.WorldToScreen(start), amount, scaleDown, metadata, onComplete, movement, speed);

    /// <summary>Flies icons from a point of the screen to a target. An unknown target gives nothing.</summary>
    public List<FloatingImage>? Fly(
        string id, string target, Vector2 start, float amount, bool scaleDown, object? metadata = null,
        Action<FloatingImage>? onComplete = null, IFloatingImageMovement? movement = null, float speed = -1) =>
        targetDict.TryGetValue(target, out var known)
            ? Fly(id, start, WorldToCanvas(known.transform.Position), amount, scaleDown, metadata, target, onComplete, movement, speed)
            : null;

    /// <summary>Flies icons between two points of the world.</summary>
    /// <param name="reachTargetId">Whose listeners hear of each arrival.</param>
    public List<FloatingImage> FlyWorld(
        string id, Vector2 start, Vector2 target, float amount, bool scaleDown, object? metadata, string? reachTargetId,
        Action<FloatingImage>? onComplete = null, IFloatingImageMovement? movement = null, float speed = -1) =>
        Fly(id, WorldCamera.Main!.WorldToScreen(start), WorldToCanvas(target), amount, scaleDown, metadata, reachTargetId, onComplete, movement, speed);

    /// <summary>Flies icons from a point of the screen to one of the canvas.</summary>
    /// <param name="amount">A part of one counts as one.</param>
    /// <param name="movement">One for all icons of the call; without it each finds its own way.</param>
    /// <param name="speed">Divides the time of the flight; -1 is the usual pace.</param>
    public List<FloatingImage> Fly(
        string id, Vector2 start, Vector2 target, float amount, bool scaleDown, object? metadata, string? reachTargetId,
        Action<FloatingImage>? onComplete = null, IFloatingImageMovement? movement = null, float speed = -1)
    {
        var images = new List<FloatingImage>();
        for (var i = 0; i < amount; i++)
            images.Add(Add(id, start, target, reachTargetId, scaleDown, metadata, onComplete, movement, speed));
        return images;
    }

    /// <summary>Whether anything is on its way there that has not been taken back.</summary>
    public bool IsFlyingTo(string? targetId) => activeImages.Exists(image => image.targetId == targetId && !image.isRecalled);

    /// <summary>What flies there has been taken back. The icons arrive all the same.</summary>
    public void Recall(string targetId)
    {
        foreach (var image in activeImages)
            image.isRecalled |= image.targetId == targetId;
    }

    /// <summary>Calls whenever an icon reaches the target.</summary>
    public void AddTargetListener(string? targetId, Action listener)
    {
        if (string.IsNullOrEmpty(targetId))
            return;
        if (!targetListeners.TryGetValue(targetId, out var listeners))
            targetListeners[targetId] = listeners = [];
        listeners.Add(listener);
    }

    public void RemoveTargetListener(string? targetId, Action listener)
    {
        if (!string.IsNullOrEmpty(targetId) && targetListeners.TryGetValue(targetId, out var listeners))
            listeners.Remove(listener);
    }

    /// <summary>A point near the start that bends the flight.</summary>
    internal static Vector2 ControlPoint(Vector2 start)
    {
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        return start + new Vector2(cos, sin) * (Swing * MathF.Sqrt(Random.Shared.NextSingle()));
    }

    protected override void OnAwake()
    {
        Instance = this;
        foreach (var target in targets)
            targetDict.Add(target.id, target);
        foreach (var kind in objects)
            objectDict.Add(kind.id, kind);
    }

    protected override void OnDestroyed()
    {
        if (Instance == this)
            Instance = null;
    }

    protected override void OnFrame()
    {
#if DEBUG
        // A look at the flight, whenever somebody works on it.
        if (Input.KeyPressed(Key.L))
            FlyWorld("xp", "xp", WorldCamera.Main!.ScreenToWorld(Input.Pointer), 10, scaleDown: false);
#endif
        for (var i = activeImages.Count - 1; i >= 0; i--)
            Advance(activeImages[i]);
    }

    /// <summary>The time is read before it goes on, so the first frame shows the start.</summary>
    private void Advance(FloatingImage image)
    {
        var t = image.currentDuration / image.duration;
        image.transform.AnchoredPosition = image.movement.GetPosition(t);
        var scale = image.movement.GetScale(t);
        image.transform.LocalScale = new Vector3(scale.x, scale.y);
        if (t >= 1)
            Arrive(image);
        image.currentDuration += Time.DeltaTime;
    }

    private void Arrive(FloatingImage image)
    {
        image.transform.SceneObject.Get<IFloatingImageView>()?.Destroy();
        image.transform.SceneObject.SetActive(false);
        objectDict[image.id].pool.Add(image.transform);
        activeImages.Remove(image);
        if (image.targetId != null && targetListeners.TryGetValue(image.targetId, out var listeners))
        {
            foreach (var listener in listeners.ToArray())
                listener();
        }
        image.onComplete?.Invoke(image);
    }

    private FloatingImage Add(
        string id, Vector2 from, Vector2 to, string? targetId, bool scaleDown, object? metadata,
        Action<FloatingImage>? onComplete, IFloatingImageMovement? movement, float speed)
    {
        var icon = Take(objectDict[id]);
        var start = (from / Screen.Size - new Vector2(0.5f, 0.5f)) * mainCanvas.Size;
        Vector2[] points = [to, ControlPoint(start), start];
        var way = Vector2.Distance(points[0], points[1]) + Vector2.Distance(points[1], points[2]);
        movement ??= new DefaultFloatingImageMovement(scaleDown);
        movement.SetPositions(start, to);
        var image = new FloatingImage
        {
            id = id,
            transform = icon,
            points = points,
            duration = way / (speed > 0 ? speed : 1) / Pace,
            targetId = targetId,
            scaleDown = scaleDown,
            onComplete = onComplete,
            movement = movement,
        };
        icon.SceneObject.Get<IFloatingImageView>()?.Init(metadata);
        activeImages.Add(image);
        icon.AnchoredPosition = start;
        icon.SceneObject.SetActive(true);
        return image;
    }

    private RectTransform Take(FloatingImageObject kind)
    {
        if (kind.pool is not [var icon, ..])
        {
            icon = kind.prefab.Instantiate(SceneObject, active: false).Rect;
            (icon.LocalScale, icon.Rotation) = (Vector3.One, 0);
            return icon;
        }
        kind.pool.RemoveAt(0);
        return icon;
    }

    private Vector2 WorldToCanvas(Vector2 point) =>
        (WorldCamera.Main!.WorldToViewport(point) - new Vector2(0.5f, 0.5f)) * mainCanvas.Size;
}
