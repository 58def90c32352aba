namespace Quorvel.Pinegrove;

/// <summary>Offers to start the unlocking of a chest.</summary>
public sealed class TimedChestUnlockPopupProperties : PopupProperties
{
    public GameEntity entity = null!;
}

/// <summary>Tells how long a chest takes to unlock, and begins with it.</summary>
public sealed class TimedChestUnlockPopup : Popup<TimedChestUnlockPopupProperties>
{
    public Label unlockText = null!;
    public ObjectPreview preview = null!;
    public Button unlockButton = null!;

    public static void Build(SceneObject screen)
    {
        var frame = Kit.PopupScreen(screen, "Locked", new Vector2(860, 800));
        var (preview, time) = TimedChestPopup.BuildContent(frame, "This takes a while:");
        var unlock = Kit.FootButton(frame, ButtonColor.Orange, "Unlock");
        screen.Add<TimedChestUnlockPopup>(popup =>
        {
            (popup.darkenBackground, popup.closeButton) = (true, frame.Close);
            (popup.preview, popup.unlockText, popup.unlockButton) = (preview, time, unlock.Button);
        });
    }

    protected override void OnInitialized()
    {
        base.OnInitialized();
        unlockButton.Clicked += () =>
        {
            Close();
            if (Properties!.entity.IsEnabled)
                Properties.entity.isUnlockChestCmd = true;
            AnalyticsUtils.SendUIEvent("unlock", nameof(TimedChestUnlockPopup));
        };
    }

    protected override void OnPropertiesSet()
    {
        var record = ConfigManager.GetConfigEntity(Properties!.entity)!;
        unlockText.Text = UIUtils.FormatTime((int)record.timedChestConfig.unlockTime);
        preview.SetObjectId(record.id.value);
    }
}
