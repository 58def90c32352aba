using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Buttons beside the board that are not needed for playing: the players' meeting place and the gold vault.</summary>
public sealed partial class TopButtonsPanel : Panel
{
    public Button discordButton = null!;
    public UIGoldVaultButton goldVaultButton = null!;

    protected override void OnInitialized() => discordButton.Clicked += OpenCommunity;

    protected override void OnBeforeAppear() => goldVaultButton.Show();

    protected override void OnAfterDisappear() => goldVaultButton.Hide();

    /// <summary>Where no browser opens, the player gets the address.</summary>
    private void OpenCommunity()
    {
        AnalyticsUtils.SendUIEvent("discord", nameof(TopButtonsPanel));
        Backend.Current.OpenPage(Constants.Links.COMMUNITY, onFailed: static address =>
            FloatingTextManager.Instance.Create(new() { text = address, screenPosition = Input.Pointer, duration = 4 }));
    }
}
