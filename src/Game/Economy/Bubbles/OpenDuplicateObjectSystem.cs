using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Sells what is inside a bubble. The object takes the bubble's place.</summary>
public sealed class OpenDuplicateObjectSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.DuplicateObject, GameMatcher.OpenDuplicateObject))
{
    private readonly WalletService wallet = GameServices.Wallet;

    public static void CreateDup(string objectId, string currency)
    {
        if (ConfigManager.GetConfigEntity(objectId) is not { hasDuplicateObjectConfig: true } record)
        {
            Terminal.Logger.LogError("Object doesn't have dupe config");
            return;
        }
        if (!record.duplicateObjectConfig.costs.ContainsKey(currency))
        {
            Terminal.Logger.LogError($"Object doesn't have {currency} config in dupe data");
            return;
        }
        var bubble = ConfigManager.GetConfigEntity(ConfigManager.GetConfigEntity(currency)!.currencyConfig.dupeContainerObjectId)!;
        GameServices.Entity.CreateCampObject(bubble.id.value, Vector2.One, isDead: false, spawnInIncomingItems: false)!
            .AddDuplicateObject(objectId, bubble.duplicateObjectContainerConfig.expireTime, currency);
    }

    protected override bool Filter(GameEntity entity) => entity.isOpenDuplicateObject;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var (objectId, currency, cost) = (entity.duplicateObject.objectId, entity.GetDupeUnlockCurrency(), entity.GetDupeUnlockCost());
            if (!entity.CanBeTaken() || !wallet.CanAfford(currency, cost))
            {
                entity.isOpenDuplicateObject = false;
                continue;
            }
            var opened = entity.ReplaceBubble(objectId);
            wallet.Pay(currency, cost, "open_duplicate_object", objectId);
            if (ConfigManager.GetConfigEntity(entity)!.duplicateObjectContainerConfig.openVfx is { Length: > 0 } effect)
                GameServices.VFX.Play(effect, entity.position.value, follow: opened);
        }
    }
}
