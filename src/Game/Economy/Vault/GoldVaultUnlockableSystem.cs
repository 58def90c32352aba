namespace Quorvel.Pinegrove;

/// <summary>The vault can be bought open as soon as it holds its first step.</summary>
public sealed class GoldVaultUnlockableSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.GoldVault)
{
    protected override void Execute(List<PlayerEntity> entities)
    {
        foreach (var player in entities)
        {
            var isUnlockable = player.goldVault.amount >= GeneralVariablesConfig.Instance.goldVaultMaxAmountsParsed[0];
            if (isUnlockable && !player.isGoldVaultUnlockable)
                AnalyticsUtils.SendGoldVaultEvent(Constants.Analytics.AVAILABLE_STEP);
            player.isGoldVaultUnlockable = isUnlockable;
        }
    }
}
