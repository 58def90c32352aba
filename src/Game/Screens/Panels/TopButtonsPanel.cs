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

    /// <summary>Nobody can tell whether a browser shows the page, so the player gets its address, too.</summary>
    private void OpenCommunity()
    {
        AnalyticsUtils.SendUIEvent("discord", nameof(TopButtonsPanel));
        var isOpened = Backend.Current.OpenPage(Constants.Links.COMMUNITY);
        var isCopied = Clipboard.SetText(Backend.Current.AddressOfPage(Constants.Links.COMMUNITY));
        AnswerText.Say($"{(isOpened ? "Opening our page." : "The page could not be opened.")}{(isCopied ? " Its address is copied." : "")}", discordButton.Rect);
    }
}
