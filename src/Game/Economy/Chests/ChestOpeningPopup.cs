namespace Quorvel.Pinegrove;

/// <summary>Asks before an object is opened by a tap or a double tap.</summary>
public sealed class ChestOpeningPopupProperties : ThingPopupProperties
{
    public bool isDoubleTap;
}

/// <summary>Shows what may be inside an object, and opens it.</summary>
public sealed class ChestOpeningPopup : Popup<ChestOpeningPopupProperties>
{
    private const int Columns = 6;
    private const float Gap = 14;

    /// <summary>Of the frame, without the rows of what may be inside.</summary>
    private const float BareHeight = 726;

    private RectTransform panel = null!;

    public ObjectPreview preview = null!;
    public ListController list = null!;
    public Button openButton = null!;
    public Label openText = null!;

    private GameEntity Entity => Properties!.entity;

    public override void Build()
    {
        var frame = Frame("Open it?", new Vector2(940, BareHeight));
        panel = frame.Panel.Rect;
        var top = new Vector2(0.5f, 1);
        var slot = Kit.Slot(frame.Content, 230);
        slot.Rect.PlaceAt(top, slot.Rect.SizeDelta);
        preview = Kit.Preview(slot.SceneObject, 190);
        Kit.Text(frame.Content, TextLook.Name, "What may be inside").Rect.PlaceAt(top, new Vector2(700, 60), new Vector2(0, -256));
        var content = Kit.Box(frame.Content, "Inside");
        content.Rect.PlaceAt(top, new Vector2(800, 0), new Vector2(0, -334));
        content.Add<GridLayout>(static grid =>
        {
            grid.CellSize = Vector2.One * UIChestObjectEntry.Size;
            grid.Spacing = Vector2.One * Gap;
            grid.Columns = Columns;
            grid.Align = TextAlign.Upper;
        });
        list = content.Add<ListController>(static list => list.elementTemplate = UIChestObjectEntry.Build);
        (openButton, openText) = frame.FootButton(ButtonColor.Orange);
    }

    protected override void OnInitialized() => openButton.Clicked += OnOpenButtonClicked;

    protected override void OnPropertiesSet()
    {
        if (Entity is not { IsEnabled: true, hasId: true })
            return;
        preview.SetObjectId(Entity.id.value);
        var tap = ConfigManager.GetConfigEntity(Entity)!.tapActionConfig;
        var content = ActionExtensions.GetActionContent(Properties!.isDoubleTap ? tap.doubleTapAction : tap.tapAction);
        list.CreateList<UIChestObjectEntry>(content.Count, (i, entry) => entry.Set(content.GetAt(i).Key));
        var rows = (content.Count + Columns - 1) / Columns;
        panel.SizeDelta = panel.SizeDelta with { y = BareHeight + rows * (UIChestObjectEntry.Size + Gap) };
        openText.Text = string.IsNullOrEmpty(tap.tapCostCurrency) ? "Open" : Constants.UI.SpriteTags.FormatCurrency(tap.tapCostCurrency, tap.tapCost);
    }

    private void OnOpenButtonClicked()
    {
        if (Entity is not { IsEnabled: true, hasId: true })
            return;
        var tap = ConfigManager.GetConfigEntity(Entity)!.tapActionConfig;
        if (string.IsNullOrEmpty(tap.tapCostCurrency) || GameServices.Wallet.CanPayOrShop(tap.tapCostCurrency, tap.tapCost))
        {
            Entity.ReplaceExecuteTapAction(Properties!.isDoubleTap);
            Close();
        }
        AnalyticsUtils.SendUIEvent("open", nameof(ChestOpeningPopup));
    }
}
