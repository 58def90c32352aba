namespace Quorvel.Pinegrove;

/// <summary>Names the bubble by its unique id.</summary>
public sealed class UnlockDupePopupProperties : PopupProperties
{
    public string objectUid = "";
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
        Contexts.sharedInstance.game.GetEntityWithUniqueId(Properties!.objectUid) is { hasDuplicateObject: true } bubble ? bubble : null;

    public static void Build(SceneObject screen)
    {
        var frame = Kit.PopupScreen(screen, "Lucky you!", new Vector2(860, 880));
        Kit.Icon(frame.Content, "ray-burst", 400).Rect.AnchoredPosition = new Vector2(0, 178);
        var skin = Kit.Icon(frame.Content, Kit.ObjectSprite("bubble_1"), 290);
        skin.Rect.AnchoredPosition = new Vector2(0, 178);
        var preview = Kit.Preview(skin.SceneObject, 180);
        var description = Kit.TextAt(frame.Content, TextLook.SmallName, new Vector2(0, -25), new Vector2(700, 110));
        var time = Kit.Clock(frame.Content, new Vector2(0, -122));
        var unlock = Kit.FootButton(frame, ButtonColor.Blue);
        screen.Add<UnlockDupePopup>(popup =>
        {
            (popup.darkenBackground, popup.closeButton, popup.preview) = (true, frame.Close, preview);
            (popup.descriptionText, popup.timerText) = (description, time);
            (popup.unlockButton, popup.priceText) = (unlock.Button, unlock.Label);
        });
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

    protected override void OnInitialized()
    {
        base.OnInitialized();
        unlockButton.Clicked += OnUnlockButtonClicked;
    }

    protected override void OnBeforeAppear()
    {
        if (Bubble is not { } bubble)
            return;
        Subscriptions.Listen<IDuplicateObjectListener>(bubble, this);
        Subscriptions.Listen<IDestroyedListener>(bubble, this);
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
