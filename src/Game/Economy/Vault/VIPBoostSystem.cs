using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Ends the VIP boost by the server's clock. Before that is known, the boost stays.</summary>
public sealed class VIPBoostSystem(Contexts contexts) : IInitializeSystem, IExecuteSystem
{
    private const long Day = 86400;

    private static readonly LogWriter Logger = QVLogger.GetLogWriter<VIPBoostSystem>();

    private static bool isConnected;

    private readonly PlayerContext playerContext = contexts.player;

    /// <summary>Lets the boost begin, or last longer. One that ended unseen counts from now.</summary>
    public static void PurchaseVipBoost()
    {
        var player = Contexts.sharedInstance.player.playerDataEntity!;
        var (now, days) = (GameServices.TimeService.ServerTime, GeneralVariablesConfig.Instance.vipBoostDay);
        if (!player.hasVIPBoost)
            Logger.Info($"serverTime :{now} boosTime :{days * Day}  day {days}");
        player.ReplaceVIPBoost(Math.Max(now, player.hasVIPBoost ? player.vIPBoost.expireDate : 0) + days * Day);
    }

    /// <summary>Asks again whether the server's time is known.</summary>
    public static void UpdateConnection() => isConnected = GameServices.TimeService.IsConnected;

    public void Initialize() => UpdateConnection();

    public void Execute()
    {
        if (isConnected && playerContext.playerDataEntity is { hasVIPBoost: true } player
            && GameServices.TimeService.ServerTime >= player.vIPBoost.expireDate)
            player.RemoveVIPBoost();
    }
}
