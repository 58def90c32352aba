namespace Quorvel.Pinegrove;

/// <summary>Shown for a chest while this or another one is being unlocked.</summary>
public sealed class TimedChestPopupProperties : ThingPopupProperties;

/// <summary>Tells how long the chest still takes that is being unlocked, whichever was tapped, and sells the rest of the time.</summary>
public sealed class TimedChestPopup : Popup<TimedChestPopupProperties>, IChestTimerListener, IChestTimerRemovedListener
{
    private GameEntity? chest;
    private Label words = null!;

    public Label remainingTimeText = null!;
    public Label fastForwardText = null!;
    public Button fastForwardButton = null!;
    public ObjectPreview preview = null!;

    public override void Build()
    {
        var frame = Frame("Unlocking", new Vector2(860, 880));
        (preview, words, remainingTimeText) = BuildContent(frame);
        // The same clock stands over it on the board, where others may look just like it.
        TimedChestContextUI.BuildClock(preview.SceneObject.Parent!).Rect.AnchoredPosition = new Vector2(84, 84);
        (fastForwardButton, fastForwardText) = frame.PriceButton();
        Kit.TextAt(frame.Content, TextLook.SmallName, new Vector2(0, -154), new Vector2(500, 56)).Text = "Open now";
    }

    public void OnChestTimer(GameEntity entity, float timer, float duration) => remainingTimeText.Text = UIUtils.FormatTime(duration - timer);

    public void OnChestTimerRemoved(GameEntity entity) => Close();

    /// <summary>A chest, a text and a time: both popups of locked chests look like this.</summary>
    internal static (ObjectPreview preview, Label words, Label time) BuildContent(PopupFrame frame)
    {
        var slot = Kit.Slot(frame.Content, 230);
        slot.Rect.AnchoredPosition = new Vector2(0, 158);
        var words = Kit.TextAt(frame.Content, TextLook.Body, new Vector2(0, 8), new Vector2(700, 50));
        return (Kit.Preview(slot.SceneObject, 190), words, Kit.Clock(frame.Content, new Vector2(0, -66)));
    }

    protected override void OnInitialized() => fastForwardButton.Clicked += OnFastForwardClicked;

    protected override void OnBeforeAppear()
    {
        chest = Contexts.game.GetGroup(GameMatcher.ChestTimer).GetEntities().FirstOrDefault();
        if (chest == null)
            return;
        Subscriptions.ListenAll(chest, this);
        OnChestTimer(chest, chest.chestTimer.timer, chest.chestTimer.duration);
        var tap = ConfigManager.GetConfigEntity(chest)!.tapActionConfig;
        fastForwardText.Text = Constants.UI.SpriteTags.FormatCurrency(tap.tapCostCurrency!, tap.tapCost);
        preview.SetObjectId(chest.id.value);
        // Both may look alike, and the other one may be out of sight.
        words.Text = Contexts.game.selectedCampObjectEntity == chest ? "Ready in:" : "Another chest comes first. It is ready in:";
    }

    private void OnFastForwardClicked()
    {
        if (chest is { hasChestTimer: true })
        {
            var tap = ConfigManager.GetConfigEntity(chest)!.tapActionConfig;
            if (GameServices.Wallet.CanAfford(tap.tapCostCurrency!, tap.tapCost))
                Close();
            // Without the money this leads to the shop.
            chest.isFastForwardChestCmd = true;
        }
        AnalyticsUtils.SendUIEvent("fast_forward", nameof(TimedChestPopup));
    }
}
