namespace Quorvel.Pinegrove;

public sealed partial class TasksPanel
{
    public const float Width = 480;
    private const float ButtonSize = 124;
    private const float Gap = 14;

    public override void Build()
    {
        // The board of orders finds room beside a live event, so that the column stays short; villagers need their lines alone.
        var list = Kit.Box(SceneObject, "Tasks", new Vector2(UIGameEventEntry.Width + Gap + ButtonSize, 0));
        list.Rect.PlaceAt(new Vector2(0, 1), list.Rect.SizeDelta, new Vector2(18, -CurrencyPanel.Height));
        list.Add<FlowLayout>(static lines => (lines.Spacing, lines.Align) = (new Vector2(Gap, Gap), TextAlign.Left));
        list.Add<FitContent>();
        list.Add<CanvasGroup>();
        list.Add<FaintWhileCarrying>();
        taskList = list.Add<UIMultiListController>(static tasks => tasks.templates = [UITaskEntry.BuildCard, UIConversationEntry.Build, UIGameEventEntry.Build]);
        // Beside it lies the track of the live event, which is a little higher.
        wayHome = Kit.Box(list, "Home", new Vector2(ButtonSize, ButtonSize + 50));
        var home = Kit.RoundButton(wayHome, "icon-home", ButtonSize);
        home.Image.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -ButtonSize / 2));
        backToHomeButton = home.Button;
        var orders = Kit.RoundButton(list, "icon-orders", ButtonSize);
        var done = Kit.Badge(orders.Image.SceneObject);
        orderBoardButton = orders.Image.SceneObject.Add<UIOrderBoardButton>(button =>
        {
            button.orderBoardButton = orders.Button;
            button.ready = () => done.Object.SetActive(true);
            button.notReady = () => done.Object.SetActive(false);
        });
        Kit.SlideIn(SceneObject, new Vector2(-Width - 60, 0));
    }
}
