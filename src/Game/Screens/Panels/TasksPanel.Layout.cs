namespace Quorvel.Pinegrove;

public sealed partial class TasksPanel
{
    public const float Width = 480;
    private const float ButtonSize = 124;
    private const float HomeSizeOnRail = 100;
    private const float Gap = 14;

    /// <summary>Away from home the clock of the live event stands at the end of the cards.</summary>
    private const float ClockOnRail = 350;

    /// <summary>Where the column begins.</summary>
    private static readonly Vector2 Corner = new(18, -CurrencyPanel.Height);

    /// <summary>How far the cards reach into a wide window, where the camp begins beside them.</summary>
    internal static float WidthOfColumn => (Corner.x + VillagerCard.UsualWidth) * WideWindowScale.OfPanels;

    private Rail rail = null!;
    private CardPlaces places = null!;
    private IconButton home;
    private IconButton orders;

    public override void Build()
    {
        rail = Kit.Box(SceneObject, "Rail").Add<Rail>();
        var list = Kit.Box(SceneObject, "Tasks");
        list.Rect.PlaceAt(new Vector2(0, 1), default);
        taskList = list.Add<UIMultiListController>(static tasks =>
            tasks.templates = [Card<VillagerCard>, Card<UIConversationEntry>, Card<UIGameEventEntry>]);
        places = new CardPlaces(taskList);
        home = Kit.RoundButton(list, "icon-home");
        backToHomeButton = home.Button;
        orders = Kit.RoundButton(list, "icon-orders");
        foreach (var button in (ReadOnlySpan<IconButton>)[home, orders])
            button.Image.Rect.CenterAt(new Vector2(0, 1));
        var done = Kit.Badge(orders.Image.SceneObject);
        done.Object.Rect.AnchoredPosition = new Vector2(-10, -30); // on the rail the news of a counter stands right above
        orderBoardButton = orders.Image.SceneObject.Add<UIOrderBoardButton>(button =>
        {
            button.orderBoardButton = orders.Button;
            button.ready = () => done.Object.SetActive(true);
            button.notReady = () => done.Object.SetActive(false);
        });
        SceneObject.Add<Arrangement>(screen => screen.Arrange = Arrange);
        SlideIn(default);
    }

    private static void Card<T>(SceneObject entry) where T : Behaviour, new()
    {
        entry.Add<T>();
        entry.Add<CardPlace>();
    }

    private void Arrange()
    {
        rail.Settle();
        var slide = SceneObject.Need<SlideTransition>();
        slide.InStartPosition = slide.OutEndPosition = Screen.IsWide ? new Vector2(-Width - 60, 0) : new Vector2(0, 700);
    }

    /// <summary>A column beside the camp, or a line on the rail above it.</summary>
    protected override void OnLateFrame()
    {
        if (Screen.IsWide)
            PlaceColumn();
        else
            PlaceLine();
    }

    /// <summary>Above the cards stands the way home, or the board of orders, which finds room beside a live event.</summary>
    private void PlaceColumn()
    {
        var start = Corner;
        home.Place(ButtonSize, start + new Vector2(ButtonSize, -ButtonSize) / 2);
        if (backToHomeButton.SceneObject.ActiveSelf)
            start.y -= ButtonSize + 50; // beside it lies the track of the live event, which is a little higher
        if (LiveEvent != null)
        {
            orders.Place(ButtonSize, start + new Vector2(UIGameEventEntry.Width + Gap + ButtonSize / 2, -UIVillagerEntry.Height / 2));
        }
        else
        {
            orders.Place(ButtonSize, start + new Vector2(ButtonSize, -ButtonSize) / 2);
            if (orderBoardButton.SceneObject.ActiveSelf)
                start.y -= ButtonSize + Gap;
        }
        places.Keep(start, new Vector2(VillagerCard.UsualWidth, Rect.Size.y + start.y - Shelf.Height));
    }

    /// <summary>The board of orders stands with the other round buttons, which leaves the line to the cards.</summary>
    private void PlaceLine()
    {
        const float gap = CardPlaces.Gap;
        home.Place(HomeSizeOnRail, new Vector2(gap + HomeSizeOnRail / 2, -Rail.FirstLine - UIVillagerEntry.Height / 2));
        orders.Place(TopButtonsPanel.SizeOnRail, TopButtonsPanel.OrdersOnRail + new Vector2(Rect.Size.x, 0));
        var width = Rect.Size.x - 2 * gap - (Contexts.game.IsAway ? ClockOnRail : TopButtonsPanel.WidthOnRail);
        places.Keep(new Vector2(gap, -Rail.CardsTop), new Vector2(width, Rail.RoomForCards));
    }
}
