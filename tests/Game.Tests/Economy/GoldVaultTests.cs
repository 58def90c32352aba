using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class GoldVaultTests : IDisposable
{
    private readonly GameDriver game = new();

    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    public void Dispose() => game.Dispose();

    /// <summary>The steps are 300, 800 and 1500.</summary>
    [Theory]
    [InlineData(299, 0, false)]
    [InlineData(300, 300, true)]
    [InlineData(920, 800, true)]
    [InlineData(5000, 1500, true)]
    public void The_vault_pays_its_largest_step_and_keeps_the_rest(int put, int paid, bool isForSale)
    {
        Assert.False(Player.hasGoldVault);
        Player.ReplacePlayerLevel(GeneralVariablesConfig.Instance.goldVaultUnlockLevel);
        game.Step();
        UIManager.Instance!.ShowPopup(UIIDs.Popups.GOLD_VAULT);
        game.Run(0.1f);
        // They were still on their way.
        AddToGoldVaultActionSystem.AddToGoldVault(put);
        game.Run(1.5f);
        var (held, gold) = (Player.goldVault.amount, GameServices.Wallet.GetCurrency("gold"));
        Assert.Equal(Math.Min(put, 1500), held);
        var popup = UIManager.Instance.SceneObject.GetInChildren<GoldVaultPopup>()!;
        Assert.Equal(isForSale, popup.buyButton.Button.Interactable);
        var fill = popup.progression.Fill!;
        var end = fill.LocalToScreen(fill.Rect.Max).x + 0.1f;
        Assert.Equal(new[] { 300, 800, 1500 }.Count(step => step <= held), popup.checkpoints.GetElements().Count(mark => mark.Rect.LocalToScreen(default).x <= end));

        game.Press(GiftStore.Price);
        game.Run(0.5f);
        Assert.Equal(!isForSale, UIManager.Instance.HasActivePopup);

        // What was bought is there, whatever happens next.
        game.Restart(crash: isForSale);
        Assert.Equal((held - paid, gold + paid), (Player.goldVault.amount, GameServices.Wallet.GetCurrency("gold")));
        Assert.Equal(held - paid >= 300, Player.isGoldVaultUnlockable);
        Assert.Empty(game.Faults);
    }
}
