using System.Runtime.CompilerServices;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

public sealed partial class StageGameStateSystem
{
    private static readonly LogWriter Logger = QVLogger.GetLogWriter("CampLoad");

    /// <summary>Another one for each board that is loaded.</summary>
    private static Absence absence = new();

    /// <summary>Whether the board of a live event still has to learn how long nobody was there.</summary>
    private static readonly PerRun<StrongBox<bool>> isWaiting = new(static () => new StrongBox<bool>(true));

    /// <summary>The board has lived up to the present, so that it can be saved with the present date.</summary>
    public static bool IsUpToDate => !isWaiting.Value.Value;

    /// <summary>Counts the session's events from now on.</summary>
    public static void ResetCampSession()
    {
        if (Contexts.sharedInstance.game.campSessionEntity is { } session)
            session.ReplaceCampSession(NewSession());
    }

    /// <summary>
    /// Lets the board live through the time since its last save. The stage of a live event goes by the server's clock, and
    /// waits for it.
    /// </summary>
    public static void AddOfflineTime()
    {
        var time = GameServices.TimeService;
        time.FetchServerTime();
        var contexts = Contexts.sharedInstance;
        if (!contexts.game.hasStage)
            return;
        if (!DataService.IsEventStage(contexts.game.stage.id))
        {
            AddTimeDiff(TimeUtils.GetCurrentDate());
        }
        else if (contexts.player.isServerTimeFetched)
        {
            AddTimeDiff(TimeUtils.FromEpochSeconds(time.ServerTime));
        }
        else
        {
            isWaiting.Value.Value = true;
            // However often it is asked for, the answer counts once.
            StopWaiting();
            UIManager.Instance!.ShowPopup(UIIDs.Popups.LOADING);
            time.OnServerTimeFetched += OnServerTimeFetched;
            time.OnServerTimeFetchFailed += OnServerTimeFetchFailed;
        }
    }

    private static CampSessionComponent.Data NewSession() => new() { startTime = (float)Time.Now };

    private static void OnServerTimeFetched(object? sender, EventArgs arguments)
    {
        StopWaiting();
        // The player may have left the stage meanwhile.
        if (Contexts.sharedInstance.game is { hasStage: true } game && DataService.IsEventStage(game.stage.id))
            AddTimeDiff(TimeUtils.FromEpochSeconds(GameServices.TimeService.ServerTime));
    }

    /// <summary>Without the server's clock there is no live event.</summary>
    private static void OnServerTimeFetchFailed(object? sender, EventArgs arguments)
    {
        StopWaiting();
        if (Contexts.sharedInstance.player.activeGameEventEntity is not { } gameEvent)
            return;
        gameEvent.isExitGameEvent = true;
        Preferences.SetInt(ShowRequireInternet, 1);
    }

    private static void StopWaiting()
    {
        UIManager.Instance!.HidePopup(UIIDs.Popups.LOADING);
        GameServices.TimeService.OnServerTimeFetched -= OnServerTimeFetched;
        GameServices.TimeService.OnServerTimeFetchFailed -= OnServerTimeFetchFailed;
    }

    /// <summary>Changes the timers in place: their own systems see what has become of them.</summary>
    private static void AddTimeDiff(DateTime now)
    {
        var stageId = Contexts.sharedInstance.game.stage.id;
        var save = GameServices.Data.DB;
        // A stage without a save has missed nothing.
        var written = save.HasKey(stageId) ? save.GetWriteTime(stageId) : now;
        var seconds = absence.Count(written, now);
        isWaiting.Value.Value = false;

        var game = Contexts.sharedInstance.game;
        foreach (var tile in game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.TileObjectGeneration)).GetEntities())
            tile.tileObjectGeneration.timer += seconds;
        foreach (var generator in game.GetGroup(GameMatcher.Generating.NoneOf(GameMatcher.InObjectStorage)).GetEntities())
            generator.generating.generateTime += seconds;
        foreach (var chest in game.GetGroup(GameMatcher.ChestTimer).GetEntities())
            chest.chestTimer.timer += seconds;
        foreach (var item in game.GetGroup(GameMatcher.TapCooldown.NoneOf(GameMatcher.InObjectStorage)).GetEntities())
            item.tapCooldown.timer -= seconds;
        foreach (var bubble in game.GetGroup(GameMatcher.DuplicateObject).GetEntities())
            bubble.duplicateObject.remainingTime -= seconds;
        if (Contexts.sharedInstance.player.shopObjectOfferEntity is { hasShopObjectOfferTime: true } offer)
            offer.shopObjectOfferTime.remainingTime -= seconds;
        Logger.Info($"{stageId} Offline time: {seconds} | Now: {now} | Last Save: {written}");
    }
}
