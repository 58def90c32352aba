namespace Quorvel.Pinegrove;

/// <summary>Opens the storage, and takes in what is dropped on it.</summary>
public sealed class UIObjectStorageButton : DropButton, IObjectStorageButtonHoverListener, IObjectStorageButtonHoverRemovedListener, IAnyCurrencyListener
{
    private readonly Subscriptions playerListener = new();

    public Action? onHover;
    public Action? onNormal;

    /// <summary>The next place can be paid.</summary>
    public SceneObject notificationIcon = null!;
    public AnimationPlayer anim = null!;
    public string openAnimClipName = "Open";
    public string closeWithObjectAnimClipName = "Swallow";
    public string closeAnimClipName = "Close";

    /// <summary>What has just been put in.</summary>
    public ObjectPreview addedObjectPreview = null!;

    public override void Build()
    {
        var size = Rect.SizeDelta.x;
        addedObjectPreview = Kit.Preview(SceneObject, size * 0.6f);
        addedObjectPreview.SceneObject.SetActive(false);
        // It stays for days, so it is no alarm.
        notificationIcon = Kit.TakeTouches(Kit.Icon(SceneObject, "icon-plus", 48)).SceneObject;
        notificationIcon.Rect.CenterAt(Vector2.One, new Vector2(-30, -34));
        tooltip = ButtonTooltip.Build(SceneObject, new Vector2(270, 104));
        var glow = Kit.Icon(SceneObject, "glow-soft", size * 1.7f);
        glow.Color = Palette.Glow;
        glow.SceneObject.SiblingIndex = 0;
        onHover = () => glow.SceneObject.SetActive(true);
        onNormal = () => glow.SceneObject.SetActive(false);
        var (bag, thing) = (icon.Name, addedObjectPreview.SceneObject.Name);
        anim = SceneObject.Add<AnimationPlayer>();
        anim.Add(new AnimationClip("Open", 0.2f).Scale(bag, (0, 1), (0.12f, 1.25f), (0.2f, 1.18f)))
            .Add(new AnimationClip("Close", 0.16f).Scale(bag, (0, 1.18f), (0.16f, 1)))
            .Add(new AnimationClip("Swallow", 0.5f)
                .Scale(thing, (0, 1.2f), (0.25f, 0.2f), (0.26f, 0))
                .MoveY(thing, (0, size * 0.5f), (0.25f, 0))
                .Scale(bag, (0, 1.18f), (0.24f, 1.18f), (0.3f, 0.86f), (0.4f, 1.1f), (0.5f, 1)));
    }

    public override void OnInitialize()
    {
        base.OnInitialize();
        gameEntity.isObjectStorageButton = true;
        gameEntity.AddListeners(this);
        button.Clicked += static () => UIManager.Instance!.ShowPopup(UIIDs.Popups.OBJECT_STORAGE);
        onNormal?.Invoke();
        notificationIcon.SetActive(false);
    }

    public override void OnAppear(IScreen screen)
    {
        onNormal?.Invoke();
        tooltip.Close();
        playerListener.ListenAll(Contexts.player, this);
        UpdateNotification();
        anim.Play(openAnimClipName);
        anim.Sample();
        anim.Stop();
    }

    public override void OnDisappear(IScreen screen) => playerListener.Clear();

    public void OnObjectStorageButtonHover(GameEntity entity, bool isFull, bool canStore)
    {
        onHover?.Invoke();
        anim.Play(openAnimClipName);
        tooltip.Open(!canStore ? "Cannot Store" : isFull ? "Full" : "Store?");
    }

    public void OnObjectStorageButtonHoverRemoved(GameEntity entity)
    {
        var isStored = entity.hasObjectDraggedToStorage;
        addedObjectPreview.SceneObject.SetActive(isStored);
        if (isStored)
            addedObjectPreview.SetObjectId(entity.objectDraggedToStorage.id);
        anim.CrossFade(isStored ? closeWithObjectAnimClipName : closeAnimClipName, 0.05f);
        onNormal?.Invoke();
        tooltip.Close();
    }

    public void OnAnyCurrency(PlayerEntity entity, Dictionary<string, double> dict, Dictionary<string, double> limits) => UpdateNotification();

    protected override void SetPlace(Vector2 screenPoint) => gameEntity.ReplacePosition(screenPoint);

    private void UpdateNotification()
    {
        var (amount, currency) = ObjectStorageExtensions.GetNextStorageSpaceCost();
        notificationIcon.SetActive(!string.IsNullOrEmpty(currency) && GameServices.Wallet.CanAfford(currency, amount));
    }
}
