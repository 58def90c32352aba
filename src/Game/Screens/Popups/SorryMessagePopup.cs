namespace Quorvel.Pinegrove;

/// <summary>What the player gets for something that an older version has spoilt: amounts by record, and objects.</summary>
public sealed class SorryMessagePopupProperties : PopupProperties
{
    public OrderedDictionary<string, double>? actionRewards;
    public List<string>? objects;
}

/// <summary>Says sorry, and shows what the player has been given for it.</summary>
public sealed class SorryMessagePopup : Popup<SorryMessagePopupProperties>
{
    public UIMultiListController listController = null!;
    public Button confirmButton = null!;

    public override void Build()
    {
        var frame = Frame("Sorry!", new Vector2(900, 980), closes: false);
        var text = Kit.Text(frame.Content, TextLook.SmallName, "Something of yours had been mislaid.\nHere it is, with a little extra.");
        text.Rect.PlaceAt(new Vector2(0.5f, 1), new Vector2(720, 130));
        var list = Kit.Box(frame.Content, "Gifts", new Vector2(760, 420));
        list.Rect.AnchoredPosition = new Vector2(0, 10);
        list.Add<GridLayout>(static grid =>
        {
            grid.CellSize = Vector2.One * UISorryMessageRewardEntry.Size;
            grid.Spacing = Vector2.One * 18;
            grid.Columns = 4;
            grid.Align = TextAlign.Center;
        });
        listController = list.Add<UIMultiListController>(static list => list.templates = [UISorryMessageRewardEntry.Build]);
        confirmButton = frame.FootButton(ButtonColor.Orange, "Thank you").Button;
    }

    protected override void OnInitialized() => confirmButton.Clicked += OnCloseButtonClicked;

    protected override void OnBeforeAppear()
    {
        listController.ClearList();
        foreach (var (id, amount) in Properties?.actionRewards ?? [])
            listController.AddElement<UISorryMessageRewardEntry>(entry => entry.SetCurrency(id, amount));
        foreach (var id in Properties?.objects ?? [])
            listController.AddElement<UISorryMessageRewardEntry>(entry => entry.SetObject(id));
        AnalyticsUtils.SendUIEvent("open", nameof(SorryMessagePopup));
    }
}
