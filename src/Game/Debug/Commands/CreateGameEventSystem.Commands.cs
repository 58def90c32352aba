using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// What the makers' console can do with live events: bring one, hurry it on, end it, and give points. These times are the
/// computer's own. The packs that are sold with an event move along.
/// </summary>
public sealed partial class CreateGameEventSystem
{
    private static PlayerContext Player => Contexts.sharedInstance.player;

    private static int Now => (int)TimeUtils.GetEpochTimestamp();

    /// <summary>Announces an event now, whatever its record says.</summary>
    [TerminalCommand("create_event")]
    public static void CreateGameEvent(string eventId)
    {
        if (Player.GetEntityWithGameEvent(eventId) != null || ConfigManager.GetConfigEntity(eventId) is not { hasEventConfig: true } record)
            return;
        Player.GetEntityWithUpcomingGameEvent(eventId)?.Destroy();
        var (config, now) = (record.eventConfig, Now);
        var start = config.eventStartDate + (now - config.teaserDateEpoch);
        Player.CreateEntity().AddGameEvent(eventId, now, start, start + (config.eventEndDate - config.eventStartDate));
        ShowPacks(config, start);
    }

    [TerminalCommand("skip_event_teaser")]
    public static void SkipEventTeaser(string eventId)
    {
        if (Player.GetEntityWithGameEvent(eventId) is not { isGameEventTeaser: true } entity)
            return;
        var (times, now) = (entity.gameEvent, Now);
        entity.ReplaceGameEvent(eventId, times.teaserStartTime, now, times.eventEndTime - (times.eventStartTime - now));
        ShowPacks(ConfigManager.GetConfigEntity(eventId)!.eventConfig, now);
    }

    [TerminalCommand("skip_event_time")]
    public static void SkipEventTime(string eventId, int time)
    {
        if (Player.GetEntityWithGameEvent(eventId) is not { } entity)
            return;
        var times = entity.gameEvent;
        entity.ReplaceGameEvent(eventId, times.teaserStartTime - time, times.eventStartTime - time, times.eventEndTime - time);
        foreach (var (pack, _) in GetPacks(ConfigManager.GetConfigEntity(eventId)!.eventConfig))
        {
            if (Player.GetEntityWithUpcomingTimedSpecialPack(pack) is { } upcoming)
                upcoming.ReplaceUpcomingTimedSpecialPack(pack, upcoming.upcomingTimedSpecialPack.showEpoch - time);
            if (Player.GetEntityWithSpecialPack(pack) is { } running)
                running.ReplaceSpecialPack(pack, running.specialPack.duration, running.specialPack.timer + time);
        }
    }

    [TerminalCommand("end_event")]
    public static void EndEvent(string eventId)
    {
        if (Player.GetEntityWithGameEvent(eventId) is not { isGameEventStarted: true } entity)
            return;
        // In place: whoever hears of new dates would look for the packs again.
        entity.gameEvent.eventEndTime = Now;
        foreach (var (pack, _) in GetPacks(ConfigManager.GetConfigEntity(eventId)!.eventConfig))
        {
            Player.GetEntityWithUpcomingTimedSpecialPack(pack)?.Destroy();
            Player.GetEntityWithSpecialPack(pack)?.Destroy();
        }
    }

    [TerminalCommand("add_event_point")]
    public static void AddEventProgression(string eventId, int amount)
    {
        if (Player.GetEntityWithGameEvent(eventId) is { } entity)
            entity.ReplaceEventProgression(entity.GetPoints() + amount);
    }

    /// <summary>Gives the points as play does.</summary>
    [TerminalCommand("add_active_event_point")]
    public static void AddActiveEventProgression(int amount)
    {
        var action = Contexts.sharedInstance.action.CreateEntity();
        action.AddAddEventPoint(amount);
        action.AddActionInfo(new ActionInfoComponent.Info { source = "cheat" });
    }

    /// <summary>The ids of the events under way that contain the text.</summary>
    [TerminalCommandAutoComplete("skip_event_teaser", "eventId")]
    [TerminalCommandAutoComplete("skip_event_time", "eventId")]
    [TerminalCommandAutoComplete("end_event", "eventId")]
    public static List<string> GameCurrentEventIdAutoCompletion(string text) =>
        [.. Player.GetGroup(PlayerMatcher.GameEvent).GetEntities().Select(static entity => entity.gameEvent.eventId).Where(id => id.Contains(text))];

    /// <summary>The ids of all events that contain the text.</summary>
    [TerminalCommandAutoComplete("create_event", "eventId")]
    public static List<string> GameEventIdAutoCompletion(string text) =>
        [.. ConfigManager.GetConfigEntities(ConfigMatcher.EventConfig).Select(static record => record.id.value).Where(id => id.Contains(text))];

    private static void ShowPacks(EventConfigComponent config, int start)
    {
        foreach (var (pack, unlockEpoch) in GetPacks(config))
        {
            var entity = Player.GetEntityWithUpcomingTimedSpecialPack(pack) ?? Player.CreateEntity();
            entity.ReplaceUpcomingTimedSpecialPack(pack, start + (unlockEpoch - config.eventStartDate));
        }
    }

    private static IEnumerable<(string Id, int UnlockEpoch)> GetPacks(EventConfigComponent config) =>
        ConfigManager.GetConfigEntities(ConfigMatcher.AllOf(ConfigMatcher.ShopProductConfig, ConfigMatcher.TimedShopProductConfig))
            .Where(record => record.shopProductConfig.stageId == config.stageId)
            .Select(record => (record.id.value, record.timedShopProductConfig.unlockEpoch + config.Delay));
}
