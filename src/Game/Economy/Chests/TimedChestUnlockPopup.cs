namespace Quorvel.Pinegrove;

/// <summary>Offers to start the unlocking of a chest.</summary>
public sealed class TimedChestUnlockPopupProperties : ThingPopupProperties;

/// <summary>Tells how long a chest takes to unlock, and begins with it.</summary>
public sealed class TimedChestUnlockPopup : Popup<TimedChestUnlockPopupProperties>
{
    public Label unlockText = null!;
    public ObjectPreview preview = null!;
    public Button unlockButton = null!;

    public override void Build()
    {
        var frame = Frame("Locked", new Vector2(860, 800));
        (preview, var words, unlockText) = TimedChestPopup.BuildContent(frame);
        words.Text = "One chest at a time. This one takes:";
        unlockButton = frame.FootButton(ButtonColor.Orange, "Unlock").Button;
    }

    protected override void OnInitialized()
    {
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
