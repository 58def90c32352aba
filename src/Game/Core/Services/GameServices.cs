/*
 * Builds the game's services together in one private constructor and hands them out through static
 * properties, all of which go through the same instance. The services get each other as
 * constructor arguments, so the order of creation matters. The contexts, the screens and the
 * framework's services must exist before the first property is used.
 */
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The game's own services. The first use of any makes them all, once the framework has started.</summary>
public sealed class GameServices
{
    private static readonly PerRun<GameServices> instance = new(static () => new GameServices(Contexts.sharedInstance, UIManager.Instance!));

    private readonly EntityService entityService;
    private readonly DataService dataService;
    private readonly WalletService walletService;
    /// <summary>
    /// Field initializers run before the constructor's body, so the clock is there when the body
    /// subscribes to it and passes it on.
    /// </summary>
    private readonly TimeService timeService = new(Backend.Current);
    private readonly ShopManager shopManager;
    private readonly NotificationManager notificationManager;
    private readonly TutorialManager tutorialManager;
    private readonly VFXService vfxService;
    private readonly ExpressionService expressionService = new();
    private readonly TimeAway timeAway;

    private GameServices(Contexts contexts, UIManager screens)
    {
        var (game, player) = (contexts.game, contexts.player);
        // The player's world knows by a flag whether the server's time is known.
        timeService.OnServerTimeKnown += known => player.isServerTimeFetched = known;
        entityService = new(game);
        // Gets a function and not a number, so the server's time is read whenever it is needed.
        dataService = new(contexts, () => timeService.ServerTime);
        walletService = new(player);
        shopManager = new(contexts, new GiftStore(player));
        notificationManager = new(player);
        tutorialManager = new(AppServices.Tutorial, game, screens);
        vfxService = new(game);
        // Comes after the data service, which it takes as an argument; made earlier, it would be
        // given null.
        timeAway = new(contexts, dataService, timeService, screens);
    }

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

    /// <summary>
    /// Must not be reached from the constructor of a service above, because the instance is not
    /// finished then.
    /// </summary>
    private static GameServices Instance => instance.Value;
}
