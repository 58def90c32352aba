namespace Quorvel.Pinegrove;

public sealed partial class TasksPanel
{
    private const float Width = 480;
    private const float ButtonSize = 124;

    public static void Build(SceneObject screen)
    {
        var list = Kit.Box(screen, "Tasks", new Vector2(Width, 0));
        list.Rect.PlaceAt(new Vector2(0, 1), list.Rect.SizeDelta, new Vector2(18, -CurrencyPanel.Height));
        list.Add<StackLayout>(static stack => (stack.Vertical, stack.Spacing, stack.Align) = (true, 14, TextAlign.UpperLeft));
        list.Add<FitContent>();
        var home = Kit.RoundButton(list, "icon-home", ButtonSize);
        var orders = Kit.RoundButton(list, "icon-orders", ButtonSize);
        var done = Kit.Badge(orders.Image.SceneObject);

        Kit.SlideIn(screen, new Vector2(-Width - 60, 0));
        screen.Add<TasksPanel>(panel =>
        {
            panel.taskList = list.Add<UIMultiListController>();
            panel.backToHomeButton = home.Button;
            panel.orderBoardButton = orders.Image.SceneObject.Add<UIOrderBoardButton>(button =>
            {
                button.orderBoardButton = orders.Button;
                button.ready = () => done.Object.SetActive(true);
                button.notReady = () => done.Object.SetActive(false);
            });
        });
    }
}
