using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The game's own services. The first use of any makes them all, once the framework has started.</summary>
public sealed class GameServices
{
    private static readonly PerRun<GameServices> instance = new(static () => new GameServices());

    private readonly EntityService entityService = new();

    private readonly DataService dataService = new(static () => TimeService.ServerTime);

    private readonly WalletService walletService = new();

    private readonly TimeService timeService = CreateTimeService();

    private readonly ShopManager shopManager = new(new GiftStore());

    private readonly NotificationManager notificationManager = new();

    private readonly TutorialManager tutorialManager = new(AppServices.Tutorial);

    private readonly VFXService vfxService = new();

    private readonly ExpressionService expressionService = new();

    private readonly TimeAway timeAway;

    private GameServices() => timeAway = new TimeAway(Contexts.sharedInstance, dataService, timeService);

    public static EntityService Entity => Instance.entityService;

    public static DataService Data => Instance.dataService;

    public static WalletService Wallet => Instance.walletService;

    public static TimeAway TimeAway => Instance.timeAway;

    public static TimeService TimeService => Instance.timeService;

    public static ShopManager Shop => Instance.shopManager;

    public static NotificationManager Notification => Instance.notificationManager;

    public static TutorialManager Tutorial => Instance.tutorialManager;

    public static VFXService VFX => Instance.vfxService;

    public static ExpressionService Expression => Instance.expressionService;

    private static GameServices Instance => instance.Value;

    /// <summary>The player's world knows by a flag whether the server's time is known.</summary>
    private static TimeService CreateTimeService()
    {
        var service = new TimeService(Backend.Current);
        service.OnServerTimeKnown += static known => Contexts.sharedInstance.player.isServerTimeFetched = known;
        return service;
    }
}
