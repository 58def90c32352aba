namespace Quorvel.Pinegrove;

/// <summary>Puts gold into the vault until it is full.</summary>
public sealed class AddToGoldVaultActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    private readonly PlayerContext playerContext = contexts.player;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.AddToGoldVault;

    public static void AddToGoldVault(int amount)
    {
        if (!Contexts.sharedInstance.player.playerDataEntity!.hasGoldVault)
            return;
        var action = Contexts.sharedInstance.action.CreateEntity();
        action.AddAddToGoldVault(amount);
        action.AddActionInfo(new() { source = "cheat" });
    }

    protected override bool OnExecute(ActionEntity entity)
    {
        var player = playerContext.playerDataEntity!;
        if (!player.hasGoldVault)
            return true;
        var held = player.goldVault.amount;
        var added = Math.Min(GeneralVariablesConfig.Instance.goldVaultMaxAmountsParsed[^1] - held, entity.addToGoldVault.amount);
        player.ReplaceGoldVault(held + added);
        FloatingImageManager.Instance?.FlyWorld(
            Constants.Currencies.GOLD, "goldVault", entity.actionInfo.info.activatePosition, Math.Min(added, FloatingImageManager.MostIcons), scaleDown: false);
        return true;
    }
}
