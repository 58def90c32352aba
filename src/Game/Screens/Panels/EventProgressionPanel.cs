namespace Quorvel.Pinegrove;

/// <summary>On the stage of a live event: the time that is left, and how far the player has come on the reward track.</summary>
public sealed class EventProgressionPanel : Panel, IGameEventTimerListener, IGameEventEndedListener, IEventProgressionListener
{
    private const float TrackWidth = 642;

    /// <summary>How far things stand out of the track to its left and right.</summary>
    private const float Before = 84;
    private const float After = 61;
    private const float ClockWidth = 300;
    private const float ClockIcon = 38;
    private const float Gap = 24;

    /// <summary>In a wide window the track stands between the counters, and is low enough for their row.</summary>
    private const float ScaleInRow = 0.85f;
    private const float BarInRow = 150;
    private const float TrackInRow = (Before + TrackWidth + After) * ScaleInRow;

    private SceneObject content = null!;

    public Label remainingTimeText = null!;
    public UIGameEventRewardProgression progressBar = null!;

    public string eventId { get; private set; } = "";

    public override void Build()
    {
        content = Kit.Box(SceneObject, "Content");
        content.Rect.Stretch();
        progressBar = Kit.Box(content, "Track", new Vector2(TrackWidth, 50)).Add<UIGameEventRewardProgression>(static track => (track.tierSize, track.lastTierSize) = (96, 122));
        Kit.ReceiveIcons(progressBar.spark, "event_point");
        remainingTimeText = Kit.Clock(content, default, new Vector2(ClockWidth, 64));
        var clock = remainingTimeText.SceneObject.Parent!.Rect;
        clock.SceneObject.Need<Image>().RaycastTarget = true; // in a wide window it lies over the board
        SceneObject.Add<Arrangement>(screen => screen.Arrange = () => Arrange(clock));
        SlideIn(new Vector2(0, 460));
    }

    private void Arrange(RectTransform clock)
    {
        progressBar.Transform.LocalScale = Vector3.One * (Screen.IsWide ? ScaleInRow : 1);
        if (!Screen.IsWide)
        {
            // On the rail of a tall window the time stands in the next line, at the end of the cards.
            progressBar.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(-20, -272));
            clock.CenterAt(Vector2.One, new Vector2(-170, -380));
            return;
        }
        const float clockRoom = Gap + ClockIcon + ClockWidth;
        var isTogether = CurrencyPanel.FreeWidth >= TrackInRow + clockRoom;
        var start = CurrencyPanel.FreeMiddle - (TrackInRow + (isTogether ? clockRoom : 0)) / 2;
        progressBar.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(start + (Before + TrackWidth / 2) * ScaleInRow, -BarInRow));
        if (isTogether)
            clock.CenterAt(new Vector2(0.5f, 1), new Vector2(start + TrackInRow + clockRoom - ClockWidth / 2, -CurrencyPanel.Height / 2));
        else
            clock.CenterAt(Vector2.One, new Vector2(-318, -CurrencyPanel.Height - 62)); // beside the settings
    }

    public void OnGameEventTimer(PlayerEntity entity, float remainingTime) => remainingTimeText.Text = UIUtils.FormatTime(remainingTime);

    /// <summary>The timer keeps what was left when the game was last awake.</summary>
    public void OnGameEventEnded(PlayerEntity entity) => remainingTimeText.Text = UIUtils.FormatTime(0);

    public void OnEventProgression(PlayerEntity entity, int value) => progressBar.UpdateProgression(eventId, highlightUncompletedRewards: false);

    protected override void OnBeforeAppear()
    {
        var gameEvent = Contexts.player.activeGameEventEntity;
        content.SetActive(gameEvent != null);
        if (gameEvent == null)
        {
            // The makers can go to any stage at any time.
            Log.Warning("There is no live event whose progress could be shown");
            return;
        }
        eventId = gameEvent.gameEvent.eventId;
        Subscriptions.ListenAll(gameEvent, this);
        if (gameEvent.hasGameEventTimer)
            OnGameEventTimer(gameEvent, gameEvent.gameEventTimer.remainingTime);
        progressBar.UpdateContent(eventId, highlightUncompletedRewards: false);
    }
}
