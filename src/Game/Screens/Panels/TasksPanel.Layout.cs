namespace Quorvel.Pinegrove;

public sealed partial class TasksPanel
{
    public const float Width = 480;
    private const float ButtonSize = 124;
    private const float HomeSizeOnRail = 100;
    private const float Gap = 14;

    /// <summary>Between the lines there is room for what hangs from the cards: their buttons and dots.</summary>
    private const float LineGap = 18;
    private const float GapOnRail = 8;

    /// <summary>Away from home the clock of the live event stands at the end of the cards.</summary>
    private const float ClockOnRail = 350;

    /// <summary>Wider than any window, so that the cards on the rail never begin another line.</summary>
    private const float Endless = 9999;

    private Rail rail = null!;
    private FlowLayout lines = null!;
    private CardLine cards = null!;
    private IconButton home;
    private IconButton orders;
    private LayoutElement ordersPlace = null!;
    private LayoutElement homePlace = null!;

    public override void Build()
    {
        rail = Rail.Build(SceneObject);
        var list = Kit.Box(SceneObject, "Tasks");
        lines = list.Add<FlowLayout>(static lines => lines.Align = TextAlign.Left);
        list.Add<FitContent>();
        taskList = list.Add<UIMultiListController>(static tasks =>
            tasks.templates = [.. new[] { UITaskEntry.BuildCard, UIConversationEntry.Build, UIGameEventEntry.Build }.Select(Fading)]);
        cards = list.Add<CardLine>(line => (line.Cards, line.Gap, line.Resized) = (taskList, GapOnRail, PlaceOnRail));
        wayHome = Kit.Box(list, "Home");
        homePlace = wayHome.Add<LayoutElement>();
        home = Kit.RoundButton(wayHome, "icon-home");
        home.Image.Rect.CenterAt(new Vector2(0, 1));
        backToHomeButton = home.Button;
        orders = Kit.RoundButton(list, "icon-orders");
        ordersPlace = orders.Image.SceneObject.Add<LayoutElement>();
        lines.EndsLine = orders.Image.SceneObject; // a small note would find room beside it, away from the other notes
        wayHome.Add<FaintWhileCarrying>();
        orders.Image.SceneObject.Add<FaintWhileCarrying>();
        var done = Kit.Badge(orders.Image.SceneObject);
        orderBoardButton = orders.Image.SceneObject.Add<UIOrderBoardButton>(button =>
        {
            button.orderBoardButton = orders.Button;
            button.ready = () => done.Object.SetActive(true);
            button.notReady = () => done.Object.SetActive(false);
        });
        SceneObject.Add<Arrangement>(screen => screen.Arrange = Arrange);
        Kit.SlideIn(SceneObject, default);
    }

    private static Action<SceneObject> Fading(Action<SceneObject> build) => entry =>
    {
        build(entry);
        entry.Add<FaintWhileCarrying>();
    };

    /// <summary>A column beside the camp, or a line on the rail above it.</summary>
    private void Arrange()
    {
        var isWide = Screen.IsWide;
        lines.Spacing = new Vector2(isWide ? Gap : GapOnRail, LineGap);
        homePlace.Ignore = !isWide;
        // In the column the board of orders finds room beside a live event; villagers need their lines alone.
        taskList.Rect.PlaceAt(new Vector2(0, 1), taskList.Rect.SizeDelta with { x = isWide ? UIGameEventEntry.Width + Gap + ButtonSize : Endless });
        cards.Room = isWide ? float.PositiveInfinity : Rect.Size.x - 2 * GapOnRail - (Rail.IsAway ? ClockOnRail : TopButtonsPanel.WidthOnRail);
        if (isWide)
        {
            taskList.Rect.AnchoredPosition = new Vector2(18, -CurrencyPanel.Height);
            // Beside it lies the track of the live event, which is a little higher than the button.
            wayHome.Rect.SizeDelta = new Vector2(ButtonSize, ButtonSize + 50);
            home.Place(ButtonSize, new Vector2(ButtonSize, -ButtonSize) / 2);
        }
        cards.Settle();
        PlaceOrders();
        var slide = SceneObject.Need<SlideTransition>();
        slide.InStartPosition = slide.OutEndPosition = isWide ? new Vector2(-Width - 60, 0) : new Vector2(0, 700);
        rail.Settle();
    }

    /// <summary>The way home and the board of orders keep their places and sizes there, whatever the cards between them do.</summary>
    /// <param name="size">That of the cards, which stay in the middle of their line.</param>
    private void PlaceOnRail(float size)
    {
        if (Screen.IsWide)
            return;
        var corner = new Vector2(GapOnRail, -Rail.CardsTop - (1 - size) * UIVillagerEntry.Height / 2);
        taskList.Rect.AnchoredPosition = corner;
        wayHome.Rect.PlaceAt(new Vector2(0, 1), default, (new Vector2(GapOnRail, -Rail.FirstLine) - corner) / size);
        home.Place(HomeSizeOnRail / size, new Vector2(HomeSizeOnRail, -UIVillagerEntry.Height) / (2 * size));
        orders.Image.Rect.CenterAt(new Vector2(0, 1));
        orders.Place(TopButtonsPanel.SizeOnRail / size, (TopButtonsPanel.OrdersOnRail + new Vector2(Rect.Size.x, 0) - corner) / size);
    }

    /// <summary>
    /// On the rail the board of orders stands with the other buttons, which leaves the line to the villagers. In the column it is
    /// beside the first of the live events, above the corner of the camp.
    /// </summary>
    private void PlaceOrders()
    {
        var isBesideEvent = Screen.IsWide && LiveEvent != null;
        ordersPlace.Ignore = !Screen.IsWide || isBesideEvent;
        if (!Screen.IsWide)
            return;
        orders.Place(ButtonSize, orders.Image.Rect.AnchoredPosition);
        if (isBesideEvent)
            orders.Image.Rect.CenterAt(new Vector2(0, 1), new Vector2(UIGameEventEntry.Width + Gap + ButtonSize / 2, -UIGameEventEntry.Height / 2));
    }
}
