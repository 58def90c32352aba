namespace Quorvel.Pinegrove;

/// <summary>Pays the largest step that the vault holds; the rest stays inside.</summary>
public sealed class OpenGoldVaultSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player,
    PlayerMatcher.AllOf(PlayerMatcher.GoldVault, PlayerMatcher.OpenGoldVault)), IInitializeSystem
{
    /// <summary>The largest step up to the amount; 0 below the first.</summary>
    public static int GetPayout(int amount) =>
        GeneralVariablesConfig.Instance.goldVaultMaxAmountsParsed.Where(step => step <= amount).Append(0).Max();

    /// <summary>The purchase is saved as soon as it is made, and what it pays with it.</summary>
    public void Initialize() => GameServices.Data.SettleBeforeSaving(TryExecute);

    protected override void Execute(List<PlayerEntity> entities)
    {
        foreach (var player in entities)
        {
            AnalyticsUtils.SendGoldVaultEvent(Constants.Analytics.BUY_STEP);
            var payout = GetPayout(player.goldVault.amount);
            GameServices.Wallet.AddCurrency(Constants.Currencies.GOLD, payout);
            player.ReplaceGoldVault(player.goldVault.amount - payout);
            player.isOpenGoldVault = false;
            if (payout > 0)
                Celebrate(payout);
        }
    }

    private static void Celebrate(int payout)
    {
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.CHEST_OPENED_2);
        FloatingImageManager.Instance?.Fly(
            Constants.Currencies.GOLD, Constants.Currencies.GOLD, Screen.Size / 2, Math.Min(payout, FloatingImageManager.MostIcons), scaleDown: false);
    }
}
