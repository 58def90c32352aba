using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>A player of the camp who may take part in live events, a minute before the next Lantern Night is announced.</summary>
internal sealed class LanternNight : IDisposable
{
    public const string Id = "event_lantern_night";
    public const string Stage = "lantern_night";

    public LanternNight(int width = 1125, int height = 2436, bool hasTutorial = false)
    {
        Game = new GameDriver(width: width, height: height, hasTutorial: hasTutorial);
        WaitForServer();
        Player.playerDataEntity!.ReplacePlayerLevel(GeneralVariablesConfig.Instance.eventsUnlockLevel);
        var config = ConfigManager.GetConfigEntity(Id)!.eventConfig;
        config.Return(Now);
        if (Now >= config.teaserDateEpoch - 60)
            config.Return(config.eventEndDate);
        Dates = new GameEventComponent
        {
            eventId = Id,
            teaserStartTime = config.teaserDateEpoch,
            eventStartTime = config.eventStartDate,
            eventEndTime = config.eventEndDate,
        };
        GoTo(Dates.teaserStartTime - 60);
        // The last one has been seen already.
        Player.GetEntityWithGameEvent(Id)?.Destroy();
        Game.Step();
        Game.Step();
    }

    public GameDriver Game { get; }

    public GameEventComponent Dates { get; }

    public static PlayerContext Player => GameDriver.Contexts.player;

    public PlayerEntity Event => Player.GetEntityWithGameEvent(Id)!;

    public static long Now => GameServices.TimeService.ServerTime;

    /// <summary>Lets the time pass until that second has just begun by the server's clock, and the game hear of it.</summary>
    public void GoTo(long second)
    {
        Game.Host.PassTime(TimeSpan.FromSeconds(second - Now + 0.05) - TimeSpan.FromTicks(Time.UtcNow.Ticks % TimeSpan.TicksPerSecond));
        Game.Step();
        Game.Step();
    }

    public void Open()
    {
        UIManager.Instance!.HideAllPopups();
        Game.Run(0.3f);
        UIManager.Instance.ShowPopup(UIIDs.Popups.GAME_EVENT, new GameEventPopupProperties { eventId = Id });
        Game.Run(0.7f); // a sooner tap would be meant for what lay there before
    }

    /// <summary>Goes to the river and hears the first talk.</summary>
    public void Enter()
    {
        Event.isEnterGameEvent = true;
        Game.RunUntil(() => GameDriver.Contexts.game is { hasStage: true, stage.id: Stage } && Game.IsInCamp, "the river");
        Game.EnterCamp();
    }

    /// <summary>Presses the button with the house.</summary>
    public void GoHome()
    {
        UIManager.Instance!.HideAllPopups();
        Game.Run(0.6f);
        var home = UIManager.Instance.SceneObject.GetInChildren<TasksPanel>()!.backToHomeButton.Rect;
        Game.Touch(home.LocalToScreen(home.Rect.Center));
        WaitForCamp();
    }

    public void WaitForCamp() =>
        Game.RunUntil(() => GameDriver.Contexts.game is { hasStage: true, stage.id: Constants.Game.CAMP_STAGE } && Game.IsInCamp, "the camp");

    /// <summary>The game asks for the time again, and gets no answer.</summary>
    public void LoseConnection()
    {
        Backend.Current.StandIn.Get<StandInTime>().Fault = StandInFault.Unreachable;
        GameServices.TimeService.FetchServerTime();
        Game.Run(0.2f);
    }

    /// <summary>The game asks once more, and hears the time.</summary>
    public void FindConnection()
    {
        Backend.Current.StandIn.Get<StandInTime>().Fault = StandInFault.None;
        GameServices.TimeService.FetchServerTime();
        WaitForServer();
    }

    public void WaitForServer() => Game.Host.Await(static () => Player.isServerTimeFetched);

    public void Dispose() => Game.Dispose();
}
