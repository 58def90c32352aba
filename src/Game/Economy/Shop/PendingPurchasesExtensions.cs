using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Bought products that belong to another stage than the present one wait until the player enters it.</summary>
public static class PendingPurchasesExtensions
{
    private static readonly LogWriter Logger = QVLogger.GetLogWriter(typeof(PendingPurchasesExtensions));

    public static void AddPurchaseAction(this PlayerContext context, string stageId, string actionId)
    {
        var player = context.playerDataEntity!;
        if (!player.hasPendingPurchases)
            player.AddPendingPurchases([]);
        var actions = player.pendingPurchases.actions;
        if (actions.TryGetValue(stageId, out var waiting))
            waiting.Add(actionId);
        else
            actions[stageId] = [actionId];
    }

    /// <summary>Gives what was bought elsewhere for the stage that the player has entered.</summary>
    public static void ExecutePendingPurchases(Contexts contexts, string stageId)
    {
        Logger.Info($"Executing pending purchases for {stageId}");
        var player = contexts.player.playerDataEntity!;
        if (!player.hasPendingPurchases)
            return;
        if (player.pendingPurchases.actions.Remove(stageId, out var waiting))
        {
            foreach (var action in waiting)
            {
                PurchaseExtensions.Run(contexts, action, action, PurchaseExtensions.ViewPoint);
                Logger.Info($"Execute action {action}");
            }
        }
        if (player.pendingPurchases.actions.Count == 0)
            player.RemovePendingPurchases();
    }
}
