namespace Quorvel.Pinegrove;

/// <summary>On the stage of a live event: the time that is left, and how far the player has come on the reward track.</summary>
public sealed class EventProgressionPanel : Panel, IGameEventTimerListener, IEventProgressionListener
{
    /// <summary>What the track and the clock below it take from the top of a wide window.</summary>
    public const float Height = 400;

    private SceneObject content = null!;

    public Label remainingTimeText = null!;
    public UIGameEventRewardProgression progressBar = null!;

    public string eventId { get; private set; } = "";

    public override void Build()
    {
        // Between the way home and the settings. The board below it can be touched.
        content = Kit.Box(SceneObject, "Content");
        content.Rect.Stretch();
        content.Add<CanvasGroup>(static group => group.BlocksRaycasts = false);
        progressBar = UIGameEventRewardProgression.Build(content, width: 642, barHeight: 50, tierSize: 96, lastTierSize: 122);
        Kit.ReceiveIcons(progressBar.spark, "event_point");
        remainingTimeText = Kit.Clock(content, default, new Vector2(300, 64));
        var clock = remainingTimeText.Rect.Parent!.SceneObject.Rect;
        SceneObject.Add<Arrangement>(screen => screen.Arrange = () =>
        {
            // On the rail of a tall window the time stands in the next line, at the end of the cards.
            progressBar.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(-20, Screen.IsWide ? -288 : -272));
            clock.CenterAt(new Vector2(Screen.IsWide ? 0.5f : 1, 1), Screen.IsWide ? new Vector2(20, -360) : new Vector2(-170, -380));
        });
        Kit.SlideIn(SceneObject, new Vector2(0, 460));
    }

    public void OnGameEventTimer(PlayerEntity entity, float remainingTime) => remainingTimeText.Text = UIUtils.FormatTime(remainingTime);

    public void OnEventProgression(PlayerEntity entity, int value) => progressBar.UpdateProgression(eventId, highlightUncompletedRewards: false);

    protected override void OnBeforeAppear()
    {
        var gameEvent = Contexts.sharedInstance.player.activeGameEventEntity;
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
