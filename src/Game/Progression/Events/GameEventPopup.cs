using static Quorvel.Pinegrove.GameEventMoment;

namespace Quorvel.Pinegrove;

public sealed class GameEventPopupProperties : EventPopupProperties;

/// <summary>A live event: what it is about, how long it lasts, what it gives, and the way there.</summary>
public sealed partial class GameEventPopup : EventPopup<GameEventPopupProperties>, IGameEventTeaserListener, IGameEventStartedListener,
    IGameEventEndedListener, IGameEventTeaserTimerListener, IGameEventTimerListener, IAnyServerTimeFetchedRemovedListener, IAnyServerTimeFetchedListener
{
    private Label claimText = null!;
    private Label playText = null!;

    public Label description = null!;
    public Label time = null!;
    public Button playButton = null!;
    public Button openNotificationsButton = null!;
    public Button claimButton = null!;

    /// <summary>The decorations may have a look for each of its states as well.</summary>
    public UIState state = null!;

    public void OnGameEventTeaser(PlayerEntity entity) => UpdateState();

    public void OnGameEventStarted(PlayerEntity entity) => UpdateState();

    public void OnGameEventEnded(PlayerEntity entity)
    {
        UpdateState();
        rewardProgression.UpdateContent(entity.gameEvent.eventId, highlightUncompletedRewards: false);
    }

    public void OnAnyServerTimeFetchedRemoved(PlayerEntity entity) => UpdateState();

    public void OnAnyServerTimeFetched(PlayerEntity entity) => UpdateState();

    public void OnGameEventTeaserTimer(PlayerEntity entity, float remainingTime) =>
        time.Text = "Starts in: " + UIUtils.FormatTime(remainingTime);

    public void OnGameEventTimer(PlayerEntity entity, float remainingTime) =>
        time.Text = (entity.isGameEventStoryEnded ? "Rewards unlock in: " : "Time remaining: ") + UIUtils.FormatTime(remainingTime);

    protected override void OnInitialized()
    {
        playButton.Clicked += Play;
        claimButton.Clicked += Claim;
        openNotificationsButton.Clicked += () =>
        {
            AnalyticsUtils.SendUIEvent("notification", nameof(GameEventPopup));
            GameServices.Notification.SetNotificationState(true);
            Close();
        };
    }

    protected override void OnPropertiesSet()
    {
        title.Text = Record.info.name;
        description.Text = Record.info.description;
        playText.Text = Record.eventConfig.words.go;
        state.SetState(null);
        UpdateState();
        if (GameEvent is { } gameEvent)
        {
            if (gameEvent.hasGameEventTeaserTimer)
                OnGameEventTeaserTimer(gameEvent, gameEvent.gameEventTeaserTimer.remainingTime);
            if (gameEvent.hasGameEventTimer)
                OnGameEventTimer(gameEvent, gameEvent.gameEventTimer.remainingTime);
            rewardProgression.UpdateContent(EventId, highlightUncompletedRewards: false);
            if (gameEvent.isGameEventTeaser)
                SendStep(Constants.Analytics.PRE_EVENT_STEP);
        }
        if (Contexts.player.isServerTimeFetched)
            return;
        SendStep(Constants.Analytics.OFFLINE_STEP);
        GameServices.TimeService.FetchServerTime();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        ShowDecoration();
        if (GameEvent is { } gameEvent)
            Subscriptions.ListenAll(gameEvent, this);
    }

    protected override void OnCloseButtonClicked()
    {
        if (GameEvent is { isGameEventStoryEnded: true, isActiveGameEvent: true } gameEvent)
            gameEvent.isExitGameEvent = true;
        SendStep(Constants.Analytics.CONFIRM_CANCEL_STEP);
        Close();
    }

    private void Play()
    {
        if (GameEvent is not { } gameEvent)
            return;
        SendStep(Constants.Analytics.CONFIRM_OKAY_STEP);
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.LEVEL_STARTING);
        gameEvent.isEnterGameEvent = true;
    }

    private void Claim()
    {
        if (GameEvent is not { } gameEvent)
            return;
        if (GameEventHelper.GetUncompletedRewards(gameEvent).Count == 0)
            gameEvent.Claim(all: false);
        else
            UIManager.Instance!.ShowPopup(UIIDs.Popups.BUY_GAME_EVENT_REWARDS, new BuyGameEventRewardsPopupProperties { eventId = EventId });
        Close();
    }

    private void UpdateState()
    {
        openNotificationsButton.SceneObject.SetActive(false);
        if (GameEvent is not { } gameEvent)
            return;
        if (!Contexts.player.isServerTimeFetched)
        {
            state.SetState(NoConnection);
        }
        else if (gameEvent.isGameEventTeaser)
        {
            state.SetState(Teaser);
            openNotificationsButton.SceneObject.SetActive(GameServices.Notification.IsNotificationsDisabled());
        }
        else if (gameEvent.isGameEventStarted)
        {
            state.SetState(gameEvent.isGameEventStoryEnded ? StoryEnd : Started);
            // Who has gone home after the last talk may have left points there.
            playButton.SceneObject.SetActive(!gameEvent.isActiveGameEvent);
        }
        else if (gameEvent.isGameEventEnded)
        {
            claimText.Text = gameEvent.HasGifts() ? "Open my gifts" : "Show the gifts";
            state.SetState(Ended);
        }
        ShowDecoration();
    }

    private void ShowDecoration() => ShowDecoration(state.CurrentState switch
    {
        // After the last talk one can still go back and forth.
        StoryEnd when playButton.SceneObject.ActiveSelf => Started,
        Ended when GameEvent is { } gameEvent && !gameEvent.HasGifts() => Missed,
        Teaser when !openNotificationsButton.SceneObject.ActiveSelf => Awaited,
        var moment => moment,
    });

    private void SendStep(string step) => AnalyticsUtils.SendEventFunnelEvent(EventId, step);
}
