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
        discordButton = community.Button;
        var glow = Kit.Icon(SceneObject, "glow-soft", 230);
        glow.Color = Palette.Glow;
        glow.SceneObject.SetActive(false);
        glow.SceneObject.Add<AnimationPlayer>(static light =>
            light.Add(new AnimationClip("Glow", 3.2f, loops: true).Alpha("", (0, 0.6f), (1.6f, 1), (3.2f, 0.6f))).StartsWith = "Glow");
        var vault = Kit.RoundButton(SceneObject, "icon-vault", Size);
        foreach (var part in (Image[])[glow, vault.Image])
            part.Rect.CenterAt(Vector2.One, new Vector2(-82, -Top - Size * 1.5f - 12));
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
            glow.SceneObject.SetActive(isFull);
        }
    }
}
