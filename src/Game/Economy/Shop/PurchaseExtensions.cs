using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>What a bought product gives the player.</summary>
public static class PurchaseExtensions
{
    private static readonly LogWriter Logger = QVLogger.GetLogWriter(typeof(PurchaseExtensions));

    /// <summary>Where rewards appear that no touch of the player has asked for.</summary>
    internal static Vector2 ViewPoint => WorldCamera.Main!.Transform.Position;

    /// <summary>
    /// Gives a product of the store. It is saved right after this; what has to wait for its system joins
    /// <see cref="DataService.SettleBeforeSaving"/>.
    /// </summary>
    public static void Deliver(Contexts contexts, string storeProductId)
    {
        if (ShopManager.FindProduct(storeProductId) is not { hasShopProductConfig: true } product)
        {
            ErrorReporting.RecordException("Unknown product", $"The store sold \"{storeProductId}\"");
            return;
        }
        var player = contexts.player;
        var id = product.id.value;
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.OBJECT_PURCHASED_DIAMONDS);
        AnalyticsUtils.SendStoreFunnelEvent(product.shopProductConfig.analyticType ?? "", Constants.Analytics.SUCCESS_STEP, id, "shop");
        player.GetEntityWithSpecialPack(id)?.Destroy();
        if (product.iAPConfig.storeProductType is "Consumable" or "NonConsumable")
        {
            if (id == Constants.Shop.VIP_BOOST)
                VIPBoostSystem.PurchaseVipBoost();
            if (id == Constants.Shop.GOLD_VAULT)
                player.playerDataEntity!.isOpenGoldVault = true;
            else
                GiveOrKeep(contexts, product);
        }
        player.playerDataEntity!.AddPurchasedItem(id);
    }

    /// <summary>Some products can be bought only so many times.</summary>
    public static bool IsSoldOut(this ConfigEntity product, PlayerEntity player) =>
        product.shopProductConfig.purchasableAmount is > 0 and var most
        && player.GetPurchaseAmount(product.id.value) >= most;

    /// <summary>What a product gives: amounts by the ids of currencies and objects.</summary>
    public static OrderedDictionary<string, double> GetProductContent(this ConfigEntity product)
    {
        var content = new OrderedDictionary<string, double>();
        foreach (var (id, amount) in (product.shopProductConfig.rewardActions ?? []).SelectMany(static action => ActionExtensions.GetActionContent(action)))
            content[id] = content.GetValueOrDefault(id) + amount;
        return content;
    }

    /// <summary>Runs the product's actions at this point of the world.</summary>
    public static void GiveRewards(Contexts contexts, ConfigEntity product, Vector2 place)
    {
        foreach (var action in product.shopProductConfig.rewardActions ?? [])
            Run(contexts, action, product.id.value, place);
    }

    private static void GiveOrKeep(Contexts contexts, ConfigEntity product)
    {
        var (wanted, current) = (product.shopProductConfig.stageId, contexts.game.stage.id);
        if (string.IsNullOrEmpty(wanted) || wanted == current)
        {
            GiveRewards(contexts, product, ViewPoint);
            return;
        }
        Logger.Info($"Not in {wanted} ({current}). Adding it to pending purchases");
        foreach (var action in product.shopProductConfig.rewardActions ?? [])
            contexts.player.AddPurchaseAction(wanted, action);
    }

    /// <summary>The activator only tells the reports where the reward comes from.</summary>
    internal static void Run(Contexts contexts, string action, string cause, Vector2 place)
    {
        var activator = contexts.game.CreateEntity();
        activator.AddId(cause);
        activator.AddDestroyTimer(1);
        contexts.action.ExecuteAction(action, new() { activator = activator, activatePosition = place, source = ActionSource.Shop });
    }
}
