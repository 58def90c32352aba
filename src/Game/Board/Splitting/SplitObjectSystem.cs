namespace Quorvel.Pinegrove;

/// <summary>Undoes a merge for a price: the object gives way to two of the kind that merges into it.</summary>
public sealed class SplitObjectSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.SplitCommand)
{
    private readonly ActionContext actionContext = contexts.action;
    private readonly WalletService wallet = GameServices.Wallet;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.isSplitCommand = false;
            if (!entity.IsSplittable() || !entity.CanBeTaken())
                continue;
            var config = ConfigManager.GetConfigEntity(entity)!;
            var (currency, amount) = (config.splitConfig.splitCostCurrency, config.splitConfig.splitCostAmount);
            if (!wallet.CanAfford(currency, amount))
                continue;
            Split(entity, config.splitResultConfig.splitObjectId);
            AnalyticsUtils.SendSplitEvent(currency, amount, entity.id.value);
            wallet.Pay(currency, amount, "split", entity.id.value);
        }
    }

    private void Split(GameEntity entity, string resultId)
    {
        var action = actionContext.CreateEntity();
        action.AddSpawnObjects(new() { [resultId] = 2 }, false, false);
        action.AddActionInfo(new() { activator = entity, activatePosition = entity.position.value, source = "split_object" });
        action.isDestroyActivator = true;
    }
}
