namespace Quorvel.Pinegrove;

/// <summary>Names the bubble by its unique id.</summary>
public sealed class UnlockDupePopupProperties : PopupProperties
{
    public required string objectUid;
}

/// <summary>Shows what is in a bubble, for how long, and sells it.</summary>
public sealed class UnlockDupePopup : Popup<UnlockDupePopupProperties>, IDuplicateObjectListener, IDestroyedListener
{
    /// <summary>Seconds before the end in which the time beats like a heart.</summary>
    private const float LastMoments = 4;

    /// <summary>The description around the name of the object.</summary>
    public string text = "A second {0}!\nOpen the bubble before it bursts.";
    public Label descriptionText = null!;
    public Label priceText = null!;
    public Label timerText = null!;
    public ObjectPreview preview = null!;
    public Button unlockButton = null!;

    private GameEntity? Bubble =>
        Contexts.game.GetEntityWithUniqueId(Shown.objectUid) is { hasDuplicateObject: true } bubble ? bubble : null;

    public override void Build()
    {
        var frame = Frame("Lucky you!", new Vector2(860, 880));
        var rays = Kit.Icon(frame.Content, "ray-burst", 400);
        rays.Rect.AnchoredPosition = new Vector2(0, 178);
        rays.SceneObject.Add<RotateTransform>(static turning => turning.speed = -12);
        var skin = Kit.Icon(frame.Content, Kit.ObjectSprite("bubble_1"), 290);
        skin.Rect.AnchoredPosition = new Vector2(0, 178);
        preview = Kit.Preview(skin.SceneObject, 180);
        descriptionText = Kit.TextAt(frame.Content, TextLook.SmallName, new Vector2(0, -25), new Vector2(700, 110));
        timerText = Kit.Clock(frame.Content, new Vector2(0, -122));
        (unlockButton, priceText) = frame.PriceButton();
    }

    public void OnDuplicateObject(GameEntity entity, string objectId, float remainingTime, string currency)
    {
        timerText.Text = UIUtils.FormatTime(remainingTime);
        if (remainingTime > LastMoments)
            return;
        Tween.CancelAll(timerText.SceneObject);
        timerText.Transform.LocalScale = Vector3.One;
        Tween.Scale(timerText.SceneObject, 1.3f, 0.1f).OnComplete(() => Tween.Scale(timerText.SceneObject, 1, 0.1f));
    }

    public void OnDestroyed(GameEntity entity) => Close();

    protected override void OnInitialized() => unlockButton.Clicked += OnUnlockButtonClicked;

    protected override void OnBeforeAppear()
    {
        if (Bubble is not { } bubble)
            return;
        Subscriptions.ListenAll(bubble, this);
        var objectId = bubble.duplicateObject.objectId;
        descriptionText.Text = string.Format(System.Globalization.CultureInfo.InvariantCulture, text, ConfigManager.GetConfigEntity(objectId)?.info.name);
        preview.SetObjectId(objectId);
        priceText.Text = Constants.UI.SpriteTags.FormatCurrency(bubble.GetDupeUnlockCurrency(), bubble.GetDupeUnlockCost());
        timerText.Text = UIUtils.FormatTime(bubble.duplicateObject.remainingTime);
    }

    private void OnUnlockButtonClicked()
    {
        if (Bubble is { } bubble)
        {
            if (!GameServices.Wallet.CanPayOrShop(bubble.GetDupeUnlockCurrency(), bubble.GetDupeUnlockCost()))
                return;
            bubble.isOpenDuplicateObject = true;
        }
        Close();
    }
}
