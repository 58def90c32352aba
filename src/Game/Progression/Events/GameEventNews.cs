namespace Quorvel.Pinegrove;

/// <summary>
/// What live events have to say when a stage is entered. The reason for a way home is kept in the preferences, so that the
/// player hears it even if the game ends on the way.
/// </summary>
public sealed class GameEventNews(Contexts contexts, UIManager screens)
{
    private const string ConnectionLost = "show_require_internet_popup";

    private readonly PlayerContext playerContext = contexts.player;

    /// <summary>The gifts are shown at home.</summary>
    public static void LeaveForRewards(PlayerEntity gameEvent) => Leave(gameEvent, Constants.Game.SHOW_EVENT_REWARDS);

    public static void LeaveWithoutConnection(PlayerEntity gameEvent) => Leave(gameEvent, ConnectionLost);

    public void TellAtHome()
    {
        if (TakeReason(ConnectionLost))
        {
            screens.ShowPopup(UIIDs.Popups.GENERIC, new GenericPopupProperties
            {
                description = "No Internet Connection: An internet connection is required to fetch information about this event.",
                buttons = [new ButtonData("Ok", ButtonColor.Blue, () => screens.HidePopup(UIIDs.Popups.GENERIC))],
            });
        }
        if (TakeReason(Constants.Game.SHOW_EVENT_REWARDS)
            && playerContext.GetGroup(PlayerMatcher.AllOf(PlayerMatcher.GameEvent, PlayerMatcher.GameEventEnded)).GetEntities() is [var ended, ..])
            screens.ShowPopup(UIIDs.Popups.GAME_EVENT, new GameEventPopupProperties { eventId = ended.gameEvent.eventId });
    }

    /// <param name="isAllTold">No conversation is left on the stage.</param>
    public void TellAtEvent(string stageId, bool isAllTold)
    {
        if (playerContext.activeGameEventEntity is not { hasGameEvent: true } gameEvent)
            return;
        AnalyticsUtils.SendEventStartEvent(stageId);
        AnalyticsUtils.SendEventFunnelEvent(gameEvent.gameEvent.eventId, Constants.Analytics.SUCCESS_STEP);
        // It ended on the way here, and the message went with the stage before.
        if (gameEvent.isGameEventEnded)
            TellOfTheEnd();
        // The game ended in the moment in which the last conversation had.
        else if (!gameEvent.isGameEventStoryEnded && isAllTold)
            EndStory(gameEvent);
    }

    public void TellOfTheEnd() => screens.ShowPopup(UIIDs.Popups.GENERIC, new GenericPopupProperties
    {
        title = "Time's up",
        description = "This event has just ended! Let's go check out your rewards...",
        buttons = [new ButtonData("Ok", ButtonColor.Blue, GoHome)],
    });

    private void GoHome()
    {
        if (playerContext.activeGameEventEntity is { } gameEvent)
            LeaveForRewards(gameEvent);
        screens.HidePopup(UIIDs.Popups.GENERIC);
    }

    /// <summary>All has been told at a live event, and its popup says what is still to come.</summary>
    public void EndStory(PlayerEntity gameEvent)
    {
        gameEvent.isGameEventStoryEnded = true;
        screens.ShowPopup(UIIDs.Popups.GAME_EVENT, new GameEventPopupProperties { eventId = gameEvent.gameEvent.eventId });
    }

    private static void Leave(PlayerEntity gameEvent, string reason)
    {
        Preferences.SetInt(reason, 1);
        if (gameEvent.isActiveGameEvent)
            gameEvent.isExitGameEvent = true;
    }

    /// <summary>Each is told once.</summary>
    private static bool TakeReason(string reason)
    {
        var isGiven = Preferences.GetInt(reason) == 1;
        Preferences.Delete(reason);
        return isGiven;
    }
}
