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

    private Rail rail = null!;
    private FlowLayout lines = null!;
    private IconButton home;
    private IconButton orders;
    private LayoutElement ordersPlace = null!;

    public override void Build()
    {
        rail = Rail.Build(SceneObject);
        var list = Kit.Box(SceneObject, "Tasks");
        lines = list.Add<FlowLayout>(static lines => lines.Align = TextAlign.Left);
        list.Add<FitContent>();
        list.Add<CanvasGroup>();
        list.Add<FaintWhileCarrying>();
        rail.Carry(list.Rect);
        taskList = list.Add<UIMultiListController>(static tasks =>
            tasks.templates = [UITaskEntry.BuildCard, UIConversationEntry.Build, UIGameEventEntry.Build, UITaskEntry.BuildWish]);
        wayHome = Kit.Box(list, "Home");
        home = Kit.RoundButton(wayHome, "icon-home");
        home.Image.Rect.CenterAt(new Vector2(0, 1));
        backToHomeButton = home.Button;
        orders = Kit.RoundButton(list, "icon-orders");
        ordersPlace = orders.Image.SceneObject.Add<LayoutElement>();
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

    /// <summary>A column beside the camp, or lines on the rail above it.</summary>
    private void Arrange()
    {
        var isWide = Screen.IsWide;
        var size = isWide ? ButtonSize : HomeSizeOnRail;
        // In the column the board of orders finds room beside a live event; villagers need their lines alone.
        var width = isWide ? UIGameEventEntry.Width + Gap + ButtonSize : Rect.Size.x - GapOnRail - TopButtonsPanel.WidthOnRail;
        taskList.Rect.PlaceAt(new Vector2(0, 1), new Vector2(width, taskList.Rect.SizeDelta.y), isWide ? new Vector2(18, -CurrencyPanel.Height) : new Vector2(GapOnRail, -Rail.CardsTop));
        lines.Spacing = new Vector2(isWide ? Gap : GapOnRail, LineGap);
        // On the rail it stands with the other buttons, which leaves the line to the villagers.
        ordersPlace.Ignore = !isWide;
        orders.Place(isWide ? ButtonSize : TopButtonsPanel.SizeOnRail, orders.Image.Rect.AnchoredPosition);
        if (!isWide)
            orders.Image.Rect.CenterAt(new Vector2(0, 1), TopButtonsPanel.OrdersOnRail + new Vector2(Rect.Size.x - GapOnRail, Rail.CardsTop));
        // Beside it lies the track of the live event: it is a little higher than the button, and fills a line of the rail.
        wayHome.Rect.SizeDelta = isWide ? new Vector2(size, size + 50) : new Vector2(width, UIVillagerEntry.Height);
        home.Place(size, new Vector2(size / 2, isWide ? -size / 2 : -UIVillagerEntry.Height / 2));
        var slide = SceneObject.Need<SlideTransition>();
        slide.InStartPosition = slide.OutEndPosition = isWide ? new Vector2(-Width - 60, 0) : new Vector2(0, 700);
        rail.Settle();
    }
}
