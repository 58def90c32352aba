namespace Quorvel.Pinegrove;

public sealed partial class TopButtonsPanel
{
    /// <summary>How far the buttons of a wide window reach down.</summary>
    internal const float LowerEnd = CurrencyPanel.Height + Size;

    private const float Size = 124;

    /// <summary>How much of the rail the buttons take at its right end.</summary>
    internal const float WidthOnRail = 212;

    /// <summary>On the rail they are smaller, and stand in a square with the board of orders.</summary>
    internal const float SizeOnRail = 92;

    internal static readonly Vector2 OrdersOnRail = new(-156, -184);

    private static readonly Vector2[] PlacesOnRail = [new(-58, -184), new(-58, -282), new(-156, -282)];

    /// <summary>Places one of the buttons in the upper right corner, below the row of amounts. In a wide window that is beside the camp. Its anchor is the upper right corner.</summary>
    /// <param name="index">0 for the settings, 1 for the meeting place, 2 for the vault.</param>
    internal static void Place(IconButton button, int index)
    {
        if (Screen.IsWide)
            button.Place(Size, new Vector2(-82 - index * (Size + 12), -CurrencyPanel.Height - Size / 2));
        else
            button.Place(SizeOnRail, PlacesOnRail[index]);
    }

    public override void Build()
    {
        var community = Kit.RoundButton(SceneObject, "icon-community");
        community.Image.Rect.CenterAt(Vector2.One);
        discordButton = community.Button;
        var glow = Kit.Icon(SceneObject, "glow-soft", 0);
        glow.Color = Palette.Glow;
        glow.SceneObject.SetActive(false);
        glow.SceneObject.Add<AnimationPlayer>(static light =>
            light.Add(new AnimationClip("Glow", 3.2f, loops: true).Alpha("", (0, 0.6f), (1.6f, 1), (3.2f, 0.6f))).StartsWith = "Glow");
        var vault = Kit.RoundButton(SceneObject, "icon-vault");
        vault.Image.Rect.CenterAt(Vector2.One);
        glow.Rect.CenterAt(Vector2.One);
        SceneObject.Add<Arrangement>(screen => screen.Arrange = () =>
        {
            Place(community, 1);
            Place(vault, 2);
            glow.Rect.AnchoredPosition = vault.Image.Rect.AnchoredPosition;
            glow.Rect.SizeDelta = vault.Image.Rect.SizeDelta * 1.85f;
        });
        Kit.ReceiveIcons(vault.Icon.SceneObject, "goldVault");
        var full = Kit.Badge(vault.Image.SceneObject);
        goldVaultButton = vault.Image.SceneObject.Add<UIGoldVaultButton>(button =>
        {
            button.button = vault.Button;
            button.onUnlocked = () => ShowFull(true);
            button.onLocked = () => ShowFull(false);
        });
        SlideIn(new Vector2(440, 0));

        void ShowFull(bool isFull)
        {
            vault.Icon.Sprite = Kit.UiSprite(isFull ? "icon-vault-full" : "icon-vault");
            full.Object.SetActive(isFull);
            glow.SceneObject.SetActive(isFull);
        }
    }
}
