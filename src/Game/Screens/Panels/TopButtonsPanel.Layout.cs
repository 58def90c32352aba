namespace Quorvel.Pinegrove;

public sealed partial class TopButtonsPanel
{
    private const float Size = 124;

    /// <summary>Below the row of amounts and the button of the settings.</summary>
    private const float Top = CurrencyPanel.Height + Size + 12;

    public static void Build(SceneObject screen)
    {
        var community = Kit.RoundButton(screen, "icon-community", Size);
        community.Image.Rect.CenterAt(Vector2.One, new Vector2(-82, -Top - Size / 2));
        var vault = Kit.RoundButton(screen, "icon-vault", Size);
        vault.Image.Rect.CenterAt(Vector2.One, new Vector2(-82, -Top - Size * 1.5f - 12));
        Kit.ReceiveIcons(vault.Icon.SceneObject, "goldVault");
        var full = Kit.Badge(vault.Image.SceneObject);

        Kit.SlideIn(screen, new Vector2(240, 0));
        screen.Add<TopButtonsPanel>(panel =>
        {
            panel.communityButton = community.Button;
            panel.goldVaultButton = vault.Image.SceneObject.Add<UIGoldVaultButton>(button =>
            {
                button.button = vault.Button;
                button.onUnlocked = () => ShowFull(true);
                button.onLocked = () => ShowFull(false);
            });
        });

        void ShowFull(bool isFull)
        {
            vault.Icon.Sprite = Kit.UiSprite(isFull ? "icon-vault-full" : "icon-vault");
            full.Object.SetActive(isFull);
        }
    }
}
