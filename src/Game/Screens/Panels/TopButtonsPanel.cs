using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Buttons beside the board that are not needed for playing: the players' meeting place and the gold vault.</summary>
public sealed partial class TopButtonsPanel : Panel
{
    public Button discordButton = null!;
    public UIGoldVaultButton goldVaultButton = null!;

    protected override void OnInitialized() => discordButton.Clicked += OnDiscordButtonClicked;

    protected override void OnBeforeAppear() => goldVaultButton.Show(Player);

    protected override void OnAfterDisappear() => goldVaultButton.Hide();

    private void OnDiscordButtonClicked()
    {
        AnalyticsUtils.SendUIEvent("discord", nameof(TopButtonsPanel));
        Backend.Current.OpenPage(Constants.Links.COMMUNITY, onFailed: static () =>
            GenericPopup.ShowGenericPopup("Something went wrong", "No browser could be opened.", "Okay"));
    }
}
