using System.Globalization;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// Lets the game live through the time in which nobody was there. Each timer that goes on meanwhile stands in one of two lists,
/// that of the board or that of the player, and is changed in place: its own system sees what has become of it.
/// </summary>
public sealed class TimeAway(Contexts contexts, DataService data, TimeService time, UIManager screens)
{
    private readonly Absence ofPlayer = new();
    private Absence ofBoard = new();

    /// <summary>A board has been loaded, with a save of its own.</summary>
    public void AddToNewBoard()
    {
        ofBoard = new Absence();
        AddToBoard();
    }

    /// <summary>The stage of a live event goes by the server's clock, and waits for it.</summary>
    public void AddToBoard()
    {
        time.FetchServerTime();
        if (!contexts.game.hasStage)
            return;
        if (!DataService.IsEventStage(contexts.game.stage.id))
        {
            AddToBoard(TimeUtils.GetCurrentDate());
        }
        else if (contexts.player.isServerTimeFetched)
        {
            AddToBoard(TimeUtils.FromEpochSeconds(time.ServerTime));
        }
        else
        {
            data.IsBoardUpToDate = false;
            // However often it is asked for, the answer counts once.
            StopWaiting();
            screens.ShowPopup(UIIDs.Popups.LOADING);
            time.OnServerTimeFetched += OnServerTimeFetched;
            time.OnServerTimeFetchFailed += OnServerTimeFetchFailed;
        }
    }

    /// <summary>A clock that was set back takes time away again.</summary>
    public void AddToPlayer()
    {
        var seconds = ofPlayer.Count(data.DB.GetWriteTime(DataService.PLAYER_DATA), TimeUtils.GetCurrentDate());

        var player = contexts.player.playerDataEntity!;
        player.energy.timer += seconds;
        if (player.hasDailyBonus)
            player.dailyBonus.remainingTime -= seconds;
        if (player.hasEnergyBooster)
            player.energyBooster.remainingTime -= seconds;
        foreach (var pack in contexts.player.GetGroup(PlayerMatcher.SpecialPack).GetEntities())
            pack.specialPack.timer += seconds;
        QVLogger.GetLogWriter("PlayerData").Info($"Offline time: {seconds}");
    }

    private void AddToBoard(DateTime now)
    {
        var (game, stageId) = (contexts.game, contexts.game.stage.id);
        // A stage without a save has missed nothing.
        var written = data.DB.HasKey(stageId) ? data.DB.GetWriteTime(stageId) : now;
        var seconds = ofBoard.Count(written, now);
        data.IsBoardUpToDate = true;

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
        if (contexts.player.shopObjectOfferEntity is { hasShopObjectOfferTime: true } offer)
            offer.shopObjectOfferTime.remainingTime -= seconds;
        QVLogger.GetLogWriter("CampLoad").Info(
            string.Create(CultureInfo.InvariantCulture, $"{stageId} Offline time: {seconds} | Now: {now} | Last Save: {written}"));
    }

    private void OnServerTimeFetched(object? sender, EventArgs arguments)
    {
        StopWaiting();
        // The player may have left the stage meanwhile.
        if (contexts.game.hasStage && DataService.IsEventStage(contexts.game.stage.id))
            AddToBoard(TimeUtils.FromEpochSeconds(time.ServerTime));
    }

    /// <summary>Without the server's clock there is no live event.</summary>
    private void OnServerTimeFetchFailed(object? sender, EventArgs arguments)
    {
        StopWaiting();
        if (contexts.player.activeGameEventEntity is { } gameEvent)
            GameEventNews.LeaveWithoutConnection(gameEvent);
    }

    private void StopWaiting()
    {
        screens.HidePopup(UIIDs.Popups.LOADING);
        time.OnServerTimeFetched -= OnServerTimeFetched;
        time.OnServerTimeFetchFailed -= OnServerTimeFetchFailed;
    }
}
