namespace Quorvel.Pinegrove;

public sealed partial class DailyBonusPopup
{
    private const int Columns = 3;
    private const float Gap = 26;
    private const float OkWhenClosed = 890;

    public override void Build()
    {
        var frame = Frame("A Card a Day", new Vector2(1000, openHeight));
        var panel = frame.Panel.SceneObject;
        container = panel.Rect;
        // The shop brings the amounts to the front, where they would cover the visitor.
        overridePanels = true;
        panels = [new PopupPanels { priority = PanelPriority.Normal, panels = [UIIDs.Panels.TASKS, UIIDs.Panels.CURRENCY, UIIDs.Panels.CAMP, UIIDs.Panels.SELECTED_OBJECT] }];
        var screen = Kit.Box(panel, "Screen", Screen.Reference * 3);
        screen.Add<Image>(static image => image.Color = Color.Clear);
        screen.SetAsFirstSibling();
        screenButton = screen.Add<Button>();
        screen.Add<ButtonRest>(static rest => (rest.whenShown, rest.mostPresses) = (ButtonRest.Next, 1)); // the row of the shop that opens this lies below
        description = Kit.Text(panel, TextLook.SmallName);

        openState = Kit.Box(panel, "Open");
        openState.Rect.Stretch();
        var table = Kit.Box(openState, "Cards");
        table.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -196));
        cards = table.Add<ListController>(static list => list.elementTemplate = UIDailyBonusCard.Build);
        frame.Visitor(SceneObject, "bram", 290).SetParent(openState);

        closedState = Kit.Box(panel, "Closed");
        closedState.Rect.Stretch();
        Fan(closedState);
        At(Kit.TextAt(closedState, TextLook.Body, default, new Vector2(800, 50)), 626).Text = "The cards are being shuffled.";
        timer = Kit.Clock(closedState, default);
        timer.SceneObject.Parent!.Rect.SizeDelta = new Vector2(360, 76);
        timer.SceneObject.Parent!.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(20, -714));
        okButton = Kit.Button(panel, ButtonColor.Blue, "Good", new Vector2(360, 130)).Button;
        okButton.SceneObject.Add<ButtonRest>(static rest => rest.whenShown = ButtonRest.Next);
    }

    /// <summary>Below the clock, or on the lower edge when a card has been picked: taps on the cards do nothing then.</summary>
    private void ShowOk(bool isThere, float fromTop)
    {
        okButton.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -fromTop));
        okButton.SceneObject.SetActive(isThere);
    }

    private static Label At(Label label, float fromTop)
    {
        label.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -fromTop));
        return label;
    }

    private static void Place(Label description, bool isReady)
    {
        description.FontSize = isReady ? 40 : 46;
        description.Rect.SizeDelta = new Vector2(800, 70);
        At(description, isReady ? 139 : 566);
    }

    /// <summary>Where a card lies, from the middle of the table's upper edge.</summary>
    private static Vector2 PlaceOf(int index)
    {
        var step = UIDailyBonusCard.Size + new Vector2(Gap, Gap);
        return new Vector2((index % Columns - (Columns - 1) / 2f) * step.x, -UIDailyBonusCard.Size.y / 2 - index / Columns * step.y);
    }

    private static void Fan(SceneObject parent)
    {
        var fan = Kit.Box(parent, "Fan");
        fan.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -330));
        foreach (var (color, x, y, angle) in (ReadOnlySpan<(string, float, float, float)>)[("blue", -150, -20, 14), ("blue", 150, -20, -14), ("orange", 0, 0, 0)])
        {
            var back = UIDailyBonusCard.Back(fan, color);
            back.Rect.AnchoredPosition = new Vector2(x, y);
            back.Transform.Rotation = angle;
        }
        Kit.Icon(fan, "sleep", 110).Rect.AnchoredPosition = new Vector2(275, 190);
    }
}
