using static Quorvel.Pinegrove.GameEventMoment;

namespace Quorvel.Pinegrove;

/// <summary>A live event in the column of tasks; it leads to the event's popup.</summary>
public sealed class UIGameEventEntry : Behaviour, UIMultiListController.IUIListElement, IGameEventTeaserListener, IGameEventStartedListener,
    IGameEventEndedListener, IGameEventTeaserTimerListener, IGameEventTimerListener, IAnyServerTimeFetchedRemovedListener, IAnyServerTimeFetchedListener
{
    /// <summary>On the rail of a tall window it is a round picture with the time below it.</summary>
    public static float Width => Screen.IsWide ? 400 : 184;

    /// <summary>There the picture is smaller, to leave room for the time.</summary>
    private const float OnRail = 0.78f;

    private readonly Contexts contexts = Contexts.sharedInstance;
    private readonly Subscriptions subscriptions = new();

    private SceneObject? icon;
    private string farewell = "";

    public SceneObject iconContainer = null!;
    public Button button = null!;
    public UIState state = null!;
    public Label title = null!;

    public string eventId { get; private set; } = "";

    private bool HasGifts => contexts.player.GetEntityWithGameEvent(eventId) is { } gameEvent && gameEvent.HasGifts();

    public override void Build()
    {
        var card = Kit.Framed(SceneObject, Frame.Card with { Scale = 1.1f }, default);
        var words = Kit.Box(card.SceneObject, "Words");
        words.Rect.Stretch();
        iconContainer = Kit.Box(card.SceneObject, "Medal", new Vector2(148, 148));
        iconContainer.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(47, 3));
        Kit.TakeTouches(iconContainer.Add<Image>(static image => image.Color = Color.Clear)); // the picture stands out of the card
        title = Kit.Text(words, TextLook.Body, align: TextAlign.Left, name: "Title");
        var gifts = Kit.Text(words, TextLook.Body, align: TextAlign.Left, name: "Gifts");
        // Beside the next event, whose picture may be the same, this one is a gift.
        var giftFrame = Kit.RoundIcon(card.SceneObject, "icon-gift", 140).Frame;
        Kit.TakeTouches(giftFrame);
        var gift = giftFrame.SceneObject;
        gift.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(47, 3));
        var news = Kit.Badge(card.SceneObject).Object;
        var search = Mark("icon-loading");
        search.Add<LoadingIndicator>();
        button = Kit.Pressable(card.SceneObject);
        state = SceneObject.Add<UIState>(looks => looks.states =
        [
            new(NoConnection, iconContainer, title.SceneObject, search),
            new(Teaser, iconContainer, title.SceneObject, Mark("icon-notifications")),
            new(Started, iconContainer, title.SceneObject, Mark("icon-play")),
            new(Ended, gifts.SceneObject, gift, news),
        ]);
        state.AddEnterListener(Ended, () =>
        {
            gifts.Text = HasGifts ? "Your gifts\nare here" : farewell;
            news.SetActive(HasGifts);
        });
        state.AddEnterListener(NoConnection, () => Paint(Look.Grey));
        state.AddExitListener(NoConnection, () => Paint(Look.Normal));

        SceneObject.Add<Arrangement>(place => place.Arrange = () => Arrange(card, title, gifts));

        SceneObject Mark(string picture)
        {
            var mark = Kit.Icon(words, picture, 64);
            mark.Rect.CenterAt(new Vector2(1, 0.5f), new Vector2(-50, 4));
            return mark.SceneObject;
        }

        void Paint(Look look)
        {
            foreach (var image in iconContainer.GetAllInChildren<Image>(includeInactive: true))
                image.Look = look;
        }
    }

    /// <summary>A card with words on it, or a round picture with the words below it on the wood of the rail.</summary>
    private static void Arrange(Image card, params ReadOnlySpan<Label> texts)
    {
        var isWide = Screen.IsWide;
        card.Rect.SizeDelta = new Vector2(isWide ? 376 : 94, 126);
        card.Rect.CenterAt(new Vector2(0, 0.5f), isWide ? new Vector2(22 + card.Rect.SizeDelta.x / 2, 0) : new Vector2(Width / 2, 30));
        card.Transform.LocalScale = Vector3.One * (isWide ? 1 : OnRail);
        card.Color = isWide ? Color.White : Color.Clear;
        foreach (var text in texts)
        {
            text.FontSize = isWide ? 30 : 40;
            text.Color = isWide ? Palette.Title : Palette.PaleText;
            text.Align = isWide ? TextAlign.Left : TextAlign.Center;
            if (isWide)
                text.Rect.Stretch(left: 130, bottom: 14, right: 84, top: 4);
            else
                text.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(Width / OnRail, 92), new Vector2(0, -94));
        }
    }

    public void Set(string eventId)
    {
        this.eventId = eventId;
        if (contexts.player.GetEntityWithGameEvent(eventId) is not { } gameEvent)
            return;
        var record = ConfigManager.GetConfigEntity(eventId)!;
        title.Text = record.info.name;
        farewell = record.eventConfig.endedNotificationTitle ?? "";
        icon = SceneObjectPool.Instance.Borrow(record.eventConfig.iconPrefab, iconContainer, record);
        subscriptions.ListenAll(gameEvent, this);
        if (gameEvent.hasGameEventTeaserTimer)
            OnGameEventTeaserTimer(gameEvent, gameEvent.gameEventTeaserTimer.remainingTime);
        if (gameEvent.hasGameEventTimer)
            OnGameEventTimer(gameEvent, gameEvent.gameEventTimer.remainingTime);
        ShowPeriod();
        AnalyticsUtils.SendEventFunnelEvent(eventId, Constants.Analytics.VISIBLE_STEP);
    }

    public void Pooled()
    {
        state.SetState(null);
        SceneObjectPool.Instance.PoolObject(icon);
        icon = null;
        subscriptions.Clear();
    }

    public void OnGameEventTeaser(PlayerEntity entity) => ShowPeriod();

    public void OnGameEventStarted(PlayerEntity entity) => ShowPeriod();

    public void OnGameEventEnded(PlayerEntity entity) => ShowPeriod();

    public void OnGameEventTeaserTimer(PlayerEntity entity, float remainingTime) => title.Text = "Starts in\n" + UIUtils.FormatTime(remainingTime);

    public void OnGameEventTimer(PlayerEntity entity, float remainingTime) => title.Text = "Ends in\n" + UIUtils.FormatTime(remainingTime);

    public void OnAnyServerTimeFetchedRemoved(PlayerEntity entity) => ShowPeriod();

    public void OnAnyServerTimeFetched(PlayerEntity entity) => ShowPeriod();

    protected override void OnAwake() => button.Clicked += () =>
    {
        AnalyticsUtils.SendEventFunnelEvent(eventId, Constants.Analytics.CLICK_STEP);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.GAME_EVENT, new GameEventPopupProperties { eventId = eventId });
    };

    /// <summary>In its very first second the event is in no period yet. That the time is known may be told before that it was lost.</summary>
    private void ShowPeriod()
    {
        if (contexts.player.GetEntityWithGameEvent(eventId) is { } gameEvent)
        {
            state.SetState(!contexts.player.isServerTimeFetched ? NoConnection
                : gameEvent.isGameEventEnded ? Ended : gameEvent.isGameEventStarted ? Started : Teaser);
        }
    }
}
