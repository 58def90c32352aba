using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Sound, music, notifications, privacy and help.</summary>
public sealed class SettingsPopup : Popup
{
    private const float RowHeight = 124;

    public Button privacySettingsButton = null!;
    public Button supportButton = null!;
    public OnOffButton sfxButton = null!;
    public OnOffButton musicButton = null!;
    public OnOffButton notificationsButton = null!;
    public Label userId = null!;

    private static string UserId => AppServices.User.GetUserID();

    public override void Build()
    {
        var frame = Frame("Settings", new Vector2(900, Reminders.AreShown ? 1024 : 1024 - RowHeight));
        var rows = Kit.Box(frame.Content, "Rows");
        rows.Rect.Stretch(bottom: 0, top: 20);
        rows.Add<StackLayout>(static stack =>
        {
            stack.Vertical = true;
            stack.Spacing = 18;
            stack.Align = TextAlign.Upper;
        });
        musicButton = Switch(rows, "icon-music", "Music");
        sfxButton = Switch(rows, "icon-sound", "Sounds");
        notificationsButton = Switch(rows, "icon-notifications", "Reminders");
        notificationsButton.SceneObject.Parent!.SetActive(Reminders.AreShown);

        var buttons = Kit.Box(rows, "Buttons", new Vector2(740, 150));
        buttons.Add<StackLayout>(static stack => stack.Spacing = 24);
        privacySettingsButton = Kit.Button(buttons, ButtonColor.Blue, "Privacy", new Vector2(356, 124)).Button;
        supportButton = Kit.Button(buttons, ButtonColor.Orange, "Write to us", new Vector2(356, 124)).Button;

        // "Copied!" rises between its button and those above.
        var identity = Kit.Box(rows, "Identity", new Vector2(740, 208));
        Kit.Text(identity, TextLook.Note, Constants.Links.SUPPORT_ADDRESS, TextAlign.Left).Rect.Stretch(left: 8, bottom: 72, right: 100, top: 64);
        userId = Kit.Text(identity, TextLook.Note, align: TextAlign.Left);
        userId.Rect.Stretch(left: 8, right: 100, top: 124);
        var copy = Kit.RoundButton(identity, "icon-copy", 84);
        copy.Image.Rect.CenterAt(new Vector2(1, 0), new Vector2(-42, 42));
        copy.Button.Clicked += CopyUserId;
    }

    /// <summary>For the player's letters to the people who help.</summary>
    public void CopyUserId()
    {
        if (!Clipboard.SetText($"Brakkin! v{QVApp.AppVersion}({QVApp.AppBuildNumber}){Environment.NewLine}User ID: {UserId}{Environment.NewLine}"))
            return;
        FloatingTextManager.Instance.Create(new FloatingTextManager.FloatingTextData
        {
            text = "Copied!",
            screenPosition = Input.Pointer,
            color = Constants.UI.FLOATING_TEXT_COLOR,
            duration = 1,
        });
    }

    protected override void OnInitialized()
    {
        sfxButton.onChange += static isOn =>
        {
            SendEvent("sfx");
            AppServices.Audio.MuteEffects(!isOn);
            // The button's own sound came while they were still muted.
            if (isOn)
                AppServices.Audio.PlayEffect("tap");
        };
        musicButton.onChange += static isOn =>
        {
            SendEvent("music");
            AppServices.Audio.MuteMusic(!isOn);
        };
        notificationsButton.onChange += static isOn =>
        {
            SendEvent("notification");
            GameServices.Notification.SetNotificationState(isOn);
        };
        privacySettingsButton.Clicked += () =>
        {
            SendEvent("privacy");
            AppServices.GDPR.ShowPrivacyPolicySettings();
        };
        supportButton.Clicked += static () => App.OpenUrl(SupportLetter(), onFailed: static () =>
            GenericPopup.ShowGenericPopup("Something went wrong", $"No mail program could be opened. Our address is {Constants.Links.SUPPORT_ADDRESS}", "Okay"));
    }

    protected override void OnBeforeAppear()
    {
        notificationsButton.SetValue(!GameServices.Notification.IsNotificationsDisabled());
        sfxButton.SetValue(!AppServices.Audio.IsEffectsMuted());
        musicButton.SetValue(!AppServices.Audio.IsMusicMuted());
        userId.Text = $"{UserId} - {QVApp.AppVersion}({QVApp.AppBuildNumber})";
    }

    /// <summary>A letter that already says who writes, and with which version.</summary>
    private static string SupportLetter()
    {
        var line = Uri.EscapeDataString("\n");
        var body = $"Hollowmarch!%20User%20ID:%20{Uri.EscapeDataString(UserId)}{line}Version:%20{QVApp.AppVersion}({QVApp.AppBuildNumber}){line}{line}Type%20your%20message%20here:";
        return $"mailto:{Constants.Links.SUPPORT_ADDRESS}?subject=Hollowmarch%20Support&body={body}";
    }

    private static void SendEvent(string type) => AnalyticsUtils.SendUIEvent(type, nameof(SettingsPopup));

    private static OnOffButton Switch(SceneObject rows, string icon, string name)
    {
        var card = Kit.Card(rows, new Vector2(740, RowHeight)).SceneObject;
        Kit.Icon(card, icon, 78).Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(74, 5));
        Kit.Text(card, TextLook.Name, name, TextAlign.Left).Rect.Stretch(left: 136, bottom: 14, right: 220);
        var button = OnOffButton.In(card);
        button.Rect.CenterAt(new Vector2(1, 0.5f), new Vector2(-110, 5));
        return button;
    }
}
