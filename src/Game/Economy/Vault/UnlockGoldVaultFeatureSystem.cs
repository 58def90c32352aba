namespace Quorvel.Pinegrove;

/// <summary>Gives the player a vault at a certain level.</summary>
public sealed class UnlockGoldVaultFeatureSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.PlayerLevel)
{
    protected override bool Filter(PlayerEntity entity) => entity is { hasPlayerLevel: true, hasGoldVault: false };

    protected override void Execute(List<PlayerEntity> entities)
    {
        foreach (var player in entities.Where(static player => player.playerLevel.value >= GeneralVariablesConfig.Instance.goldVaultUnlockLevel))
            player.AddGoldVault(0);
    }
}
