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

    /// <summary>Free at the sides of the window.</summary>
    private const float Edge = 6;

    /// <summary>From the middle of the bubble to where it must still have its tail.</summary>
    private const float TailRoom = 44;

    /// <summary>So far beyond a side of the window an object may be whose bubble still stays inside.</summary>
    private const float BeyondSide = EntityService.TileSize / 2;

    /// <summary>On the object itself a bubble hides no other. A time lies there, as it can be read for many minutes.</summary>
    private static readonly Vector2 PlaceOnObject = new(0, -0.88f);
    private static readonly Vector2 MarginOnObject = new(20, 76);

    /// <summary>With its margin a text may be a little wider than a cell.</summary>
    private const float LongestOnObject = 1.2f * EntityService.TileSize * Sprite.PixelsPerUnit;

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
        animation?.Stop();
        hintObject.SetActive(false);
        block = isShowing = false;
    }

    public void OnHint(GameEntity entity, string text, float cooldown, float duration)
    {
        if (block || entity.hasChestTimer)
            return;
        IsShowing = duration > 0 && CanBeTapped(entity) && (IsShowing || IsSeen && Say(text, IsTakenAbove(entity)));
    }

    public void OnChestTimer(GameEntity entity, float timer, float duration)
    {
        if (block)
            return;
        IsShowing = true;
        Show(UIUtils.FormatTime(duration - timer), isOnObject: true);
    }

    public void OnChestTimerRemoved(GameEntity entity)
    {
        if (entity is { hasHint: true, hint: var hint })
        {
            Show(hint.text, IsTakenAbove(entity));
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
        if (entity is { hasHint: true, hint: var hint })
            OnHint(entity, hint.text, hint.cooldown, hint.duration);
    }

    /// <summary>Nobody begins to speak outside the window.</summary>
    private bool IsSeen => WorldCamera.Main!.View.Grow(BeyondSide).Contains(Transform.Position);

    /// <summary>Nobody invites to a tap for which there is no energy.</summary>
    private static bool CanBeTapped(GameEntity entity) =>
        !entity.isRequireEnergy || GameServices.Wallet.CanAfford(Constants.Currencies.ENERGY, ConfigManager.GetConfigEntity(entity)!.tapActionConfig.tapCost);

    /// <summary>Whether a bubble above the object would cover a neighbour, or the sign that tells whom to help.</summary>
    private static bool IsTakenAbove(GameEntity entity)
    {
        if (entity is not { hasGridElement: true, gridElement: { entityGrid: var grid, position: var place, size: var size } })
            return false;
        for (var cell = place + new Vector2Int(0, size.y); cell.x < place.x + size.x; cell.x++)
        {
            if (grid.Get(EntityGrid.OBJECTS, cell, out _)
                || grid.Get(EntityGrid.TILES, cell, out var tile) && tile is { hasView: true, view.controller: TileViewController { HasVillager: true } })
                return true;
        }
        return false;
    }

    /// <summary>Who has no room above says it below, if that hides no other neighbour. Else it waits for room.</summary>
    private bool Say(string text, bool isTakenAbove)
    {
        hintText.Text = text;
        if (isTakenAbove && hintText.PreferredSize.x + MarginOnObject.x > LongestOnObject)
            return false;
        Show(text, isTakenAbove);
        return true;
    }

    /// <summary>A few words get a small bubble, which hides less of the neighbours.</summary>
    private void Show(string text, bool isOnObject)
    {
        tail.SetActive(!isOnObject);
        if (isOnObject)
            hintObject.Transform.LocalPosition = PlaceOnObject;
        else if (SceneObject.GetInChildren<TopAnchor>() is { } top)
            hintObject.Transform.LocalPosition = (Vector2)Transform.RootToLocal(top.Transform.Position) - new Vector2(0, Overlap * EntityService.TileSize);
        hintText.Text = text;
        var width = hintText.PreferredSize.x;
        frame.SizeDelta = isOnObject ? new Vector2(width + MarginOnObject.x, MarginOnObject.y)
            : width + Margin < LongestText.x ? new Vector2(width + Margin, LineHeight) : LongestText;
        KeepInSight();
    }

    /// <summary>At a side of the window the bubble moves inwards, and its tail stays as near to the object as it can.</summary>
    private void KeepInSight()
    {
        var (view, half) = (WorldCamera.Main!.View, (frame.SizeDelta.x / 2 + Edge) / Sprite.PixelsPerUnit);
        var place = hintObject.Transform.Position.x;
        var inside = Math.Clamp(place, view.X + half, MathF.Max(view.X + half, view.XMax - half));
        var shift = Math.Clamp(inside - place, -half - BeyondSide, half + BeyondSide);
        frame.LocalPosition = new Vector2(shift, 0);
        var most = MathF.Max(0, frame.SizeDelta.x / 2 - TailRoom);
        tail.Rect.AnchoredPosition = tail.Rect.AnchoredPosition with { x = TailPlace - Math.Clamp(shift * Sprite.PixelsPerUnit, -most, most) };
    }

    private IEnumerator<Wait?> Animate(bool appears)
    {
        hintObject.SetActive(true);
        for (var timer = 0f; timer < AnimationTime; timer += Time.DeltaTime)
        {
            var done = timer / AnimationTime;
            Grow(appears ? done : 1 - done);
            yield return null;
        }
        Grow(1);
        hintObject.SetActive(appears);
        while (appears)
        {
            KeepInSight(); // the view may move
            yield return null;
        }
    }

    private void Grow(float scale) => hintObject.Transform.LocalScale = Vector3.One * scale;
}
