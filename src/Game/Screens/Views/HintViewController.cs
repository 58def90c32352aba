namespace Quorvel.Pinegrove;

/// <summary>The speech bubble of an object: its hint now and then, or the time left of a chest.</summary>
public sealed class HintViewController : Behaviour, IEntityListener,
    IHintListener, IDraggingListener, IDraggingRemovedListener, IChestTimerListener, IChestTimerRemovedListener
{
    internal const float TailPlace = 12;

    private const float AnimationTime = 0.3f;

    private static readonly Vector2 LongestText = new(224, 116);

    /// <summary>Around a text of one line.</summary>
    private const float Margin = 40;
    private const float LineHeight = 86;

    /// <summary>In cells: the bubble begins so far below the object's top, and hides more of it than of its neighbours.</summary>
    private const float Overlap = 0.2f;

    /// <summary>Below mist that can be bought it hides the object in place of the price.</summary>
    private const float OverlapBelowPrice = 0.65f;

    /// <summary>From the middle of the bubble to where it must still have its tail.</summary>
    private const float TailRoom = 44;

    /// <summary>So far beyond a side of the window the middle of an object may be: one still sees what speaks, and its bubble stays inside.</summary>
    private const float BeyondSide = EntityService.TileSize / 4;

    /// <summary>On the object itself a bubble hides no other. A time lies there, as it can be read for many minutes.</summary>
    private static readonly Vector2 PlaceOnObject = new(0, -0.88f);
    private static readonly Vector2 MarginOnObject = new(20, 76);

    public SceneObject hintObject = null!;
    public Label hintText = null!;

    /// <summary>The bubble around the text.</summary>
    public RectTransform frame = null!;
    public SceneObject tail = null!;

    private Routine? animation;
    private bool isShowing;

    /// <summary>The object is being dragged.</summary>
    private bool block;

    public bool IsShowing
    {
        get => isShowing;
        private set
        {
            if (isShowing == value)
                return;
            isShowing = value;
            animation?.Stop();
            animation = StartRoutine(Animate(value));
        }
    }

    public void RegisterListeners(GameEntity entity)
    {
        entity.AddListeners(this);
        hintObject.SetActive(false);
        block = isShowing = false;
    }

    public void OnHint(GameEntity entity, string text, float cooldown, float duration)
    {
        if (block || entity.hasChestTimer)
            return;
        if (duration > 0 && !IsShowing)
            Speak(entity, text);
        IsShowing = duration > 0;
    }

    public void OnChestTimer(GameEntity entity, float timer, float duration)
    {
        if (block)
            return;
        IsShowing = true;
        hintObject.Transform.LocalPosition = PlaceOnObject;
        Show(UIUtils.FormatTime(duration - timer), isOnObject: true);
    }

    public void OnChestTimerRemoved(GameEntity entity)
    {
        if (entity is { hasHint: true, hint: var hint })
        {
            Speak(entity, hint.text);
            OnHint(entity, hint.text, hint.cooldown, hint.duration);
        }
        else
        {
            IsShowing = false;
        }
    }

    public void OnDragging(GameEntity entity, Vector2 screenPosition)
    {
        if (!entity.hasHint || block)
            return;
        IsShowing = false;
        block = true;
    }

    public void OnDraggingRemoved(GameEntity entity)
    {
        block = false;
        // The object may have begun to speak in the hand.
        if (entity is { hasChestTimer: true, chestTimer: var chest })
            OnChestTimer(entity, chest.timer, chest.duration);
        else if (entity is { hasHint: true, hint: var hint })
            OnHint(entity, hint.text, hint.cooldown, hint.duration);
    }

    private void Speak(GameEntity entity, string text)
    {
        if (SceneObject.GetInChildren<TopAnchor>() is { } top)
        {
            var overlap = IsBelowPrice(entity) ? OverlapBelowPrice : Overlap;
            hintObject.Transform.LocalPosition = (Vector2)Transform.RootToLocal(top.Transform.Position) - new Vector2(0, overlap * EntityService.TileSize);
        }
        Show(text, isOnObject: false);
    }

    /// <summary>The bubble is wider than a cell, so it reaches over both neighbours of the one above.</summary>
    private static bool IsBelowPrice(GameEntity entity) => entity is { hasGridElement: true, gridElement: var place }
        && Array.Exists(EntityGrid.GetGridPositions(place.position + new Vector2Int(-1, place.size.y), new Vector2Int(place.size.x + 2, 1)),
            cell => place.entityGrid.Get(EntityGrid.TILES, cell, out var tile) && tile is { isUnlockable: true, hasFogClearRequirement: true });

    /// <summary>A few words get a small bubble, which hides less of the neighbours.</summary>
    private void Show(string text, bool isOnObject)
    {
        tail.SetActive(!isOnObject);
        frame.SceneObject.Need<WorldCanvas>().Order = isOnObject ? 0 : 1; // words lie over the time of the thing above them
        hintText.Text = text;
        var width = hintText.PreferredSize.x;
        frame.SizeDelta = isOnObject ? new Vector2(width + MarginOnObject.x, MarginOnObject.y)
            : width + Margin < LongestText.x ? new Vector2(width + Margin, LineHeight) : LongestText;
        KeepInSight();
    }

    /// <summary>
    /// Beside and below panels the words move onto the free board, but not off their object. The tail stays as near to that as it can. A time
    /// has none and stays: on its neighbour it would seem to be that one's. So would all that is said out of sight.
    /// </summary>
    private void KeepInSight()
    {
        var camera = WorldCamera.Main!;
        frame.SceneObject.SetActive(FreeRoom.Sight.Grow(BeyondSide * camera.Zoom).Contains(camera.WorldToScreen(Transform.Position)));
        if (!tail.ActiveSelf)
        {
            frame.LocalPosition = Vector3.Zero;
            return;
        }
        var size = frame.SizeDelta / Sprite.PixelsPerUnit;
        var corner = (Vector2)hintObject.Transform.Position - new Vector2(size.x / 2, 0);
        var area = Hollowmarch.Engine.Rect.FromMinMax(camera.WorldToScreen(corner), camera.WorldToScreen(corner + size));
        var way = camera.ScreenToWorld(FreeRoom.Follow(area).Min) - corner;
        var farthest = size.x / 2 + BeyondSide;
        var lowest = PlaceOnObject.y - hintObject.Transform.LocalPosition.y;
        frame.LocalPosition = new Vector2(Math.Clamp(way.x, -farthest, farthest), MathF.Max(lowest, MathF.Min(way.y, 0)));
        var most = MathF.Max(0, frame.SizeDelta.x / 2 - TailRoom);
        tail.Rect.AnchoredPosition = tail.Rect.AnchoredPosition with { x = TailPlace - Math.Clamp(way.x * Sprite.PixelsPerUnit, -most, most) };
    }

    private IEnumerator<Wait?> Animate(bool appears)
    {
        hintObject.SetActive(true);
        for (var timer = 0f; appears || timer < AnimationTime; timer += Time.DeltaTime)
        {
            var done = MathF.Min(1, timer / AnimationTime);
            Grow(appears ? done : 1 - done);
            KeepInSight(); // the view may move
            yield return null;
        }
        Grow(1);
        hintObject.SetActive(false);
    }

    private void Grow(float scale) => hintObject.Transform.LocalScale = Vector3.One * scale;
}
