namespace Quorvel.Pinegrove;

public sealed partial class TopButtonsPanel
{
    private const float Size = 124;

    /// <summary>Below the row of amounts and the button of the settings.</summary>
    private const float Top = CurrencyPanel.Height + Size + 12;

    public override void Build()
    {
        var community = Kit.RoundButton(SceneObject, "icon-community", Size);
        community.Image.Rect.CenterAt(Vector2.One, new Vector2(-82, -Top - Size / 2));
        communityButton = community.Button;
        var vault = Kit.RoundButton(SceneObject, "icon-vault", Size);
        vault.Image.Rect.CenterAt(Vector2.One, new Vector2(-82, -Top - Size * 1.5f - 12));
        Kit.ReceiveIcons(vault.Icon.SceneObject, "goldVault");
        var full = Kit.Badge(vault.Image.SceneObject);
        goldVaultButton = vault.Image.SceneObject.Add<UIGoldVaultButton>(button =>
        {
            button.button = vault.Button;
            button.onUnlocked = () => ShowFull(true);
            button.onLocked = () => ShowFull(false);
        });
        Kit.SlideIn(SceneObject, new Vector2(240, 0));

        void ShowFull(bool isFull)
        {
            vault.Icon.Sprite = Kit.UiSprite(isFull ? "icon-vault-full" : "icon-vault");
            full.Object.SetActive(isFull);
        }
    }
}
